/** What a field for a price or a measure keeps of a typed text. */
export const toTwoDecimals = (text: string): string => /^\d*(\.\d{0,2})?/.exec(text)?.[0] ?? ''

export function toPercentage(text: string): string {
  const kept = toTwoDecimals(text)
  return Number(kept) > 100 ? '100' : kept
}
