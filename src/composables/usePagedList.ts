import { onScopeDispose } from 'vue'
import { toRequestError, type RequestError } from '@/common/errors'
import { showError } from '@/common/feedback'
import { usePageContext } from '@/platform'
import type { List } from '@/project/api/calls'
import type { Id } from '@/project/records/common'
import { $user } from '@/project/user'
import { createPaging, PAGE_SIZE, type LoadRequest, type Paging } from './paging'
import type { MaskOption } from './useLoad'
import { joinPage, type Page } from './usePage'

/** What the list needs of `usePage`. */
export type PageState = Pick<Page, 'pageStatus' | 'pageCode' | 'clickPageStatusBtnHandler'>

/** The last reply, with the rows and the total of the whole load. */
export type LoadedPages<Reply> = Reply & {
  /** The number of the first page loaded: 1 also after a refresh, which loads all pages shown. */
  pageNo: number
  refresh: boolean
}

export interface PagedListOptions<Reply> {
  /** Rows per page. By default 60. */
  pageSize?: number
  /** Called after each successful load, when the rows and the page status are set. */
  onSuccess?: (result: LoadedPages<Reply>) => void
  /** Called after each failed load, when the page status is set and the error toast shows. */
  onError?: (error: RequestError, pageNo: number) => void
}

export interface PagedList<Row = unknown> extends Paging<Row> {
  /** The page whose status the list sets and shows; null leaves the page alone. */
  readonly page: PageState | null
  /** Drops the rows and loads page 1, behind the loading mask unless `mask` is false. */
  reload(options?: MaskOption): void
  /** Loads the pages shown once more. Rows and scroll position stay, also when it fails. `mask`: shows the loading mask. */
  refresh(options?: MaskOption): void
}

/** How many pages a refresh requests at the same time. */
const PARALLEL_PAGES = 5

/**
 * The rows of a list page. `load` requests one page of them; mask, page status and error toast are taken care of.
 * `<zr-list :source="list">` draws it, with `<zr-rows :source="list">` inside.
 */
export function usePagedList<Reply extends List<unknown>>(
  page: PageState | null,
  load: (request: { pageNo: number; pageSize: number }) => Promise<Reply>,
  options: PagedListOptions<Reply> = {},
): PagedList<Reply['rows'][number]> {
  type Row = Reply['rows'][number]
  const paging = createPaging<Row>((request) => void loadRows(request), options.pageSize ?? PAGE_SIZE)
  const { reload, refresh } = paging
  const context = usePageContext()
  /** The account that the rows were loaded for, '' for a visitor. */
  let loadedFor: Id = ''
  let isDisposed = false
  onScopeDispose(() => (isDisposed = true))
  const hasLeft = (): boolean => isDisposed || !context.isOpen

  async function loadRows(request: LoadRequest): Promise<void> {
    if (request.kind !== 'more') loadedFor = $user.accountId()
    try {
      const reply = await loadPages(request)
      if (paging.isCurrent(request)) showRows(request, reply)
    } catch (thrown) {
      const error = toRequestError(thrown)
      if (paging.isCurrent(request)) showFailure(request, error)
    }
  }

  async function loadPages({ pageNo, pages, pageSize }: LoadRequest): Promise<Reply> {
    const end = pageNo + pages
    const rows: Row[] = []
    for (let first = pageNo; ; first += PARALLEL_PAGES) {
      const count = Math.min(PARALLEL_PAGES, end - first)
      const replies = await Promise.all(
        Array.from({ length: count }, (_, index) => load({ pageNo: first + index, pageSize })),
      )
      rows.push(...replies.flatMap((reply) => reply.rows))
      const last = replies.at(-1)!
      if (first + PARALLEL_PAGES >= end || rows.length >= last.total) return { ...last, rows }
    }
  }

  /** Hides the mask of a reload or refresh, whoever showed it; the other loads have none. */
  function hideMask({ kind }: LoadRequest): void {
    if (kind === 'reload' || kind === 'refresh') context.hideLoading()
  }

  function showRows(request: LoadRequest, reply: Reply): void {
    hideMask(request)
    if (hasLeft()) return
    paging.answer(request, reply)
    if (page) page.pageStatus = reply.total
    options.onSuccess?.({ ...reply, pageNo: request.pageNo, refresh: request.kind === 'refresh' })
  }

  function showFailure(request: LoadRequest, error: RequestError): void {
    hideMask(request)
    if (hasLeft()) return
    paging.fail(request)
    const keepsRows = request.kind === 'more' || (request.kind === 'refresh' && paging.rows.length > 0)
    if (page && !keepsRows) page.pageStatus = error.status
    showError(error.msg)
    options.onError?.(error, request.pageNo)
  }

  const list = Object.assign(paging, {
    page,
    reload({ mask = true }: MaskOption = {}) {
      if (mask) context.showLoading()
      reload()
    },
    refresh({ mask = false }: MaskOption = {}) {
      if (mask) context.showLoading()
      refresh()
    },
  })
  if (page)
    joinPage(page, {
      reload: () => list.started && list.reload(),
      // Without a login the server sends no prices.
      followLogin: () => list.started && loadedFor !== $user.accountId() && list.refresh(),
    })
  return list
}
