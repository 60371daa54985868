/** The envelope of every reply: `status` 1 is success, 3 an expired login, anything else a refusal. */
export interface Reply {
  status: number
  msg: string
  data?: unknown
  error_code?: number
  error_data?: unknown
  count?: number
  total?: number
  list?: unknown[]
  /** Goods lists name the site that they answer for. */
  site_info?: { site_code: string }
}

export class Refusal extends Error {
  constructor(readonly reply: Reply) {
    super(reply.msg)
  }
}

/** Ends the answer at once: the app shows `msg`, and some pages test the code. */
export function refuse(msg: string, error_code = 0, error_data?: unknown): never {
  throw new Refusal({ status: 0, msg, error_code, error_data })
}

export const ok = (data?: unknown, msg = '操作成功'): Reply => ({ status: 1, msg, data })

interface Paged {
  number(name: string): number
}

/** The rows of the page that the call asks for by `page` and `limit`. */
export function pageOf<T>(rows: T[], call: Paged): T[] {
  const limit = call.number('limit') || 60
  const from = (Math.max(1, call.number('page')) - 1) * limit
  return rows.slice(from, from + limit)
}

// The shapes in which lists come.
/** Rows in `data`, their number in `count` beside it. `record` is run for the page's rows only. */
export const counted = <Row>(
  rows: Row[],
  call: Paged,
  record: (row: Row) => unknown = (row) => row,
): Reply => ({
  ...ok(pageOf(rows, call).map((row) => record(row))),
  count: rows.length,
})
/** Rows in `data.data`, their number in `data.total`. */
export const paged = (rows: unknown[], call: Paged): Reply =>
  ok({ data: pageOf(rows, call), total: rows.length })
/** Rows in `data.data`, their number in `total` beside `data`. */
export const totalled = (rows: unknown[], call: Paged): Reply => ({
  ...ok({ data: pageOf(rows, call) }),
  total: rows.length,
})
/** Rows in `data.details`, their number as a text in `data.count`. */
export const detailed = (rows: unknown[], call: Paged): Reply =>
  ok({ details: pageOf(rows, call), count: String(rows.length) })
