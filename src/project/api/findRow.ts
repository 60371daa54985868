import type { ListQuery } from '../records/common'
import type { List } from './calls'

const NEWEST_ROWS = 60

/** Looks among the newest rows of a list, such as for the record that a call without a reply may have made. */
export async function findRow<Row>(
  load: (query: ListQuery) => Promise<List<Row>>,
  query: Record<string, unknown>,
  isWanted: (row: Row) => boolean,
): Promise<Row | undefined> {
  const { rows } = await load({ page: 1, limit: NEWEST_ROWS, ...query })
  return rows.find(isWanted)
}
