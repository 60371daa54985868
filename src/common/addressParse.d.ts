declare module 'address-parse' {
  /** Names by their official six-digit code. */
  export const AREA: Record<'province_list' | 'city_list' | 'area_list', Record<string, string>>
}
