/** Days are local: "yyyy-MM-dd", never by way of UTC. */
export const toDayText = (date: Date): string =>
  [
    String(date.getFullYear()).padStart(4, '0'),
    String(date.getMonth() + 1).padStart(2, '0'),
    String(date.getDate()).padStart(2, '0'),
  ].join('-')

/** Midnight of a day that is given as "yyyy-MM-dd" (a time behind it is left out) or in ms. */
export const toDay = (day: string | number | undefined): Date | undefined => {
  if (day === undefined || day === '') return undefined
  if (typeof day === 'number') {
    const date = new Date(day)
    return new Date(date.getFullYear(), date.getMonth(), date.getDate())
  }
  const parts = /^(\d{4})[-/](\d{1,2})(?:[-/](\d{1,2}))?/.exec(day)
  return parts ? new Date(Number(parts[1]), Number(parts[2]) - 1, Number(parts[3] ?? 1)) : undefined
}

export const clampDay = (day: Date, min: Date, max: Date): Date => (day < min ? min : day > max ? max : day)
