/**
 * The one reader for values that are not ours: replies and what is stored. The server may send null or [] for an
 * empty record, a record for a list, and numbers as texts. A shape names the fields to put right; all others,
 * ids and order numbers among them, stay as they came.
 */

/**
 * - `'number'`: "1" becomes 1; what spells no number stays as it came
 * - `'text'`: always a text, "" for null
 * - `[]`, `[row]`: always a list, without null rows
 * - `{ field: shape }`: always a record
 * - a function reads the value itself, as `optional`, `having` and `keyed` do
 */
export type Shape<T> = ((value: unknown) => T | undefined) | PlainShape<NonNullable<T>>

type PlainShape<T> = [T] extends [readonly (infer Row)[]]
  ? [] | [Shape<Row>]
  : [T] extends [string | number]
    ? | (number extends T ? 'number' : T extends number ? 'number' : never)
      | (string extends T ? 'text' : never)
    : Fields<T>

/** The shape of a record; it can be spread into another. */
export type Fields<T> = { [Field in keyof T]?: Shape<T[Field]> }

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

const isMissing = (value: unknown): boolean => value === null || value === undefined

/** The rows of a list or of a record, each with its key. What should be a record and is none counts as null. */
const rowsOf = (value: unknown, row: unknown): (readonly [string, unknown])[] =>
  Object.entries(typeof value === 'object' ? (value ?? {}) : {})
    .filter(([, item]) => (isRecord(row) ? isRecord(item) : !isMissing(item)))
    .map(([key, item]) => [key, apply(item, row)] as const)
    .filter(([, item]) => item !== undefined)

function apply(value: unknown, shape: unknown): unknown {
  if (shape === 'number')
    return typeof value === 'string' && /^-?\d+(\.\d+)?$/.test(value) ? Number(value) : value
  if (shape === 'text') return typeof value === 'string' || typeof value === 'number' ? String(value) : ''
  if (typeof shape === 'function') return shape(value)
  if (Array.isArray(shape)) return rowsOf(value, shape[0]).map(([, row]) => row)
  if (!isRecord(shape)) return value

  const record = isRecord(value) ? { ...value } : {}
  for (const field in shape) {
    const result = apply(record[field], shape[field])
    if (result === undefined) delete record[field]
    else record[field] = result
  }
  return record
}

/** A copy of the value with the fields that the shape names put right. */
export const read = <T>(value: unknown, shape: NoInfer<Shape<T>>): T => apply(value, shape) as T

/** For what may be absent: null, and an empty record in any form, become undefined. */
export const optional =
  <T>(shape: NoInfer<Shape<T>>) =>
  (value: unknown): T | undefined => {
    const isThere = isRecord(shape) ? isRecord(value) && Object.keys(value).length > 0 : !isMissing(value)
    return isThere ? (apply(value, shape) as T) : undefined
  }

/** For a record that is worth nothing without one field: it becomes undefined, and a list drops it. */
export const having =
  <T>(field: NoInfer<keyof T & string>, shape: NoInfer<Fields<T>> = {}) =>
  (value: unknown): T | undefined =>
    isRecord(value) && (value[field] ?? '') !== '' ? (apply(value, shape) as T) : undefined

/** For rows in a record that is keyed by id. */
export const keyed =
  <Row>(row: NoInfer<Shape<Row>>) =>
  (value: unknown): Record<string, Row> =>
    Object.fromEntries(rowsOf(value, row)) as Record<string, Row>
