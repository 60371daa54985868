/**
 * Reads values that may not have their declared type: server replies and stored values. The server may send null or []
 * for an empty record, a record for a list, and numbers as texts.
 *
 * The shape of a record names how to read each of its fields. The compiler asks for all fields that are declared as
 * text, number, flag (boolean), list or record, optional ones too. Fields that may be a number or a text (`Id`, `Money`)
 * and those of any type (`Loose`) stay as they came and are not named. A field with a few allowed texts is read by a
 * function, or stays `'asIs'`.
 *
 * - `'text'`: always a text, "" for null
 * - `'number'`: "1" becomes 1. Null and texts such as "1,234.50" stay as they came, since unknown is not 0.
 * - `'flag'`: true or false; 0, "0" and null are false
 * - `[row]`: always a list, without null rows; `[]` if the rows stay as they came
 * - `{ field: shape }`: always a record
 * - `'asIs'`: stays as it came
 * - a function reads the value itself, like `optional`, `having` and `keyed`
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

/** The name of a kind (`'number'`, `'flag'`), allowed only if the type `T` includes such values. */
type Named<T, Kind, Name> = [Extract<T, Kind>] extends [never] ? never : Name

type StaysAsIs<T> = [string | number] extends [T] ? true : false

/** The shape of a record. Spread it into the shape of a record that extends it. */
export type Fields<T> = {
  [Field in keyof T as StaysAsIs<T[Field]> extends true ? never : Field]-?: Shape<T[Field]>
} & { [Field in keyof T as StaysAsIs<T[Field]> extends true ? Field : never]?: Shape<T[Field]> }

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

const isMissing = (value: unknown): boolean => value === null || value === undefined
const isText = (value: unknown): boolean => typeof value === 'string' || typeof value === 'number'

/** Whether `value` is a record whose field is neither missing nor empty. */
export const isSet = (value: unknown, field: string): boolean =>
  isRecord(value) && (value[field] ?? '') !== ''

function isRow(item: unknown, shape: unknown): boolean {
  if (shape === 'text') return isText(item)
  return isRecord(shape) ? isRecord(item) : !isMissing(item)
}

/** The rows of a list or record, each with its key. Leaves out rows that are missing or of another kind than their shape. */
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

/** Returns a copy in which every field that the shape names has its declared type. */
export const read = <T>(value: unknown, shape: NoInfer<Shape<T>>): T => apply(value, shape) as T

/** For a value that may be missing: null, {} and [] become undefined. */
export const optional =
  <T>(shape: NoInfer<Shape<T>>) =>
  (value: unknown): T | undefined => {
    const isThere = isRecord(shape) ? isRecord(value) && Object.keys(value).length > 0 : !isMissing(value)
    return isThere ? (apply(value, shape) as T) : undefined
  }

/** For a record that is useless without `field`: then it becomes undefined, and is left out of a list. */
export const having =
  <T>(field: NoInfer<keyof T & string>, shape: NoInfer<Fields<T>>) =>
  (value: unknown): T | undefined =>
    isSet(value, field) ? (apply(value, shape) as T) : undefined

/** For a record of rows by their ids. */
export const keyed =
  <Row>(row: NoInfer<Shape<Row>>) =>
  (value: unknown): Record<string, Row> =>
    Object.fromEntries(rowsOf(value, row)) as Record<string, Row>
