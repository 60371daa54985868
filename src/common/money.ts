import Big from 'big.js'

/** What a server field or an input may hold as an amount. */
export type Amount = number | string | null | undefined

/** The one reader: blanks and "1,000" are understood; what is no number counts as 0. */
function read(value: Amount): Big {
  try {
    return new Big(typeof value === 'string' ? value.replace(/[\s,，]/g, '') : (value ?? 0))
  } catch {
    return new Big(0)
  }
}

/** With two decimals, rounded half up: 1.005 gives "1.01". For showing and for sending. */
export const toMoney = (value: Amount, decimals = 2): string => read(value).toFixed(decimals, Big.roundHalfUp)

/** The amount as a plain number, 0 for what is none. */
export const toAmount = (value: Amount): number => read(value).toNumber()

export const add = (...values: Amount[]): number =>
  values.reduce<Big>((sum, value) => sum.plus(read(value)), new Big(0)).toNumber()

export const subtract = (value: Amount, ...others: Amount[]): number =>
  others.reduce<Big>((rest, other) => rest.minus(read(other)), read(value)).toNumber()

export const times = (...values: Amount[]): number =>
  values.reduce<Big>((product, value) => product.times(read(value)), new Big(1)).toNumber()

/** Rounded to `decimals`, half up. */
export const round = (value: Amount, decimals = 2): number => Number(toMoney(value, decimals))

/** Whole fen, rounded half up. */
export const yuanToFen = (yuan: Amount): number => Number(read(yuan).times(100).toFixed(0, Big.roundHalfUp))

export const fenToYuan = (fen: Amount): number => read(fen).div(100).toNumber()

/** Below 0 when `a` is the smaller one, 0 when they are equal: 0.1 + 0.2 equals 0.3 here. */
export const compare = (a: Amount, b: Amount): number => read(a).cmp(read(b))
