/** Filters for the rows of a list. A parameter that is empty or missing filters nothing. */
import { secondsOf } from './data/clock'

interface Query {
  text(name: string): string
}

export const allows = (query: Query, name: string, value: unknown) =>
  ['', String(value)].includes(query.text(name))

/** `range` is "first - last". `read` turns each of the two texts into Unix seconds. */
export function isWithin(range: string, seconds: number, read: (end: string) => number = secondsOf) {
  const [first, last = Infinity] = range.split(' - ').map((end) => read(end))
  return seconds >= first && seconds <= last
}

/** A test for rows: the fields in `equal` equal the parameter of the same name, those in `containing` contain it. */
export const matching =
  <Field extends string>(query: Query, equal: Field[], containing: Field[] = []) =>
  (row: Partial<Record<Field, unknown>>) =>
    equal.every((name) => allows(query, name, row[name])) &&
    containing.every((name) => String(row[name]).includes(query.text(name)))

interface Search<Row> {
  equal: (keyof Row & string)[]
  containing?: (keyof Row & string)[]
}

/** The matching rows that were created within the parameter `create_time`, newest first. */
export const searchRows = <Row extends { create_time: string }>(
  rows: Row[],
  query: Query,
  { equal, containing }: Search<Row>,
) =>
  rows
    .filter(({ create_time }) => isWithin(query.text('create_time'), secondsOf(create_time)))
    .filter(matching(query, equal, containing))
    .sort((one, other) => other.create_time.localeCompare(one.create_time))
