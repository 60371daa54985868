/*
 * Checks that the clock's conversions give China's time in both directions, whatever zone the
 * machine is in.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { monthStart, secondsOf, timeText } from './clock'

afterEach(() => vi.unstubAllEnvs())

test.each(['UTC', 'America/Los_Angeles', 'Asia/Shanghai'])("times are China's on a machine in %s", (zone) => {
  vi.stubEnv('TZ', zone)
  // Month 1 is February; eight hours later it is already 1 March in China.
  const time = Date.UTC(2026, 1, 28, 16, 30) / 1000
  expect(timeText(time)).toBe('2026-03-01 00:30:00')
  expect(secondsOf('2026-03-01 00:30:00')).toBe(time)
  expect(secondsOf('2026-03-01')).toBe(time - 1800)
  expect(timeText(monthStart(time, 3))).toBe('2025-12-01 00:00:00')
  expect([timeText(0), secondsOf(''), secondsOf('昨天')]).toEqual(['', 0, 0])
})
