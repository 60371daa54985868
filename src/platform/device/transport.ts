import { Capacitor, CapacitorHttp } from '@capacitor/core'
import { Network } from '@capacitor/network'
import { PhoneDevice } from './native'
import { whenHostIsFree } from './queue'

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

interface RequestOptions {
  url: string
  method?: string
  headers?: Record<string, string>
  body?: string
  /** In ms, not counting the time in the queue. */
  timeout?: number
  /** The request must not be repeated, since it changes something on the server. */
  once?: boolean
}

export const TIMEOUT = 60_000

/** Rejects and aborts the signal if `work` takes longer than `timeout` ms. `restartTimer` gives it that time again. */
export const withinTime = async <T>(
  timeout: number,
  work: (signal: AbortSignal, restartTimer: () => void) => Promise<T>,
): Promise<T> => {
  const controller = new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  try {
    return await new Promise<T>((resolve, reject) => {
      const restartTimer = () => {
        clearTimeout(timer)
        timer = setTimeout(() => {
          reject(new TransportError('timeout'))
          controller.abort()
        }, timeout)
      }
      restartTimer()
      work(controller.signal, restartTimer).then(resolve, reject)
    })
  } finally {
    clearTimeout(timer)
  }
}

const messageOf = (error: unknown): string => (error instanceof Error ? error.message : String(error))

/** Names of connection errors: on Android many, on iOS a single one. */
const CONNECTION_ERRORS =
  /^(UnknownHost|Connect|NoRouteToHost|Socket|SSL\w*|EOF|Protocol|PortUnreachable)Exception$|^NSURLErrorDomain$/

export const toTransportError = async (error: unknown): Promise<TransportError> => {
  if (error instanceof TransportError) return error
  const message = messageOf(error)
  // `fetch` throws a TypeError for all connection errors, but also for an invalid address.
  if (!Capacitor.isNativePlatform())
    return new TransportError(
      error instanceof TypeError && !/url/i.test(message) ? 'network' : 'other',
      message,
    )
  const code = String((error as { code?: unknown } | undefined)?.code ?? '')
  if (code === 'SocketTimeoutException') return new TransportError('timeout', message)
  const { connected } = await Network.getStatus().catch(() => ({ connected: true }))
  return new TransportError(!connected || CONNECTION_ERRORS.test(code) ? 'network' : 'other', message)
}

const lowerCase = (headers: Record<string, string>): Record<string, string> =>
  Object.fromEntries(Object.entries(headers).map(([name, value]) => [name.toLowerCase(), value]))

export const send = (
  url: string,
  timeout: number,
  work: (signal: AbortSignal) => Promise<HttpReply>,
): Promise<HttpReply> =>
  whenHostIsFree(url, () => withinTime(timeout, work)).catch(async (error: unknown) => {
    throw await toTransportError(error)
  })

export const fetchReply = async (url: string, init: RequestInit): Promise<HttpReply> => {
  const response = await fetch(url, init)
  return {
    status: response.status,
    headers: Object.fromEntries(response.headers.entries()),
    body: await response.text(),
  }
}

/**
 * In ms. The phone's own time-out comes so much later than ours, and then only ends the connection: an iPhone reports it
 * like any other connection error.
 */
const NATIVE_DELAY = 1000

export const nativeReply = async (
  options: Parameters<typeof CapacitorHttp.request>[0],
  timeout: number,
): Promise<HttpReply> => {
  const limits = { connectTimeout: timeout + NATIVE_DELAY, readTimeout: timeout + NATIVE_DELAY }
  const { status, headers, data } = await CapacitorHttp.request({
    ...options,
    ...limits,
    responseType: 'text',
  })
  // The plugin has already parsed a JSON body.
  return { status, headers: lowerCase(headers), body: typeof data === 'string' ? data : JSON.stringify(data) }
}

export const httpRequest = (options: RequestOptions): Promise<HttpReply> => {
  const { url, method = 'GET', headers = {}, body, timeout = TIMEOUT, once } = options
  return send(url, timeout, (signal) => {
    if (!Capacitor.isNativePlatform()) return fetchReply(url, { method, headers, body, signal })
    // The common plugin uses Android's HTTP client, which repeats a request by itself when the connection breaks.
    if (once && Capacitor.getPlatform() === 'android')
      return PhoneDevice.sendOnce({ url, method, headers, body: body ?? '', timeout: timeout + NATIVE_DELAY })
    return nativeReply({ url, method, headers, data: body }, timeout)
  })
}
