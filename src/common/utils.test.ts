/*
 * Checks the helpers of `utils` that only compute a result, from masking and time texts to title
 * lengths, colours and tag removal.
 */
import { expect, test } from 'vitest'
import { utils } from './utils'

test.each([
  ['13800138000', '138****8000'],
  ['1380', '138****'],
  ['13', '13'],
  ['', ''],
  [undefined, ''],
])('%s is masked as %s', (mobile, masked) => {
  // Indexes 3 to 6 give way to the mask: '1380' loses only its last digit, while '13' is shorter
  // than `start` and stays whole.
  expect(utils.replacestring(mobile, '****', 3, 6)).toBe(masked)
})

test('Unix seconds and times of the server are converted both ways', () => {
  // Month 4 is May. The date is built in local time, as it is written, so the expected text holds
  // in other time zones.
  const seconds = new Date(2024, 4, 6, 9, 5, 7).getTime() / 1000
  expect(utils.getTimeToTimestamp(seconds)).toBe('2024-05-06 9:5:7')
  expect(utils.getTimeToTimestamp(seconds, 'yyyy-mm-dd')).toBe('2024-05-06')
  // The dash belongs to the month part, so it stays even without a year.
  expect(utils.getTimeToTimestamp(new Date(2024, 9, 1).getTime() / 1000, 'mm')).toBe('-10')
})

test('empty values', () => {
  expect([0, '', false, NaN, null, undefined, [], {}].every(utils.checkNullData)).toBe(true)
  expect(['0', 1, true, [0], { a: undefined }, new Date()].some(utils.checkNullData)).toBe(false)
})

test.each([
  ['mobile', '13800138000', true],
  ['mobile', 13800138000, true],
  ['mobile', '1380013800', false],
  ['mobile', '', false],
  ['amount', '12.50', true],
  ['amount', '1,200', true],
  ['amount', '12.505', false],
  ['amount', '-1', false],
  ['other', '13800138000', false],
])('as %s the value %s is accepted: %s', (kind, value, accepted) => {
  expect(utils.checkFormInput(value, kind)).toBe(accepted)
})

test('the length of titles counts Chinese characters twice', () => {
  // '😀' is two UTF-16 units above 255, so it counts 4; 'é' is 233 and counts 1.
  expect(['abc', '批发价', 'a价', 'é', '😀'].map((text) => utils.getTextLength(text))).toEqual([
    3, 6, 3, 1, 4,
  ])
  expect(utils.getTextLength(undefined, 0)).toBe(0)
  expect(() => utils.getTextLength(5)).toThrow('getTextLength 参数必须为字符串')
  // 'ab价' weighs 4, and '格' would make it 6, above 5.
  expect(utils.getLimitText('ab价格c', 5)).toBe('ab价')
})

test('colours and HTML', () => {
  expect(utils.hexToRgb('#dc1e1e')).toBe('RGB(220, 30, 30,1)')
  expect([utils.rgbToHex('rgb(220, 30,3)'), utils.rgbToHex('rgba(1,2,3,1)')]).toEqual(['#dc1e03', ''])
  // The tag matches in either case, but `.` stops at a line break, so the second heading stays.
  expect(utils.htmlParserRemoveTag('<H1 class="x">注</H1><p>地址</p><h1>a\nb</h1>', 'h1')).toBe(
    '<p>地址</p><h1>a\nb</h1>',
  )
})
