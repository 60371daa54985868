/** Sends the app's requests to a stand-in server in the same process, and waits until all are done. */
import { vi } from 'vitest'
import { nextTick } from 'vue'
import { makeServer } from '../../server/app'

const { fetch: serve, control } = makeServer()

/** Controls the stand-in server, which is reset for each test. */
export const server = control

// The real functions, also for tests with fake timers.
const { setImmediate, fetch: realFetch, requestAnimationFrame: onNextFrame } = globalThis

/** No page needs so many requests at once, so the app must be sending them in a loop. */
const TOO_MANY_REQUESTS = 500
let sentRequests = 0

/** Functions that break off the running requests. */
const running = new Set<(reason: unknown) => void>()
/** How many requests were broken off while the server was still holding them. */
let abandoned = 0

async function callServer(url: URL, { method, headers, body }: RequestInit): Promise<Response> {
  url.pathname = url.pathname.slice('/api'.length)
  const response = await serve(new Request(url, { method, headers, body }))
  return new Response(await response.arrayBuffer(), response)
}

function standInFetch(address: string | URL, init: RequestInit = {}): Promise<Response> {
  const url = new URL(address, location.href)
  if (!url.protocol.startsWith('http')) return realFetch(address)
  if (!url.pathname.startsWith('/api/')) return Promise.reject(new TypeError('Failed to fetch'))
  return new Promise((resolve, reject) => {
    sentRequests += 1
    running.add(reject)
    init.signal?.addEventListener('abort', () => reject(init.signal?.reason))
    void callServer(url, init)
      .then(resolve, reject)
      .finally(() => running.delete(reject) || (abandoned -= 1))
  })
}

export const connect = (): void => void vi.stubGlobal('fetch', standInFetch)

/** Resolves when all replies are shown and all pages loaded. Doesn't wait for calls that the test delays or holds. */
export async function settle(): Promise<void> {
  const sentBefore = sentRequests
  for (let quiet = 0; quiet < 3;) {
    if (sentRequests - sentBefore > TOO_MANY_REQUESTS) throw new Error('The app keeps sending requests.')
    await vi.dynamicImportSettled()
    await nextTick()
    await new Promise((resolve) => setImmediate(resolve))
    // The calendar scrolls to its month in the next frames, and throws an error if it is removed before.
    if (globalThis.document?.querySelector('.van-calendar')) await new Promise((drawn) => onNextFrame(drawn))
    quiet = running.size + abandoned > server.waiting ? 0 : quiet + 1
  }
}

/** Breaks off all requests, so that no late reply reaches the next test. */
export async function disconnect(): Promise<void> {
  for (const breakOff of running) breakOff(new TypeError('Failed to fetch'))
  abandoned += running.size
  running.clear()
  await settle()
  server.reset()
}
