/** Leads the app's requests to a stand-in server in the same process, and knows when they have come to rest. */
import { vi } from 'vitest'
import { nextTick } from 'vue'
import { makeServer } from '../../server/app'

const { fetch: serve, control } = makeServer()

/** The stand-in server's controls. It starts afresh for each test. */
export const server = control

// Taken now, for tests with a fake clock.
const { setImmediate, fetch: realFetch } = globalThis

/** No page sends as many in one go, so the app asks in circles. */
const TOO_MANY_REQUESTS = 500
let sentRequests = 0

/** What breaks off each request that is under way. */
const open = new Set<(reason: unknown) => void>()
/** Calls that were broken off while the server kept them waiting. */
let abandoned = 0

async function ask(url: URL, { method, headers, body }: RequestInit): Promise<Response> {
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
    open.add(reject)
    init.signal?.addEventListener('abort', () => reject(init.signal?.reason))
    void ask(url, init)
      .then(resolve, reject)
      .finally(() => open.delete(reject) || (abandoned -= 1))
  })
}

export const connect = (): void => void vi.stubGlobal('fetch', standInFetch)

/** The real one, also while a test fakes the clock. */
const onNextFrame = globalThis.requestAnimationFrame

/** Until every reply has been drawn and every page loaded, but for the calls that the test delays or holds. */
export async function settle(): Promise<void> {
  const sentBefore = sentRequests
  for (let quiet = 0; quiet < 3;) {
    if (sentRequests - sentBefore > TOO_MANY_REQUESTS) throw new Error('The app keeps sending requests.')
    await vi.dynamicImportSettled()
    await nextTick()
    await new Promise((resolve) => setImmediate(resolve))
    // A calendar finds its month over the next frames, and throws when it has gone by then.
    if (globalThis.document?.querySelector('.van-calendar')) await new Promise((drawn) => onNextFrame(drawn))
    quiet = open.size + abandoned > server.waiting ? 0 : quiet + 1
  }
}

/** No late reply may reach the next test. */
export async function disconnect(): Promise<void> {
  for (const breakOff of open) breakOff(new TypeError('Failed to fetch'))
  abandoned += open.size
  open.clear()
  await settle()
  server.reset()
}
