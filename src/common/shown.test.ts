/*
 * Checks that missing values show as "--" and copy as "", while 0 counts as a value.
 */
import { expect, test } from 'vitest'
import { moneyText } from './money'
import { copyable, shown } from './shown'

test('a missing value shows "--", which can not be copied', () => {
  // The last three values touch, so their "--" join into six dashes.
  expect(shown`货号: ${null} x ${0}, ${undefined}${NaN}${''}`).toBe('货号: -- x 0, ------')
  expect([null, 0, 'A1'].map((value) => shown(value))).toEqual(['--', '0', 'A1'])
  expect([moneyText(null), moneyText('1,234.5')]).toEqual(['--', '1234.50'])
  expect([null, '--', 0, 'A1'].map(copyable)).toEqual(['', '', '0', 'A1'])
})
