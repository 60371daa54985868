import { Capacitor } from '@capacitor/core'

/**
 * A browser opens six connections a host; the rest would wait in its own queue while their time runs out. A phone
 * runs the 15 pictures that an upload sends at once.
 */
const most = (): number => (Capacitor.isNativePlatform() ? 15 : 6)

interface Lane {
  running: number
  waiting: (() => void)[]
}
const lanes = new Map<string, Lane>()

const hostOf = (url: string): string => {
  try {
    return new URL(url, globalThis.location?.href).host
  } catch {
    return ''
  }
}

/** Runs the transfer as soon as its host has room for it. */
export const inTurn = async <T>(url: string, transfer: () => Promise<T>): Promise<T> => {
  const host = hostOf(url)
  const lane = lanes.get(host) ?? { running: 0, waiting: [] }
  lanes.set(host, lane)
  if (lane.running < most()) lane.running += 1
  else await new Promise<void>((start) => lane.waiting.push(start))
  try {
    return await transfer()
  } finally {
    const next = lane.waiting.shift()
    if (next) next()
    else lane.running -= 1
  }
}
