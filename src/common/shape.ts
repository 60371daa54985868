/**
 * The one reader for values that are not ours: replies and what is stored. The server may send null or [] for an
 * empty record, a record for a list, and numbers as texts.
 *
 * A shape names every field that its type declares as a text, a number, a flag, a list or a record, optional ones too;
 * the compiler asks for it. What may be a number or a text by its type (`Id`, `Money`), or anything (`Loose`), stays as
 * it came and needs no name. For one of a few words there is no kind: a function reads it, or it stays `'asIs'`.
 */

/**
 * - `'text'`: always a text, "" for null
 * - `'number'`: "1" becomes 1; null and what spells no number, "1,234.50" too, stay as they came: unknown is not 0
 * - `'flag'`: true or false; 0, "0" and null are false
 * - `[row]`: always a list, without null rows; `[]` for rows that stay as they came
 * - `{ field: shape }`: always a record
 * - `'asIs'`: stays as it came, whatever its type says
 * - a function reads the value itself, as `optional`, `having` and `keyed` do
 */
export type Shape<T> = 'asIs' | ((value: unknown) => T | undefined) | PlainShape<NonNullable<T>>

type PlainShape<T> = [T] extends [readonly (infer Row)[]]
  ? [Shape<Row>] | (StaysAsIs<Row> extends true ? [] : never)
  : [T] extends [string | number | boolean]
    ? Named<T, number, 'number'> | (string extends T ? 'text' : never) | Named<T, boolean, 'flag'>
    : string extends keyof T
      ? StaysAsIs<T[keyof T]> extends true
        ? Record<string, never>
        : never
      : Fields<T>

/** A type that has values of the kind can be read as such. */
type Named<T, Kind, Name> = [Extract<T, Kind>] extends [never] ? never : Name

type StaysAsIs<T> = [string | number] extends [T] ? true : false

/** The shape of a record; it can be spread into another. */
export type Fields<T> = {
  [Field in keyof T as StaysAsIs<T[Field]> extends true ? never : Field]-?: Shape<T[Field]>
} & { [Field in keyof T as StaysAsIs<T[Field]> extends true ? Field : never]?: Shape<T[Field]> }

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

const isMissing = (value: unknown): boolean => value === null || value === undefined
const isText = (value: unknown): boolean => typeof value === 'string' || typeof value === 'number'

/** Whether a record has a value in the field. */
export const isSet = (value: unknown, field: string): boolean =>
  isRecord(value) && (value[field] ?? '') !== ''

function isRow(item: unknown, shape: unknown): boolean {
  if (shape === 'text') return isText(item)
  return isRecord(shape) ? isRecord(item) : !isMissing(item)
}

/** The rows of a list or of a record, each with its key. What should be a record and is none counts as null. */
const rowsOf = (value: unknown, row: unknown): (readonly [string, unknown])[] =>
  Object.entries(typeof value === 'object' ? (value ?? {}) : {})
    .filter(([, item]) => isRow(item, row))
    .map(([key, item]) => [key, apply(item, row)] as const)
    .filter(([, item]) => item !== undefined)

function toNumber(value: unknown): unknown {
  if (typeof value === 'string' && /^-?\d+(\.\d+)?$/.test(value)) return Number(value)
  return typeof value === 'object' && value !== null ? undefined : value
}

function apply(value: unknown, shape: unknown): unknown {
  if (shape === 'text') return isText(value) ? String(value) : ''
  if (shape === 'number') return toNumber(value)
  if (shape === 'flag') return Boolean(value) && value !== '0' && value !== 'false'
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
  <T>(field: NoInfer<keyof T & string>, shape: NoInfer<Fields<T>>) =>
  (value: unknown): T | undefined =>
    isSet(value, field) ? (apply(value, shape) as T) : undefined

/** For rows in a record that is keyed by id. */
export const keyed =
  <Row>(row: NoInfer<Shape<Row>>) =>
  (value: unknown): Record<string, Row> =>
    Object.fromEntries(rowsOf(value, row)) as Record<string, Row>
