/*
 * Checks which panel each page status leads to, at the edges of both open ranges and between the
 * known codes.
 */
import { expect, test } from 'vitest'
import { toPageCode } from './pageState'

// 0.5 and undefined pass neither range check and have no entry of their own, so they fall back to
// 'system_err'.
test.each([
  [37, 'success'],
  [1, 'success'],
  [0.5, 'system_err'],
  [0, 'nodata'],
  [-1, 'nologin'],
  [-2, 'data_err'],
  [-3, 'system_err'],
  [-999, 'developing'],
  [-1000, 'system_err'],
  [-1001, 'power_err'],
  [-9999, 'system_err'],
  [-10000, 'network_err'],
  [-20000, 'network_err'],
  [undefined as unknown as number, 'system_err'],
])('the page status %s shows the panel %s', (status, code) => {
  expect(toPageCode(status)).toBe(code)
})
