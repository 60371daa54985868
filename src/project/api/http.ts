import { config } from '@/common/config'
import type { RequestError } from '@/common/errors'
import { isOnMainDomain, isPlatform, isUnder, parseUrl } from '@/common/servers'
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
import { session } from '../user/session'

/** What the platform server answers. Lists bring their totals in one of several places. */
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
  /** Only `site` can be chosen among the common headers. */
  header?: Record<string, string | undefined>
  timeout?: number
  /** It changes something on the server, so that it must not be sent twice by mistake. */
  changes?: boolean
  /** For a call about another login than the present one. */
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

const TIMEOUT = 20000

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
    'www'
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

const unreachable = (msg: string, error: unknown): RequestError => ({ status: -10000, code: '', msg, error })

function transportFault(error: unknown): RequestError {
  const reason = error instanceof TransportError ? error.reason : 'other'
  if (reason === 'timeout') return unreachable('网络超时，请重试', error)
  if (reason === 'network') return unreachable('网络不可用', error)
  return unreachable(`请求失败：${error instanceof Error ? error.message : String(error)}`, error)
}

/** A call that changes something got no reply, or one without what it was sent for. */
export const unanswered = (error: unknown, status = -10000): RequestError => ({
  status,
  code: '',
  msg: '未收到服务器回复，可能已提交成功，请先核对后再试！',
  error,
  isUnanswered: true,
})

type Envelope = Partial<ApiReply<unknown>>

export function unreadableReply(): RequestError {
  const fault = new Error('服务器返回的数据无法识别')
  return { status: -101, code: 10001, msg: `应用:${fault.message}`, error: fault }
}

/** `unreadable` is what a body that is no JSON counts as. */
function parse(body: string, unreadable: Envelope | null): Envelope | null {
  try {
    return JSON.parse(body) as Envelope | null
  } catch {
    return unreadable
  }
}

/** What a call that the server did not grant rejects with. An expired login ends here. */
function refusal(reply: Envelope, token: string, head: string): RequestError {
  const code = toCode(reply.error_code)
  const error = reply.error_data
  if (!is(reply.status, 3)) return { status: -100, code, msg: head + (reply.msg ?? ''), error }

  const msg = '登录失效，请重新登录'
  // The server's word on an older login says nothing about the one that stands now.
  if (token && token === session.getToken()) endLogin(msg)
  return { status: -1, code, msg, error }
}

async function send(options: RequestOptions, headers: Record<string, string>): Promise<HttpReply> {
  const { url, method = 'GET', data = {}, timeout = TIMEOUT, changes } = options
  // Without a network it never leaves the phone.
  const mayArrive = changes && navigator.onLine !== false
  const content =
    method === 'GET'
      ? { url: withQuery(url, data), headers }
      : { url, headers: { 'Content-Type': 'application/json', ...headers }, body: JSON.stringify(data) }
  try {
    return await httpRequest({ ...content, method, timeout, once: changes })
  } catch (error) {
    throw mayArrive ? unanswered(error) : transportFault(error)
  }
}

/** Foreign servers get the caller's own headers only. One of them may answer: its reply is passed on unread. */
async function requestOutside(options: RequestOptions, target: URL | undefined): Promise<HttpReply> {
  const response = await send(options, ownHeaders(options.header))
  if (target && config.whiteList.some((address) => isUnder(target, address))) return response
  throw { status: -102, code: 10002, msg: '应用:api不可用', error: {} } satisfies RequestError
}

async function request<T = unknown>(options: RequestOptions): Promise<ApiReply<T>> {
  const { url, header, token = session.getToken() } = options
  const target = parseUrl(url)
  if (!target || !isPlatform(target)) return (await requestOutside(options, target)) as unknown as ApiReply<T>

  const { body } = await send(options, await withCommonHeaders(header, token))
  const reply = parse(body, {})
  // A gateway that gave up waiting answers with a page of its own.
  if (options.changes && reply?.status === undefined && reply?.code === undefined)
    throw unanswered(body, -101)
  if (reply === null) throw unreadableReply()
  if (is(reply.status, 1) || (isOnMainDomain(target) && is(reply.code, 0))) return reply as ApiReply<T>
  throw refusal(reply, token, '系统:')
}

async function upload<T = unknown>(options: UploadOptions): Promise<ApiReply<T>> {
  const { url, filePath, name = 'file_upload', fileType = 'image', timeout = TIMEOUT } = options
  const token = session.getToken()
  const headers = await withCommonHeaders(options.header, token)
  const fields = options.formData
  const { body } = await httpUpload({ url, filePath, name, fileType, fields, headers, timeout }).catch(
    (error: unknown) => {
      throw unreachable('网络异常', error)
    },
  )
  const reply = parse(body, null)
  if (reply === null) throw unreadableReply()
  if (is(reply.status, 1)) return reply as ApiReply<T>
  throw refusal(reply, token, '')
}

/** The one road to the platform server. Every call resolves with the reply or rejects with a `RequestError`. */
export const http = {
  request,
  upload,
  /** Hands in what ends the login when the server says that it has expired. */
  onLoginExpired(handler: (reason: string) => void): void {
    endLogin = handler
  },
}
