import { markRaw, reactive, toRaw } from 'vue'
import type { List } from '@/project/api/calls'

/** Why rows are loaded: from the start, pulled down to refresh, the next page, or again after a change. */
export type LoadKind = 'reload' | 'pull' | 'more' | 'refresh'

export interface LoadRequest {
  readonly kind: LoadKind
  /** The first page is 1. */
  readonly pageNo: number
  readonly pageSize: number
  /** How many pages to load from `pageNo` on. More than one only for a refresh. */
  readonly pages: number
}

export interface Paging<Row> {
  readonly rows: Row[]
  readonly total: number
  /** The kind of load that is under way. */
  readonly loading: LoadKind | ''
  /** The last load failed. */
  readonly failed: boolean
  /** There are no more pages to load. */
  readonly ended: boolean
  /** Rows have been requested at least once. */
  readonly started: boolean
  /** Rows are being added on top: the rows in view must not move. */
  readonly shifting: boolean

  /** Sets the number of rows per page, from the next reload on. */
  setPageSize(size: number): void
  /** Drops the rows and loads page 1. */
  reload(): void
  /** Loads page 1; the rows stay until the reply. */
  pull(): void
  /** Loads the next page, unless there is none or another load is under way. */
  more(): void
  /** Loads all pages shown again; the rows stay until the reply. */
  refresh(): void
  /** Repeats the failed load. */
  retry(): void

  /** Whether this is the newest request. Replies to older ones are dropped. */
  isCurrent(request: LoadRequest): boolean
  /** Takes the reply to each page of the request. Returns false if they aren't shown, because all pages load again. */
  answer(request: LoadRequest, replies: readonly List<Row>[]): boolean
  fail(request: LoadRequest): void
  /** Ends a load without new rows. No further page is loaded. */
  complete(request: LoadRequest): void

  /** Adds rows on top; the rows in view don't move. */
  install(rows: Row[]): void
  /** Replaces all rows without a request. */
  reset(rows: Row[]): void
  /** Removes rows that were deleted on the server. The refresh after the deletion may fail, so it can't be left to that. */
  drop(isDeleted: (row: Row) => boolean): void
}

type Writable<Type> = { -readonly [Key in keyof Type]: Type[Key] }

export const PAGE_SIZE = 60

/** The rows of several pages. */
export const rowsOf = <Row>(replies: readonly List<Row>[]): Row[] => replies.flatMap(({ rows }) => rows)

/**
 * The rows of a list that is loaded page by page, without the requests: `ask` sends them and then calls `answer`, `fail`
 * or `complete`. `allowsGaps`: see `PagedListOptions`.
 */
export function createPaging<Row>(
  ask: (request: LoadRequest) => void,
  pageSize = PAGE_SIZE,
  allowsGaps = false,
): Paging<Row> {
  let current: LoadRequest | undefined
  let failedKind: LoadKind = 'reload'
  /** The last page shown, and the page size since page 1 was loaded. */
  let pageNo = 0
  let size = pageSize
  /** The server's total in the last reply. `state.total` follows the rows that are added or removed here. */
  let countedTotal = 0
  /** Some lists have another total on each page, which then says nothing about the rows. */
  let countsAlike = true

  const state: Writable<Paging<Row>> = reactive<Writable<Paging<Row>>>({
    rows: [],
    total: 0,
    loading: '',
    failed: false,
    ended: false,
    started: false,
    shifting: false,

    setPageSize: (rows) => void (pageSize = rows),
    reload() {
      state.rows = []
      state.total = 0
      pageNo = 0
      start('reload', 1)
    },
    pull: () => start('pull', 1),
    more() {
      if (state.started && !state.loading && !state.ended) start('more', pageNo + 1)
    },
    refresh: () => start('refresh', 1, Math.max(pageNo, 1)),
    retry() {
      if (state.loading) return
      if (failedKind === 'more') state.more()
      else state[failedKind]()
    },

    isCurrent: (request) => request === current,
    answer(request, replies) {
      if (request !== current) return false
      const total = Math.max(...replies.map((reply) => reply.total))
      if (request.kind !== 'more') countsAlike = replies.every((reply) => reply.total === total)
      else if (!allowsGaps && countsAlike && total !== countedTotal) {
        // Rows have come or gone on the server and moved the others: this page would repeat some, or leave some out.
        start('refresh', 1, request.pageNo)
        return false
      }
      const rows = rowsOf(replies)
      state.rows = request.kind === 'more' ? [...toRaw(state.rows), ...rows] : rows
      state.total = countedTotal = total
      pageNo = request.pageNo + request.pages - 1
      finish(false, replies.at(-1)!.rows.length === 0 || state.rows.length >= total)
      return true
    },
    fail(request) {
      if (request !== current) return
      failedKind = request.kind
      finish(true, state.ended)
    },
    complete(request) {
      if (request === current) finish(false, true)
    },

    install(rows) {
      state.shifting = true
      replace([...rows, ...toRaw(state.rows)])
    },
    reset(rows) {
      state.shifting = false
      replace(rows)
    },
    drop: (isDeleted) => state.reset(toRaw(state.rows).filter((row) => !isDeleted(row))),
  }) as Writable<Paging<Row>>

  function start(kind: LoadKind, first: number, pages = 1): void {
    if (first === 1 && kind !== 'refresh') size = pageSize
    const request = markRaw({ kind, pageNo: first, pageSize: size, pages })
    current = request
    state.loading = kind
    state.started = true
    state.shifting = false
    ask(request)
  }

  function finish(failed: boolean, ended: boolean): void {
    current = undefined
    state.loading = ''
    state.failed = failed
    state.ended = ended
  }

  function replace(rows: Row[]): void {
    state.total = Math.max(state.total + rows.length - state.rows.length, rows.length)
    state.rows = rows
  }

  return state
}
