/*
 * Runs `safeEval` on valid formulas and on input that must give 0.
 */
import { expect, test } from 'vitest'
import { safeEval } from './formula'

// 1 / 0 stays Infinity, but 0 / 0 is NaN, which `|| 0` turns into 0.
test.each([
  ['a * 1.1 + 0.2', { a: 19.9 }, 22.09],
  ['a / 3 * 3', { a: '10.00' }, 10],
  ['(a + 20) * 120/100 + 5', { a: 20 }, 53],
  ['-a + 2 * 3', { a: 1 }, 5],
  ['（批发价 + 1）× 2 ÷ 4', { 批发价: 7 }, 4],
  ['a / 0', { a: 1 }, Infinity],
  ['a / 0', { a: 0 }, 0],
  ['a + b', { a: 1 }, 0],
  ['a +', { a: 1 }, 0],
  ['', {}, 0],
  ['a', { a: '登录后查看' }, 0],
  ['constructor', {}, 0],
  ['a.constructor("return 7")()', { a: 1 }, 0],
  ['a = 3', { a: 1 }, 0],
])('the formula %s with %o gives %s', (expression, values, result) => {
  expect(safeEval(expression, values)).toBe(result)
})
