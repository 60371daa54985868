/** The functions with which server calls are written, mostly in one line: server, method and path. */
import { config } from '@/common/config'
import { type RequestError } from '@/common/errors'
import { isSet, read, type Shape } from '@/common/shape'
import { keepLocalCopy } from '@/platform'
import { http, unansweredError, unreadableReplyError, type ApiReply, type UploadOptions } from './http'

/** A reply with its `data`, and with the fields that it has beside `data`. */
export type Reply<Data = unknown, Beside = unknown> = Promise<ApiReply<Data> & Beside>

declare const unread: unique symbol

/** `data` that hasn't gone through `reads` yet. Its type keeps pages from using it. */
interface Unread<Data> {
  [unread]: Data
}
type UnreadData<Data> = unknown extends Data ? unknown : Unread<Data>
type DataOf<Answer> = Answer extends { data: Unread<infer Data> } ? Data : never

type Method = 'GET' | 'POST' | 'DELETE'

/** Without a site, `http` sends the code of the current one. */
const siteHeader = (site?: string) => (site ? { site } : undefined)

function server(address: (path: string) => string, timeout?: number) {
  const call =
    (method: Method, changes: boolean) =>
    <Data = unknown, Beside = unknown>(path: string, data: object = {}, site?: string) =>
      http.request({
        url: address(path),
        method,
        data,
        header: siteHeader(site),
        timeout,
        changes,
      }) as Reply<UnreadData<Data>, Beside>

  return {
    get: call('GET', false),
    /** A POST that only loads data, or that does no harm if it is sent twice. */
    ask: call('POST', false),
    /** A POST that changes something. Without a reply it may have succeeded, so its error has `isUnanswered`. */
    post: call('POST', true),
    remove: call('DELETE', true),
  }
}

export const { get, ask, post } = server((path) => config.getApi(path))
export const image = server((path) => config.getImageApi(path))
export const cloud = server((path) => config.getCloudGoodsApi(path))
/** The image server, when it sends a picture or video on to a shop. That takes longer. */
export const transfer = server((path) => config.getImageApi(path), 60_000)
/** The platform server, when it lists goods in a shop. The shop's platform takes longer to reply. */
export const listing = server((path) => config.getApi(path), 60_000)
/** For calls with a whole address in place of a path. */
export const byUrl = server((url) => url)

/** Sends a local file to the image server. Under the address in the reply, the app then shows the local file. */
export async function upload<Data>(
  path: string,
  filePath: string,
  name: string,
  more?: Pick<UploadOptions, 'fileType' | 'formData'>,
): Promise<ApiReply<Unread<Data>>> {
  const reply = await http.upload<Unread<Data>>({ url: config.getImageApi(path), filePath, name, ...more })
  // Each call has the address in another field.
  for (const text of Object.values<unknown>({ ...reply.data }))
    if (typeof text === 'string' && text.includes('/')) keepLocalCopy(text, filePath)
  return reply
}

/**
 * Reads a reply's `data` by its shape: `get<Row[]>(path, params).then(reads([rowShape]))`. The call fails if one of the
 * `needed` fields is missing.
 */
export const reads =
  <Answer extends { data: Unread<unknown> }>(
    shape: NoInfer<Shape<DataOf<Answer>>>,
    ...needed: NoInfer<keyof DataOf<Answer> & string>[]
  ) =>
  (reply: Answer): Omit<Answer, 'data'> & { data: DataOf<Answer> } => {
    if (!needed.every((field) => isSet(reply.data, field))) throw unreadableReplyError()
    return { ...reply, data: read<DataOf<Answer>>(reply.data, shape) }
  }

/**
 * For a call that changes something, before `reads`: without this field, the reply doesn't prove that it has succeeded.
 * So it counts as unanswered.
 */
export const confirmedBy =
  <Answer extends { data: Unread<unknown> }>(needed: NoInfer<keyof DataOf<Answer> & string>) =>
  (reply: Answer): Answer => {
    if (!isSet(reply.data, needed)) throw unansweredError(reply, -101)
    return reply
  }

/** What a call returns if there is no path for its arguments. */
export function noEndpoint(): Promise<never> {
  const error: RequestError = { status: -102, code: 10002, msg: '应用:api不可用', error: {} }
  return Promise.reject(error)
}

/** What list calls resolve with. */
export interface List<Row> {
  rows: Row[]
  /** How many rows the server has in all. */
  total: number
}

/** Without a readable total, these rows count as all there are. */
export function toList<Row>(rows: Row[], total?: unknown): List<Row> {
  const count = Number(total ?? NaN)
  return { rows, total: Number.isFinite(count) ? count : rows.length }
}

// List calls end in one of these. Which one depends on where the reply has its rows and their total.

/** Rows in `data`, total in `count` beside it. */
export const countedRows = <Row>({ data, count }: { data: Row[]; count?: unknown }): List<Row> =>
  toList(data, count)

/** Rows in `data.data`. Some calls have their total in `data.total`, others in `total` beside `data`. */
export const pagedRows = <Row>(reply: {
  data: { data: Row[]; total?: unknown }
  total?: unknown
}): List<Row> => toList(reply.data.data, reply.data.total ?? reply.total)

/** All rows at once, in `data`. */
export const allRows = <Row>({ data }: { data: Row[] }): List<Row> => toList(data)
