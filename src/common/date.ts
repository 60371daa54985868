const twoDigits = (value: number): string => String(value).padStart(2, '0')

/**
 * Writes a date in local time by a pattern such as "yyyy-MM-dd hh:mm:ss" (hours 0 to 23, q quarter, S milliseconds). A
 * single letter means no leading zero. The pattern may contain each field only once.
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

/** Reads "yyyy-MM-dd hh:mm:ss" as local time. `new Date(text)` reads it differently from phone to phone. */
export function parseTime(text: string): Date {
  const [year = NaN, month = 1, day = 1, hour = 0, minute = 0, second = 0] = text.split(/\D+/).map(Number)
  return new Date(year, month - 1, day, hour, minute, second)
}

export const DAY_SECONDS = 24 * 60 * 60
export const DAY_MS = DAY_SECONDS * 1000

/** There are no older records on the server. */
export const FIRST_DAY = '2021-06-01'

/** Today by the phone's clock, "yyyy-MM-dd". (`toISOString` returns the UTC day: yesterday until 8 in the morning.) */
export const today = (): string => daysAgo(0)

/** The day so many days ago, "yyyy-MM-dd". A negative number returns a future day. */
export function daysAgo(days: number): string {
  const date = new Date()
  date.setDate(date.getDate() - days)
  return Format(date, 'yyyy-MM-dd')
}

/** Writes Unix seconds in local time; "" for 0 and for anything that is not a time. */
export function formatSeconds(
  seconds: number | string | null | undefined,
  pattern = 'yyyy-MM-dd hh:mm:ss',
): string {
  const date = new Date(Number(seconds) * 1000)
  return date.getTime() ? Format(date, pattern) : ''
}

/** The Unix seconds of a local time, or of the beginning of a local day. */
export const toSeconds = (text: string): number => Math.floor(parseTime(text).getTime() / 1000)
