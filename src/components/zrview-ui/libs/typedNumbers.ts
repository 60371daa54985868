/** For the `format` of a field: keeps a typed number with at most two decimal places, and drops what follows it. */
export const toTwoDecimals = (text: string): string => /^\d*(\.\d{0,2})?/.exec(text)?.[0] ?? ''

/** As `toTwoDecimals`, and at most 100. */
export function toPercentage(text: string): string {
  const number = toTwoDecimals(text)
  return Number(number) > 100 ? '100' : number
}
