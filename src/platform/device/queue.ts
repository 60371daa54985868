import { Capacitor } from '@capacitor/core'

/**
 * How many requests may run at once per host. Browsers open no more than six connections: further requests would wait in
 * the browser's own queue and time out there. On phones all 15 pictures of an upload can be sent at once.
 */
const maxRunning = (): number => (Capacitor.isNativePlatform() ? 15 : 6)

interface HostQueue {
  running: number
  waiting: (() => void)[]
}
const queues = new Map<string, HostQueue>()

const hostOf = (url: string): string => {
  try {
    return new URL(url, globalThis.location?.href).host
  } catch {
    return ''
  }
}

/** Calls `transfer` as soon as the url's host has a free connection. */
export const whenHostIsFree = async <T>(url: string, transfer: () => Promise<T>): Promise<T> => {
  const host = hostOf(url)
  const queue = queues.get(host) ?? { running: 0, waiting: [] }
  queues.set(host, queue)
  if (queue.running < maxRunning()) queue.running += 1
  else await new Promise<void>((start) => queue.waiting.push(start))
  try {
    return await transfer()
  } finally {
    const next = queue.waiting.shift()
    if (next) next()
    else queue.running -= 1
  }
}
