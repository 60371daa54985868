/*
 * Runs the amount helpers on values that binary arithmetic or plain text comparison would get
 * wrong.
 */
import { expect, test } from 'vitest'
import {
  add,
  compare,
  cut,
  fenToYuan,
  isNumber,
  round,
  subtract,
  times,
  toMoney,
  yuanToFen,
  yuanToFenCut,
  yuanToFenExact,
} from './money'

test('amounts are exact, are rounded half up, and may come as numbers or texts', () => {
  expect(add(0.1, '0.2')).toBe(0.3)
  expect(subtract('1,000.10', 0.2, null)).toBe(999.9)
  expect(times(19.9, 3)).toBe(59.7)
  expect([1.005, '12.5', '', null, undefined, '登录后查看', -0.005].map((value) => toMoney(value))).toEqual([
    '1.01',
    '12.50',
    '0.00',
    '0.00',
    '0.00',
    '0.00',
    '-0.01',
  ])
  // '8.295' yuan is 829.5 fen, and the half rounds up to 830.
  expect([yuanToFen(1.15), yuanToFen('8.295'), fenToYuan(115)]).toEqual([115, 830, 1.15])
  expect([compare(add(0.1, 0.2), 0.3), compare('9.9', '10') < 0]).toEqual([0, true])
})

test('cutting and fen have no binary rounding errors', () => {
  // -0.001 is cut to negative zero, which `toEqual` tells apart from 0, so `cut` has to end in `||
  // 0`.
  expect([cut(1.15), cut('19.999'), cut(-1.159), cut(-0.001)]).toEqual([1.15, 19.99, -1.15, 0])
  expect([1.15, '8.295'].flatMap((yuan) => [yuanToFenCut(yuan), yuanToFenExact(yuan)])).toEqual([
    115, 115, 829, 829.5,
  ])
  expect(`${round('3.50')} ${round(3.999)} ${round(-0.001)} ${toMoney(-0.001)}`).toBe('3.5 4 0 0.00')
  // '1e999' parses as a Big but turns into Infinity as a number, so it is filtered out.
  expect([0, '1.5', '', ' ', null, '1元', NaN, Infinity, '1e999'].filter(isNumber)).toEqual([0, '1.5'])
})
