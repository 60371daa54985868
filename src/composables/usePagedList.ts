import { onScopeDispose } from 'vue'
import { toRequestError, type RequestError } from '@/common/errors'
import { showError } from '@/common/feedback'
import { usePageContext } from '@/platform'
import type { List } from '@/project/api/calls'
import { $user } from '@/project/user'
import { createPaging, PAGE_SIZE, rowsOf, type LoadRequest, type Paging } from './paging'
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
  /**
   * Doesn't load all pages again when rows have come or gone on the server, and so may repeat a row or leave one out. For
   * the goods of a market, whose number changes all the time.
   */
  allowsGaps?: boolean
  /** Called after each successful load, when the rows and the page status are set. */
  onSuccess?: (result: LoadedPages<Reply>) => void
  /** Called after each failed load, when the page status is set and the error toast shows. */
  onError?: (error: RequestError) => void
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
  const paging = createPaging<Row>(
    (request) => void loadRows(request),
    options.pageSize ?? PAGE_SIZE,
    options.allowsGaps,
  )
  const { reload, refresh } = paging
  const context = usePageContext()
  /** Whether the user would still get the same rows, or others since a login. */
  let isSameViewer = $user.sameViewer()
  let isDisposed = false
  onScopeDispose(() => (isDisposed = true))
  const hasLeft = (): boolean => isDisposed || !context.isOpen

  async function loadRows(request: LoadRequest): Promise<void> {
    if (request.kind !== 'more') isSameViewer = $user.sameViewer()
    try {
      const replies = await loadPages(request)
      if (paging.isCurrent(request)) showRows(request, replies)
    } catch (thrown) {
      const error = toRequestError(thrown)
      if (paging.isCurrent(request)) showFailure(request, error)
    }
  }

  async function loadPages({ pageNo, pages, pageSize }: LoadRequest): Promise<Reply[]> {
    const end = pageNo + pages
    const replies: Reply[] = []
    for (let first = pageNo; ; first += PARALLEL_PAGES) {
      const count = Math.min(PARALLEL_PAGES, end - first)
      const calls = Array.from({ length: count }, (_, index) => load({ pageNo: first + index, pageSize }))
      replies.push(...(await Promise.all(calls)))
      const { total } = replies.at(-1)!
      if (first + PARALLEL_PAGES >= end || rowsOf(replies).length >= total) return replies
    }
  }

  /** Hides the mask of a reload or refresh, whoever showed it; the other loads have none. */
  function hideMask({ kind }: LoadRequest): void {
    if (kind === 'reload' || kind === 'refresh') context.hideLoading()
  }

  function showRows(request: LoadRequest, replies: Reply[]): void {
    hideMask(request)
    if (hasLeft() || !paging.answer(request, replies)) return
    const { total } = paging
    if (page) page.pageStatus = total
    const whole = { ...replies.at(-1)!, rows: rowsOf(replies), total }
    options.onSuccess?.({ ...whole, pageNo: request.pageNo, refresh: request.kind === 'refresh' })
  }

  function showFailure(request: LoadRequest, error: RequestError): void {
    hideMask(request)
    if (hasLeft()) return
    paging.fail(request)
    const keepsRows = request.kind === 'more' || (request.kind === 'refresh' && paging.rows.length > 0)
    if (page && !keepsRows) page.pageStatus = error.status
    showError(error.msg)
    options.onError?.(error)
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
      followLogin: () => list.started && !isSameViewer() && list.refresh(),
    })
  return list
}
