/** "yyyy-MM-dd" in the device's time zone, not in UTC as `toISOString` returns it. */
export const toDayText = (date: Date): string =>
  [
    String(date.getFullYear()).padStart(4, '0'),
    String(date.getMonth() + 1).padStart(2, '0'),
    String(date.getDate()).padStart(2, '0'),
  ].join('-')

/** Local midnight of a day, which comes as "yyyy-MM-dd" (a time after it is ignored) or in ms. */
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
