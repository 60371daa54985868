/*
 * Checks date patterns, then the day and second helpers under a fixed clock and time zone.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { daysAgo, Format, formatSeconds, today, toSeconds } from './date'

const morning = new Date(2024, 2, 5, 9, 7, 3, 40)

// Only the first run of a letter is replaced, so the second "dd" stays.
test.each([
  [morning, 'yyyy-MM-dd hh:mm:ss', '2024-03-05 09:07:03'],
  [morning, 'M/d h:m', '3/5 9:7'],
  [morning, 'yy', '24'],
  [morning, 'MMM q S', '03 1 40'],
  [morning, 'dd.MM dd', '05.03 dd'],
  [new Date(2024, 11, 31, 15), 'hh q', '15 4'],
])('Format(%s, %s) is %s', (date, pattern, text) => {
  expect(Format(date, pattern)).toBe(text)
})

test("days follow the phone's clock, also just after midnight and across a year", () => {
  vi.stubEnv('TZ', 'Asia/Shanghai')
  // 16:30 UTC is already 00:30 on 1 January in Shanghai.
  vi.useFakeTimers({ now: Date.UTC(2023, 11, 31, 16, 30) })
  onTestFinished(() => void (vi.useRealTimers(), vi.unstubAllEnvs()))
  expect([today(), daysAgo(1), daysAgo(-60)]).toEqual(['2024-01-01', '2023-12-31', '2024-03-01'])
  expect(toSeconds('2024-01-01')).toBe(1704038400)
  // The arrow keeps `map` from passing its index as the pattern.
  expect([1704038400, 0, null, 'x'].map((seconds) => formatSeconds(seconds))).toEqual([
    '2024-01-01 00:00:00',
    '',
    '',
    '',
  ])
})
