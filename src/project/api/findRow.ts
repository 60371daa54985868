import type { ListQuery, Rows } from '@/project/records/common'

const NEWEST = 60

/** The row that a call without a reply was to make, among the newest of a list. */
export async function findRow<Row>(
  load: (query: ListQuery) => Promise<{ data: Rows<Row> }>,
  query: Record<string, unknown>,
  fits: (row: Row) => boolean,
): Promise<Row | undefined> {
  const { data } = await load({ page: 1, limit: NEWEST, ...query })
  return data.data.find(fits)
}
