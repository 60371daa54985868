import type { ListQuery } from '../records/common'
import type { List } from './calls'

const NEWEST = 60

/** The row that a call without a reply was to make, among the newest of a list. */
export async function findRow<Row>(
  load: (query: ListQuery) => Promise<List<Row>>,
  query: Record<string, unknown>,
  fits: (row: Row) => boolean,
): Promise<Row | undefined> {
  const { rows } = await load({ page: 1, limit: NEWEST, ...query })
  return rows.find(fits)
}
