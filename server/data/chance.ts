import { DAY, dayText, HOUR, now, secondsOf, timeText } from './clock'

/** A random number from 0 to 1 that is always the same for an id and a purpose, so that the demo data never changes. */
export function seededRandom(id: number, purpose: string): number {
  let hash = (id * 2654435761) >>> 0
  for (let at = 0; at < purpose.length; at += 1) hash = Math.imul(hash ^ purpose.charCodeAt(at), 16777619)
  hash = Math.imul(hash ^ (hash >>> 15), 2246822507)
  hash = Math.imul(hash ^ (hash >>> 13), 3266489909)
  return ((hash ^ (hash >>> 16)) >>> 0) / 2 ** 32
}

export const pick = <T>(list: readonly T[], id: number, purpose: string): T =>
  list[Math.floor(seededRandom(id, purpose) * list.length)]

export const between = (low: number, high: number, id: number, purpose: string) =>
  low + Math.floor(seededRandom(id, purpose) * (high - low + 1))

export const isOneIn = (count: number, id: number, purpose: string) => seededRandom(id, purpose) * count < 1

/** A time on the day `days` before today, as "yyyy-MM-dd hh:mm:ss". Relative, so that the demo data never looks old. */
export function timeBefore(days: number, id: number) {
  const midnight = secondsOf(dayText(now() - days * DAY))
  return timeText(midnight + between(9 * HOUR, 18 * HOUR, id, 'time of day'))
}
