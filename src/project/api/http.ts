import { config } from '@/common/config'
import type { RequestError } from '@/common/errors'
import { isOnMainDomain, isPlatformServer, isUnder, parseUrl } from '@/common/servers'
import { stored } from '@/common/stored'
import {
  appVersion,
  httpRequest,
  httpUpload,
  TransportError,
  type HttpReply,
  type QueryValue,
} from '@/platform'
import { settings } from '@/settings'
import { defaultMarket } from '../records/markets'
import { session } from '../user/session'

/** A reply of the platform server. Lists have their total in one of several places: see `List` in `calls.ts`. */
export interface ApiReply<T = unknown> {
  status: number | string
  msg: string
  data: T
  count?: number
  total?: number
  code?: number | string
  error_code?: number | string
  error_data?: unknown
}

export interface RequestOptions {
  url: string
  method?: 'GET' | 'POST' | 'DELETE'
  data?: object
  /** Headers besides the common ones, of which only `site` can be replaced. */
  header?: Record<string, string | undefined>
  timeout?: number
  /** The call changes something on the server, so it must not be sent twice by mistake. */
  changes?: boolean
  /** For a call in the name of another login than the present one. */
  token?: string
}

export interface UploadOptions {
  url: string
  filePath?: string
  name?: string
  fileType?: 'image' | 'video'
  formData?: Record<string, QueryValue>
  header?: Record<string, string | undefined>
  timeout?: number
}

const TIMEOUT_MS = 20000

let endLogin = (_reason: string): void => {}

const ownHeaders = (header: RequestOptions['header'] = {}): Record<string, string> =>
  Object.fromEntries(
    Object.entries(header).filter((entry): entry is [string, string] => entry[1] !== undefined),
  )

async function withCommonHeaders(
  header: RequestOptions['header'],
  token: string,
): Promise<Record<string, string>> {
  const site =
    header?.site ||
    stored<{ site_code: string }>(config.loginInfo().site, { site_code: 'text' }).site_code ||
    defaultMarket.code
  const version = await appVersion().catch(() => ({ name: '' }))
  return {
    ...ownHeaders(header),
    os: config.os(),
    app_type: String(config.projectPlatform()),
    app_version: version.name,
    token,
    from: settings.clientTag,
    env: 'd',
    web_url: config.getProjectInfo().data.m_url,
    site,
  }
}

function withQuery(url: string, data: object): string {
  const pairs = Object.entries(data)
    .filter(([, value]) => value !== undefined)
    .map(([key, value]: [string, unknown]) => {
      const text = typeof value === 'object' && value !== null ? JSON.stringify(value) : String(value ?? '')
      return `${encodeURIComponent(key)}=${encodeURIComponent(text)}`
    })
  if (!pairs.length) return url
  return url + (url.includes('?') ? '&' : '?') + pairs.join('&')
}

const is = (value: unknown, number: number): boolean => value === number || value === String(number)

const toCode = (value: unknown): number =>
  typeof value === 'number' || (typeof value === 'string' && value.trim()) ? Number(value) : NaN

const unreachableError = (msg: string, error: unknown): RequestError => ({
  status: -10000,
  code: '',
  msg,
  error,
})

function transportError(error: unknown): RequestError {
  const reason = error instanceof TransportError ? error.reason : 'other'
  if (reason === 'timeout') return unreachableError('网络超时，请重试', error)
  if (reason === 'network') return unreachableError('网络不可用', error)
  return unreachableError(`请求失败：${error instanceof Error ? error.message : String(error)}`, error)
}

/** The error of a call that changes something, when no reply proves whether it has succeeded. */
export const unansweredError = (error: unknown, status = -10000): RequestError => ({
  status,
  code: '',
  msg: '未收到服务器回复，可能已提交成功，请先核对后再试！',
  error,
  isUnanswered: true,
})

type Envelope = Partial<ApiReply<unknown>>

