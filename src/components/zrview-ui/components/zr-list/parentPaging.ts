import { createPaging, rowsOf, type LoadRequest, type Paging } from '@/composables/paging'
import type { List } from '@/project/api/calls'

export interface ParentPaging<Row> {
  paging: Paging<Row>
  add(rows: Row[], total: number): void
  failure(): void
  complete(): void
}

/**
 * For a list whose parent loads the rows: `onLoad` asks it for one page, and it replies by calling `add`, `failure` or
 * `complete`.
 */
export function createParentPaging<Row>(
  pageSize: number,
  onLoad: (request: { pageNo: number; pageSize: number }) => void,
): ParentPaging<Row> {
  let request: LoadRequest | undefined
  /** A refresh loads several pages, one after the other: those received so far. */
  let pages: List<Row>[] = []
  let pageNo = 0

  const loadPage = (): void => onLoad({ pageNo, pageSize: request!.pageSize })

  const paging = createPaging<Row>((newest) => {
    request = newest
    pages = []
    pageNo = newest.pageNo
    loadPage()
  }, pageSize)

  /** Returns the current request, if there is one, and forgets it. */
  function endRequest(): LoadRequest | undefined {
    const ended = request
    request = undefined
    return ended
  }

  return {
    paging,
    add(rows, total) {
      if (!request) return
      pages.push({ rows, total })
      const isLast =
        pageNo === request.pageNo + request.pages - 1 || !rows.length || rowsOf(pages).length >= total
      if (isLast) return void paging.answer(endRequest()!, pages)
      pageNo += 1
      loadPage()
    },
    failure() {
      const ended = endRequest()
      if (ended) paging.fail(ended)
    },
    complete() {
      const ended = endRequest()
      if (ended) paging.complete(ended)
    },
  }
}
