/** False for null, undefined, NaN and "". 0 is a value. */
export const hasText = (value: unknown): boolean =>
  value !== undefined && value !== null && value !== '' && !Number.isNaN(value)

/** Shown in place of a missing value. */
export const MISSING = '--'

/** The text that is copied when the user taps a value; "" if it is missing. */
export const copyable = (value: unknown): string => (hasText(value) && value !== MISSING ? String(value) : '')

type Value = string | number | null | undefined

const toText = (value: Value): string => (hasText(value) ? String(value) : MISSING)

/** A server value for the screen, "--" if it is missing: shown(goods.goods_sn) or shown`货号: ${goods.goods_sn}`. */
export const shown = (value: Value | TemplateStringsArray, ...values: Value[]): string =>
  typeof value === 'object' && value !== null
    ? String.raw({ raw: value }, ...values.map(toText))
    : toText(value)
