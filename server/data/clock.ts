/** Times in the server's data are Unix seconds. */
export const HOUR = 3600
export const DAY = 24 * HOUR

export const now = () => Math.floor(Date.now() / 1000)

/** The platform's time zone is China's, which has no summer time. */
const ZONE = 8 * HOUR

/** "yyyy-MM-dd hh:mm:ss", or '' for 0. */
export const timeText = (seconds: number) =>
  seconds ? new Date((seconds + ZONE) * 1000).toISOString().slice(0, 19).replace('T', ' ') : ''

/** "yyyy-MM-dd" */
export const dayText = (seconds: number) => timeText(seconds).slice(0, 10)

/** From "yyyy-MM-dd hh:mm:ss" or "yyyy-MM-dd" (midnight). 0 for any other text. */
export function secondsOf(text: string) {
  const [day, time = '00:00'] = text.split(' ')
  return Date.parse(`${day}T${time}Z`) / 1000 - ZONE || 0
}

/** The start of the month that lies `monthsBack` months before `seconds`. */
export function monthStart(seconds: number, monthsBack: number) {
  const [year, month] = dayText(seconds).split('-').map(Number)
  return Date.UTC(year, month - 1 - monthsBack) / 1000 - ZONE
}
