/** The text that a table of codes has for one of them. */
export const titleOf = (list: { title: string; value: string }[], code: number) =>
  list.find(({ value }) => value === String(code))?.title ?? ''

interface Search<Row> {
  equal: (keyof Row & string)[]
  containing?: (keyof Row & string)[]
}

/** The rows that pass the range of days and each field that was sent, the latest first. An empty text asks for nothing. */
export function searchRows<Row extends { create_time: string }>(
  rows: Row[],
  { text }: { text: (name: string) => string },
  { equal, containing = [] }: Search<Row>,
) {
  const [first, last] = text('create_time').split(' - ')
  return rows
    .filter(
      (row) =>
        (!last || (row.create_time >= first && row.create_time <= last)) &&
        equal.every((name) => !text(name) || String(row[name]) === text(name)) &&
        containing.every((name) => String(row[name]).includes(text(name))),
    )
    .sort((one, other) => other.create_time.localeCompare(one.create_time))
}
