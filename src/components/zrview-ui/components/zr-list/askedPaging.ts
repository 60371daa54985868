import { createPaging, type LoadRequest, type Paging } from '@/composables/paging'

export interface AskedPaging<Row> {
  paging: Paging<Row>
  add(rows: Row[], total: number): void
  failure(): void
  complete(): void
}

/** A paging list whose owner fetches one page for each `ask` and answers with `add`, `failure` or `complete`. */
export function createAskedPaging<Row>(
  pageSize: number,
  ask: (request: { pageNo: number; pageSize: number }) => void,
): AskedPaging<Row> {
  let request: LoadRequest | undefined
  /** Of the pages of a refresh, those that have come. */
  let rows: Row[] = []
  let pageNo = 0

  const next = (): void => ask({ pageNo, pageSize: request!.pageSize })

  const paging = createPaging<Row>((newest) => {
    request = newest
    rows = []
    pageNo = newest.pageNo
    next()
  }, pageSize)

  function take(): LoadRequest | undefined {
    const answered = request
    request = undefined
    return answered
  }

  return {
    paging,
    add(page, total) {
      if (!request) return
      rows.push(...page)
      const all = pageNo === request.pageNo + request.pages - 1 || !page.length || rows.length >= total
      if (all) return paging.answer(take()!, { rows, total })
      pageNo += 1
      next()
    },
    failure() {
      const answered = take()
      if (answered) paging.fail(answered)
    },
    complete() {
      const answered = take()
      if (answered) paging.complete(answered)
    },
  }
}
