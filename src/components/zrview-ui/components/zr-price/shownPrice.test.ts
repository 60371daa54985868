import { expect, test } from 'vitest'
import { shownPrice } from './shownPrice'

test.each([
  [1.005, false, '1.01', false, false],
  [0, false, '0.00', false, false],
  ['1,286.5', false, '1286.50', false, false],
  [12.5, true, '12.5', false, false],
  ['-3', false, '3.00', true, false],
  [-0.001, false, '0.00', false, false],
  ['12.00-15.00', false, '12.00-15.00', false, false],
  ['登录后查看', false, '登录后查看', false, true],
  [null, false, '--', false, false],
  [NaN, true, '--', false, false],
])('%j (raw: %j) is shown as %j', (value, raw, text, negative, isWords) => {
  expect(shownPrice(value, raw)).toEqual({ text, negative, isWords })
})
