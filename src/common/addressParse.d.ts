declare module 'address-parse' {
  interface Parsed {
    name: string
    mobile: string
    phone: string
    province: string
    city: string
    area: string
    details: string
  }
  export class ParseAddress {
    /** Words that are dropped from every text. */
    static ExcludeKeys: string[]
    parse(text: string): Parsed[]
  }
  /** Names by their official six-digit code. */
  export const AREA: Record<'province_list' | 'city_list' | 'area_list', Record<string, string>>
}
