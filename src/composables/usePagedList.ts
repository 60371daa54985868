import { onScopeDispose } from 'vue'
import { toRequestError, type RequestError } from '@/common/errors'
import { showError } from '@/common/feedback'
import { type PageCode } from '@/common/pageState'
import { usePageContext } from '@/platform'
import type { Id } from '@/project/records/common'
import { $user } from '@/project/user'
import { createPaging, PAGE_SIZE, type Answer, type LoadRequest, type Paging } from './paging'
import { type MaskOption } from './useLoad'
import { joinPage } from './usePage'

/** What the list needs of `usePage`. */
export interface PageState {
  pageStatus: number
  readonly pageCode: PageCode
  clickPageStatusBtnHandler(): void
}

/**
 * Where a reply keeps its rows, and their total:
 * - counted: `data`, and `count` beside it
 * - paged: `data.data` and `data.total`
 * - totalled: `data.data`, and `total` beside `data`
 * - details: `data.details` and `data.count`
 * - plain: `data`, all rows at once
 * - top: `list` beside `data`, all rows at once
 */
export type ReplyShape = 'counted' | 'paged' | 'totalled' | 'details' | 'plain' | 'top'

export interface Loaded<Row, Reply> extends Answer<Row> {
  /** 1 also after a refresh, which brings all pages shown. */
  pageNo: number
  refresh: boolean
  /** The last reply, for what stands beside the rows. */
  reply: Reply
}

export interface PagedListOptions<Row, Reply> {
  /** 60 unless the page says otherwise. */
  pageSize?: number
  /** Without it the reply tells its own shape. */
  shape?: ReplyShape
  /** For replies of no such shape, and for rows that the page prepares. */
  read?: (reply: Reply) => Answer<Row>
  /** Runs after each answer that counts, when the rows and the page status are set. */
  onSuccess?: (result: Loaded<NoInfer<Row>, Reply>) => void
  /** Runs after each failure that counts, when the page status is set and the error shows. */
  onError?: (error: RequestError, pageNo: number) => void
}

export interface PagedList<Row = unknown> extends Paging<Row> {
  /** The page whose state the list draws and keeps; null leaves the page alone. */
  readonly page: PageState | null
  /** Drops the rows and starts again at page 1, behind the loading mask unless `mask` is false. */
  reload(options?: MaskOption): void
  /** Asks again for the rows shown and keeps the reader's place; they stay when it fails. A loading mask shows if `mask` is true. */
  refresh(options?: MaskOption): void
}

/** The rows that a reply type carries. With `read`, the rows are what that gives. */
type RowsOf<Reply> = Reply extends { list: (infer Row)[] }
  ? Row
  : Reply extends { data: (infer Row)[] | { data: (infer Row)[] } | { details: (infer Row)[] } }
    ? Row
    : unknown

type Fields = Record<string, unknown>
const toFields = (value: unknown): Fields =>
  typeof value === 'object' && value !== null ? (value as Fields) : {}

const places: Record<ReplyShape, (reply: Fields, data: Fields) => [rows: unknown, total?: unknown]> = {
  counted: (reply) => [reply.data, reply.count],
  paged: (_, data) => [data.data, data.total],
  totalled: (reply, data) => [data.data, reply.total],
  details: (_, data) => [data.details, data.count],
  plain: (reply) => [reply.data],
  top: (reply) => [reply.list],
}

function shapeOf(reply: Fields, data: Fields): ReplyShape {
  if (Array.isArray(data.details)) return 'details'
  if (Array.isArray(data.data)) return 'total' in data ? 'paged' : 'totalled'
  return Array.isArray(reply.list) ? 'top' : 'counted'
}

