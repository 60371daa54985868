import Big from 'big.js'
import { MISSING } from './shown'

/** What a server field or an input may hold as an amount. */
export type Amount = number | string | null | undefined

/** Blanks and "1,000" are understood. */
function parse(value: Amount): Big | undefined {
  try {
    return new Big(typeof value === 'string' ? value.replace(/[\s,，]/g, '') : (value ?? NaN))
  } catch {
    return undefined
  }
}

/** What is no number counts as 0. */
const read = (value: Amount): Big => parse(value) ?? new Big(0)

/** A finite number, or a text that spells one: not "", null, "abc", NaN or Infinity. */
export const isNumber = (value: Amount): boolean => Number.isFinite(parse(value)?.toNumber())

/** A price that is set: a number above 0. */
export const isPrice = (price: Amount): boolean => compare(price, 0) > 0

/** With two decimals, rounded half up: 1.005 gives "1.01". For showing and for sending. */
export const toMoney = (value: Amount, decimals = 2): string =>
  read(value).round(decimals, Big.roundHalfUp).toFixed(decimals)

/** For showing what the server should have told: "--" for what is no number, never "0.00". */
export const moneyText = (value: Amount): string => (isNumber(value) ? toMoney(value) : MISSING)

/** The amount as a plain number, 0 for what is none. */
export const toAmount = (value: Amount): number => read(value).toNumber()

export const add = (...values: Amount[]): number =>
  values.reduce<Big>((sum, value) => sum.plus(read(value)), new Big(0)).toNumber()

/** A sum that is known only when all its parts are: what the server has left out must not pass for 0. */
export const addKnown = (...values: Amount[]): number | undefined =>
  values.every(isNumber) ? add(...values) : undefined

export const subtract = (value: Amount, ...others: Amount[]): number =>
  others.reduce<Big>((rest, other) => rest.minus(read(other)), read(value)).toNumber()

export const times = (...values: Amount[]): number =>
  values.reduce<Big>((product, value) => product.times(read(value)), new Big(1)).toNumber()

/** To 20 decimals; `round` or `cut` the result. Divided by 0 it is 0. */
export const divide = (value: Amount, by: Amount): number =>
  read(by).eq(0) ? 0 : read(value).div(read(by)).toNumber()

/** Cut to the fen, or to `decimals`, towards 0: 19.999 gives 19.99. */
export const cut = (value: Amount, decimals = 2): number =>
  read(value).round(decimals, Big.roundDown).toNumber() || 0

/** Rounded to `decimals`, half up. Printed, it has no trailing zeros: 3.5, 4. */
export const round = (value: Amount, decimals = 2): number => Number(toMoney(value, decimals)) || 0

/** Whole fen, rounded half up. */
export const yuanToFen = (yuan: Amount): number => Number(read(yuan).times(100).toFixed(0, Big.roundHalfUp))

/** Whole fen, a fraction of a fen dropped. */
export const yuanToFenCut = (yuan: Amount): number => cut(yuanToFenExact(yuan), 0)

/** Yuan × 100, a fraction of a fen kept. */
export const yuanToFenExact = (yuan: Amount): number => times(yuan, 100)

/** What is no number stays unknown: it must not pass for 0. */
export const fenToYuan = (fen: Amount): number | undefined => parse(fen)?.div(100).toNumber()

/** Below 0 when `a` is the smaller one, 0 when they are equal: 0.1 + 0.2 equals 0.3 here. */
export const compare = (a: Amount, b: Amount): number => read(a).cmp(read(b))
