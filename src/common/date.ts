const twoDigits = (value: number): string => String(value).padStart(2, '0')

/**
 * The pattern with the date's local fields put in: "yyyy-MM-dd hh:mm:ss" (hours 0 to 23), q quarter, S milliseconds.
 * Only the first run of each letter is replaced; a run of one letter is not padded.
 */
export function Format(date: Date, pattern: string): string {
  const fields: [letter: RegExp, value: number][] = [
    [/M+/, date.getMonth() + 1],
    [/d+/, date.getDate()],
    [/h+/, date.getHours()],
    [/m+/, date.getMinutes()],
    [/s+/, date.getSeconds()],
    [/q+/, Math.floor(date.getMonth() / 3) + 1],
  ]
  const year = String(date.getFullYear())
  let text = pattern.replace(/y+/, (run) => year.slice(-run.length))
  for (const [letter, value] of fields)
    text = text.replace(letter, (run) => (run.length === 1 ? String(value) : twoDigits(value)))
  return text.replace('S', String(date.getMilliseconds()))
}

/** The server's "yyyy-MM-dd hh:mm:ss" as local time. Phones differ in how their own reader takes this form. */
export function parseTime(text: string): Date {
  const [year = NaN, month = 1, day = 1, hour = 0, minute = 0, second = 0] = text.split(/\D+/).map(Number)
  return new Date(year, month - 1, day, hour, minute, second)
}

export const DAY_SECONDS = 24 * 60 * 60
export const DAY_MS = DAY_SECONDS * 1000

/** The platform has no older records. */
export const FIRST_DAY = '2021-06-01'

/** The device's day, "yyyy-MM-dd". (`toISOString` gives the UTC day, which is yesterday until 8 in the morning.) */
export const today = (): string => daysAgo(0)

/** The device's day so many days back, "yyyy-MM-dd"; ahead for a negative count. */
export function daysAgo(days: number): string {
  const date = new Date()
  date.setDate(date.getDate() - days)
  return Format(date, 'yyyy-MM-dd')
}

/** The server's Unix seconds in local time; "" for 0 and for what is no time. */
export function formatSeconds(
  seconds: number | string | null | undefined,
  pattern = 'yyyy-MM-dd hh:mm:ss',
): string {
  const date = new Date(Number(seconds) * 1000)
  return date.getTime() ? Format(date, pattern) : ''
}

/** A local day or time as Unix seconds; a day alone is its midnight. */
export const toSeconds = (text: string): number => Math.floor(parseTime(text).getTime() / 1000)
