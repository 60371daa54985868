/** 0 is a value; an empty text is none. */
export const hasText = (value: unknown): boolean =>
  value !== undefined && value !== null && value !== '' && !Number.isNaN(value)

/** What stands on the screen for a value that is missing. */
export const MISSING = '--'

/** What a tap on the value copies: nothing when it is missing. */
export const copyable = (value: unknown): string => (hasText(value) && value !== MISSING ? String(value) : '')

type Value = string | number | null | undefined

const toText = (value: Value): string => (hasText(value) ? String(value) : MISSING)

/** A value from the server as it is read, alone or in a text: shown(goods.goods_sn), shown`货号: ${goods.goods_sn}`. */
export const shown = (value: Value | TemplateStringsArray, ...values: Value[]): string =>
  typeof value === 'object' && value !== null
    ? String.raw({ raw: value }, ...values.map(toText))
    : toText(value)
