/** The fields of every reply. `status` 1 is success, 3 an expired login, anything else a refusal. */
export interface Reply {
  status: number
  msg: string
  data?: unknown
  error_code?: number
  error_data?: unknown
  count?: number
  total?: number
  list?: unknown[]
  /** In goods lists: the site of the goods. */
  site_info?: { site_code: string }
}

/** Thrown while a request is handled: its reply is sent in place of the result. */
export class Refusal extends Error {
  constructor(readonly reply: Reply) {
    super(reply.msg)
  }
}

/** Throws a `Refusal`. The app shows `msg`; some pages test `error_code`. */
export function refuse(msg: string, error_code = 0, error_data?: unknown): never {
  throw new Refusal({ status: 0, msg, error_code, error_data })
}

export const ok = (data?: unknown, msg = '操作成功'): Reply => ({ status: 1, msg, data })

interface Paged {
  number(name: string): number
}

/** The rows of the requested page: parameters `page` (from 1) and `limit`. */
export function pageOf<T>(rows: T[], call: Paged): T[] {
  const limit = call.number('limit') || 60
  const from = (Math.max(1, call.number('page')) - 1) * limit
  return rows.slice(from, from + limit)
}

// The platform has four forms of paged lists. Its clients expect the form of each path.

/** Rows in `data`, their total number in `count`. `record` is called for the rows of the requested page only. */
export const counted = <Row>(
  rows: Row[],
  call: Paged,
  record: (row: Row) => unknown = (row) => row,
): Reply => ({
  ...ok(pageOf(rows, call).map((row) => record(row))),
  count: rows.length,
})

/** Rows in `data.data`, their total number in `data.total`. */
export const paged = (rows: unknown[], call: Paged): Reply =>
  ok({ data: pageOf(rows, call), total: rows.length })

/** Rows in `data.data`, their total number in `total`. */
export const totalled = (rows: unknown[], call: Paged): Reply => ({
  ...ok({ data: pageOf(rows, call) }),
  total: rows.length,
})

/** Rows in `data.details`, their total number as a text in `data.count`. */
export const detailed = (rows: unknown[], call: Paged): Reply =>
  ok({ details: pageOf(rows, call), count: String(rows.length) })