/** The rows and the total of a list reply; without a readable total the rows are all there is. */
export function readReply<Row>(reply: object, shape?: ReplyShape): Answer<Row> {
  const fields = toFields(reply)
  const data = toFields(fields.data)
  const [found, count] = places[shape ?? shapeOf(fields, data)](fields, data)
  const rows = Array.isArray(found) ? (found as Row[]) : []
  const total = Number(count ?? NaN)
  return { rows, total: Number.isFinite(total) ? total : rows.length }
}

/** So many pages of a refresh are asked for at a time. */
const AT_ONCE = 5

/**
 * The page's side of a paging list: it asks the server, hides the mask, hands over rows and total, keeps the page
 * status and shows the error. `<zr-list :source="list">` draws it, with `<zr-rows :source="list">` inside.
 */
export function usePagedList<Reply extends object, Row = RowsOf<Reply>>(
  page: PageState | null,
  load: (request: { pageNo: number; pageSize: number }) => Promise<Reply>,
  options: PagedListOptions<Row, Reply> = {},
): PagedList<Row> {
  const read = options.read ?? ((reply: Reply) => readReply<Row>(reply, options.shape))
  const paging = createPaging<Row>((request) => void run(request), options.pageSize ?? PAGE_SIZE)
  const { reload, refresh } = paging
  const { isOpen, showLoading, hideLoading } = usePageContext()
  /** The account that the rows were loaded for, '' for a visitor. */
  let askedBy: Id = ''
  let removed = false
  onScopeDispose(() => (removed = true))
  const hasLeft = (): boolean => removed || !isOpen.value

  async function run(request: LoadRequest): Promise<void> {
    if (request.kind !== 'more') askedBy = $user.accountId()
    try {
      const result = await loadPages(request)
      if (paging.isCurrent(request)) accept(request, result)
    } catch (thrown) {
      const error = toRequestError(thrown)
      if (paging.isCurrent(request)) fail(request, error)
    }
  }

  async function loadPages(request: LoadRequest) {
    const { pageSize } = request
    const end = request.pageNo + request.pages
    const rows: Row[] = []
    for (let first = request.pageNo; ; first += AT_ONCE) {
      const pages = Array.from({ length: Math.min(AT_ONCE, end - first) }, (_, index) => first + index)
      const replies = await Promise.all(pages.map((pageNo) => load({ pageNo, pageSize })))
      const answers = replies.map(read)
      rows.push(...answers.flatMap((answer) => answer.rows))
      const reply = replies.at(-1)!
      const { total } = answers.at(-1)!
      if (first + AT_ONCE >= end || rows.length >= total) return { rows, total, reply }
    }
  }

  /** The mask belongs to fresh starts and refreshes, whoever showed it; other loads run beside it. */
  function unmask({ kind }: LoadRequest): void {
    if (kind === 'reload' || kind === 'refresh') hideLoading()
  }

  function accept(request: LoadRequest, { reply, ...answer }: Answer<Row> & { reply: Reply }): void {
    unmask(request)
    if (hasLeft()) return
    paging.answer(request, answer)
    if (page) page.pageStatus = answer.total
    options.onSuccess?.({ ...answer, reply, pageNo: request.pageNo, refresh: request.kind === 'refresh' })
  }

  function fail(request: LoadRequest, error: RequestError): void {
    unmask(request)
    if (hasLeft()) return
    paging.fail(request)
    const rowsStay = request.kind === 'more' || (request.kind === 'refresh' && paging.rows.length > 0)
    if (page && !rowsStay) page.pageStatus = error.status
    showError(error.msg)
    options.onError?.(error, request.pageNo)
  }

  const list = Object.assign(paging, {
    page,
    reload({ mask = true }: MaskOption = {}) {
      if (mask) showLoading()
      reload()
    },
    refresh({ mask = false }: MaskOption = {}) {
      if (mask) showLoading()
      refresh()
    },
  })
  if (page)
    joinPage(page, {
      reload: () => list.started && list.reload(),
      // A visitor sees no prices.
      followLogin: () => list.started && askedBy !== $user.accountId() && list.refresh(),
    })
  return list
}
