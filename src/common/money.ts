import Big from 'big.js'
import { MISSING } from './shown'

/** An amount from the server or from an input: it may be a text, or missing. */
export type Amount = number | string | null | undefined

/** Accepts spaces and "1,000". Undefined for anything that is not a number. */
function parse(value: Amount): Big | undefined {
  try {
    return new Big(typeof value === 'string' ? value.replace(/[\s,，]/g, '') : (value ?? NaN))
  } catch {
    return undefined
  }
}

/** 0 for anything that is not a number. */
const read = (value: Amount): Big => parse(value) ?? new Big(0)

/** True for a finite number and for a text with one; false for "", null, "abc", NaN and Infinity. */
export const isNumber = (value: Amount): boolean => Number.isFinite(parse(value)?.toNumber())

/** A number above 0. The server sends 0 for a price that is not set. */
export const isPrice = (price: Amount): boolean => compare(price, 0) > 0

/** With two decimals, rounded half up: 1.005 becomes "1.01". For showing and for sending. */
export const toMoney = (value: Amount): string => read(value).round(2, Big.roundHalfUp).toFixed(2)

/** For showing an amount from the server: "--" if it is missing, never "0.00". */
export const moneyText = (value: Amount): string => (isNumber(value) ? toMoney(value) : MISSING)

/** The amount as a number; 0 for anything that is not one. */
export const toAmount = (value: Amount): number => read(value).toNumber()

export const add = (...values: Amount[]): number =>
  values.reduce<Big>((sum, value) => sum.plus(read(value)), new Big(0)).toNumber()

/** The sum, or undefined if one of the amounts is missing: a missing amount must not count as 0. */
export const addKnown = (...values: Amount[]): number | undefined =>
  values.every(isNumber) ? add(...values) : undefined

export const subtract = (value: Amount, ...others: Amount[]): number =>
  others.reduce<Big>((rest, other) => rest.minus(read(other)), read(value)).toNumber()

export const times = (...values: Amount[]): number =>
  values.reduce<Big>((product, value) => product.times(read(value)), new Big(1)).toNumber()

/** Drops all further decimals: 19.999 becomes 19.99. */
export const cut = (value: Amount, decimals = 2): number =>
  read(value).round(decimals, Big.roundDown).toNumber() || 0

/** Rounded half up, as a number. So its text has no trailing zeros: "3.5", "4". */
export const round = (value: Amount): number => Number(toMoney(value)) || 0

/** Rounded half up to whole fen. */
export const yuanToFen = (yuan: Amount): number => Number(read(yuan).times(100).toFixed(0, Big.roundHalfUp))

/** Drops fractions of a fen. */
export const yuanToFenCut = (yuan: Amount): number => cut(yuanToFenExact(yuan), 0)

/** Keeps fractions of a fen. */
export const yuanToFenExact = (yuan: Amount): number => times(yuan, 100)

/** Undefined if the amount is missing: it must not count as 0. */
export const fenToYuan = (fen: Amount): number | undefined => parse(fen)?.div(100).toNumber()

/** Negative if `a` is smaller, 0 if both are equal, positive if `a` is larger. */
export const compare = (a: Amount, b: Amount): number => read(a).cmp(read(b))
