/** What the groups of server calls are written with: one line names the server, the verb and the path. */
import { config } from '@/common/config'
import { type RequestError } from '@/common/errors'
import { isSet, read, type Shape } from '@/common/shape'
import { http, unanswered, unreadableReply, type ApiReply, type UploadOptions } from './http'

/** `Data` is the reply's `data`, `Beside` what callers read next to it. */
export type Reply<Data = unknown, Beside = unknown> = Promise<ApiReply<Data> & Beside>

declare const unread: unique symbol

/** `data` before `reads`: pages can't use it. */
interface Unread<Data> {
  [unread]: Data
}
type Received<Data> = unknown extends Data ? unknown : Unread<Data>
type DataOf<Answer> = Answer extends { data: Unread<infer Data> } ? Data : never

type Method = 'GET' | 'POST' | 'DELETE'

/** A site-bound call names its site; without one the current site's code goes along. */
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
      }) as Reply<Received<Data>, Beside>

  return {
    get: call('GET', false),
    /** A POST that only asks, or that does no harm when it is sent twice. */
    ask: call('POST', false),
    /** Changes something: without a reply it counts as unanswered, not as failed. */
    post: call('POST', true),
    remove: call('DELETE', true),
  }
}

export const { get, ask, post } = server((path) => config.getApi(path))
export const image = server((path) => config.getImageApi(path))
export const cloud = server((path) => config.getCloudGoodsApi(path))
/** The image server passing a picture or video on to a shop, which takes longer. */
export const transfer = server((path) => config.getImageApi(path), 60_000)
/** Our server putting goods on sale in a shop, whose platform takes its time to answer. */
export const listing = server((path) => config.getApi(path), 60_000)
/** Calls to an address of their own. */
export const fixed = server((url) => url)

/** Sends a local file to the image server. */
export const upload = <Data>(
  path: string,
  filePath: string,
  name: string,
  more?: Pick<UploadOptions, 'fileType' | 'formData'>,
) => http.upload<Unread<Data>>({ url: config.getImageApi(path), filePath, name, ...more })

/**
 * Reads a reply's `data` by its shape: `get<Row[]>(path, params).then(reads([rowShape]))`. A record that lacks its
 * `needed` field makes the call fail.
 */
export const reads =
  <Answer extends { data: Unread<unknown> }>(
    shape: NoInfer<Shape<DataOf<Answer>>>,
    ...needed: NoInfer<keyof DataOf<Answer> & string>[]
  ) =>
  (reply: Answer): Omit<Answer, 'data'> & { data: DataOf<Answer> } => {
    if (!needed.every((field) => isSet(reply.data, field))) throw unreadableReply()
    return { ...reply, data: read<DataOf<Answer>>(reply.data, shape) }
  }

/**
 * For a call that changes something: a reply without this field tells nothing of what was done. It stands before `reads`.
 */
export const brings =
  <Answer extends { data: Unread<unknown> }>(needed: NoInfer<keyof DataOf<Answer> & string>) =>
  (reply: Answer): Answer => {
    if (!isSet(reply.data, needed)) throw unanswered(reply, -101)
    return reply
  }

/** The answer of a call whose arguments name no endpoint. */
export function noEndpoint(): Promise<never> {
  const error: RequestError = { status: -102, code: 10002, msg: '应用:api不可用', error: {} }
  return Promise.reject(error)
}

/** What a list call ends in. */
export interface List<Row> {
  rows: Row[]
  /** How many the server has in all. */
  total: number
}

/** Without a readable total the rows are all there is. */
export function toList<Row>(rows: Row[], total?: unknown): List<Row> {
  const count = Number(total ?? NaN)
  return { rows, total: Number.isFinite(count) ? count : rows.length }
}

// A list call ends in one of these, by the place where its reply has the rows and their total.

/** `data`, and `count` beside it. */
export const countedRows = <Row>({ data, count }: { data: Row[]; count?: unknown }): List<Row> =>
  toList(data, count)

/** `data.data` and `data.total`. */
export const pagedRows = <Row>({ data }: { data: { data: Row[]; total?: unknown } }): List<Row> =>
  toList(data.data, data.total)

/** `data.data`, and `total` beside `data`. */
export const totalledRows = <Row>({ data, total }: { data: { data: Row[] }; total?: unknown }): List<Row> =>
  toList(data.data, total)

/** `data`: all rows at once. */
export const allRows = <Row>({ data }: { data: Row[] }): List<Row> => toList(data)