export function unreadableReplyError(): RequestError {
  const error = new Error('服务器返回的数据无法识别')
  return { status: -101, code: 10001, msg: `应用:${error.message}`, error }
}

/** Returns `unreadable` if the body isn't JSON. */
function parse(body: string, unreadable: Envelope | null): Envelope | null {
  try {
    return JSON.parse(body) as Envelope | null
  } catch {
    return unreadable
  }
}

/** The error of a call that the server has refused. If the login has expired, this also ends it on the phone. */
function refusalError(reply: Envelope, token: string, prefix: string): RequestError {
  const code = toCode(reply.error_code)
  const error = reply.error_data
  if (!is(reply.status, 3)) return { status: -100, code, msg: prefix + (reply.msg ?? ''), error }

  const msg = '登录失效，请重新登录'
  // The user may have logged in again since the call was sent: that login stays.
  if (token && token === session.getToken()) endLogin(msg)
  return { status: -1, code, msg, error }
}

async function send(options: RequestOptions, headers: Record<string, string>): Promise<HttpReply> {
  const { url, method = 'GET', data = {}, timeout = TIMEOUT_MS, changes } = options
  // Without a network, the request never leaves the phone.
  const mayArrive = changes && navigator.onLine !== false
  const content =
    method === 'GET'
      ? { url: withQuery(url, data), headers }
      : { url, headers: { 'Content-Type': 'application/json', ...headers }, body: JSON.stringify(data) }
  try {
    return await httpRequest({ ...content, method, timeout, once: changes })
  } catch (error) {
    throw mayArrive ? unansweredError(error) : transportError(error)
  }
}

/**
 * Other servers never get the login, only the headers that the caller has set. Their replies are returned as they come,
 * but only from addresses on the white list.
 */
async function requestOutside(options: RequestOptions, target: URL | undefined): Promise<HttpReply> {
  const response = await send(options, ownHeaders(options.header))
  if (target && config.whiteList.some((address) => isUnder(target, address))) return response
  throw { status: -102, code: 10002, msg: '应用:api不可用', error: {} } satisfies RequestError
}

async function request<T = unknown>(options: RequestOptions): Promise<ApiReply<T>> {
  const { url, header, token = session.getToken() } = options
  const target = parseUrl(url)
  if (!target || !isPlatformServer(target))
    return (await requestOutside(options, target)) as unknown as ApiReply<T>

  const { body } = await send(options, await withCommonHeaders(header, token))
  const reply = parse(body, {})
  // A gateway that has stopped waiting for the server replies with an HTML page.
  if (options.changes && reply?.status === undefined && reply?.code === undefined)
    throw unansweredError(body, -101)
  if (reply === null) throw unreadableReplyError()
  if (is(reply.status, 1) || (isOnMainDomain(target) && is(reply.code, 0))) return reply as ApiReply<T>
  throw refusalError(reply, token, '系统:')
}

async function upload<T = unknown>(options: UploadOptions): Promise<ApiReply<T>> {
  const { url, filePath, name = 'file_upload', fileType = 'image', timeout = TIMEOUT_MS } = options
  const token = session.getToken()
  const headers = await withCommonHeaders(options.header, token)
  const fields = options.formData
  const { body } = await httpUpload({ url, filePath, name, fileType, fields, headers, timeout }).catch(
    (error: unknown) => {
      throw unreachableError('网络异常', error)
    },
  )
  const reply = parse(body, null)
  if (reply === null) throw unreadableReplyError()
  if (is(reply.status, 1)) return reply as ApiReply<T>
  throw refusalError(reply, token, '')
}

/** All requests to servers go through here. They resolve with the reply or reject with a `RequestError`. */
export const http = {
  request,
  upload,
  /** Sets the function that ends the login, called when the server says that it has expired. */
  onLoginExpired(handler: (reason: string) => void): void {
    endLogin = handler
  },
}
