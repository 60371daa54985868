import { Capacitor, CapacitorHttp } from '@capacitor/core'
import { Network } from '@capacitor/network'
import { PhoneDevice } from './native'
import { inTurn } from './queue'

export type TransportReason = 'timeout' | 'network' | 'other'

export class TransportError extends Error {
  constructor(
    public reason: TransportReason,
    message: string = reason,
  ) {
    super(message)
    this.name = 'TransportError'
  }
}

export interface HttpReply {
  status: number
  /** Names in lower case. */
  headers: Record<string, string>
  body: string
}

export interface RequestOptions {
  url: string
  method?: string
  headers?: Record<string, string>
  body?: string
  /** In ms, from the moment the request leaves the queue. */
  timeout?: number
  /** It changes something, so that it must not arrive twice. */
  once?: boolean
}

export const TIMEOUT = 60_000

/** Gives `work` a signal that fires after `timeout` ms; `again` starts the time anew. */
export const withinTime = async <T>(
  timeout: number,
  work: (signal: AbortSignal, again: () => void) => Promise<T>,
): Promise<T> => {
  const controller = new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  try {
    return await new Promise<T>((resolve, reject) => {
      const again = () => {
        clearTimeout(timer)
        timer = setTimeout(() => {
          reject(new TransportError('timeout'))
          controller.abort()
        }, timeout)
      }
      again()
      work(controller.signal, again).then(resolve, reject)
    })
  } finally {
    clearTimeout(timer)
  }
}

const messageOf = (error: unknown): string => (error instanceof Error ? error.message : String(error))

/** What Android calls its failures; iOS has one name for all that happen on the way. */
const LOST =
  /^(UnknownHost|Connect|NoRouteToHost|Socket|SSL\w*|EOF|Protocol|PortUnreachable)Exception$|^NSURLErrorDomain$/

export const explain = async (error: unknown): Promise<TransportError> => {
  if (error instanceof TransportError) return error
  const message = messageOf(error)
  // The only TypeError of `fetch` that is not the network's fault is an address that can't be read.
  if (!Capacitor.isNativePlatform())
    return new TransportError(
      error instanceof TypeError && !/url/i.test(message) ? 'network' : 'other',
      message,
    )
  const code = String((error as { code?: unknown } | undefined)?.code ?? '')
  if (code === 'SocketTimeoutException') return new TransportError('timeout', message)
  const { connected } = await Network.getStatus().catch(() => ({ connected: true }))
  return new TransportError(!connected || LOST.test(code) ? 'network' : 'other', message)
}

const lowerCase = (headers: Record<string, string>): Record<string, string> =>
  Object.fromEntries(Object.entries(headers).map(([name, value]) => [name.toLowerCase(), value]))

export const send = (
  url: string,
  timeout: number,
  work: (signal: AbortSignal) => Promise<HttpReply>,
): Promise<HttpReply> =>
  inTurn(url, () => withinTime(timeout, work)).catch(async (error: unknown) => {
    throw await explain(error)
  })

export const fetchReply = async (url: string, init: RequestInit): Promise<HttpReply> => {
  const response = await fetch(url, init)
  return {
    status: response.status,
    headers: Object.fromEntries(response.headers.entries()),
    body: await response.text(),
  }
}

/** In ms. Our own timer tells a time-out apart; the phone's, a little later, only frees the connection. */
const LATER = 1000

export const nativeReply = async (
  options: Parameters<typeof CapacitorHttp.request>[0],
  timeout: number,
): Promise<HttpReply> => {
  const limits = { connectTimeout: timeout + LATER, readTimeout: timeout + LATER }
  const { status, headers, data } = await CapacitorHttp.request({
    ...options,
    ...limits,
    responseType: 'text',
  })
  // The phone has already read a JSON body.
  return { status, headers: lowerCase(headers), body: typeof data === 'string' ? data : JSON.stringify(data) }
}

export const httpRequest = (options: RequestOptions): Promise<HttpReply> => {
  const { url, method = 'GET', headers = {}, body, timeout = TIMEOUT, once } = options
  return send(url, timeout, (signal) => {
    if (!Capacitor.isNativePlatform()) return fetchReply(url, { method, headers, body, signal })
    // Android's own HTTP, which the common plugin uses, repeats a call by itself when its connection breaks.
    if (once && Capacitor.getPlatform() === 'android')
      return PhoneDevice.sendOnce({ url, method, headers, body: body ?? '', timeout: timeout + LATER })
    return nativeReply({ url, method, headers, data: body }, timeout)
  })
}
