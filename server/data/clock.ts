/** Times in the server's data are Unix seconds. */
export const HOUR = 3600
export const DAY = 24 * HOUR

export const now = () => Math.floor(Date.now() / 1000)

/** "yyyy-MM-dd hh:mm:ss" in the server's own zone; empty for 0. */
export function timeText(seconds: number) {
  if (!seconds) return ''
  const offset = new Date(seconds * 1000).getTimezoneOffset() * 60
  return new Date((seconds - offset) * 1000).toISOString().slice(0, 19).replace('T', ' ')
}

/** The seconds of such a text; 0 for anything else. */
export const secondsOf = (text: string) => Math.floor(Date.parse(text.replace(' ', 'T')) / 1000) || 0
