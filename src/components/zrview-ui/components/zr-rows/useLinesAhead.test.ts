/*
 * Checks which lines `useLinesAhead` keeps drawn as a hand-made list scrolls and stops. Each test
 * moves the list with `scroll`, reports the end of scrolling and advances fake time, as the work
 * is done in timer steps of 30 ms. `lines` sorts the result, because lines are added in the order
 * of drawing.
 */
import type { VirtualizerHandle } from 'virtua/vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope, nextTick, ref, shallowRef } from 'vue'
import { useLinesAhead } from './useLinesAhead'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** A hundred lines of 500 px, of which two fit on the screen. */
function makeList() {
  const list = {
    scrollOffset: 0,
    viewportSize: 999,
    findItemIndex: (offset: number) => Math.min(Math.max(Math.floor(offset / 500), 0), 99),
  }
  const isEmpty = ref(false)
  const ahead = effectScope().run(() =>
    useLinesAhead(shallowRef(list as unknown as VirtualizerHandle), isEmpty),
  )!
  const scroll = (to: number) => {
    list.scrollOffset = to
    ahead.onScroll(to)
  }
  return { ahead, scroll, isEmpty, lines: () => [...ahead.lines.value].sort((a, b) => a - b) }
}

it('draws line after line while the list stands still, and none while it scrolls', () => {
  const { ahead, scroll, lines } = makeList()
  scroll(5000)
  vi.advanceTimersByTime(1000)
  expect(lines()).toEqual([0])
  ahead.onScrollEnd()
  vi.advanceTimersByTime(60)
  // Two steps fit into 60 ms: the first adds 10, 11 and 12 and removes 0, the second adds 13.
  expect(lines()).toEqual([10, 11, 12, 13])
  scroll(5100)
  vi.advanceTimersByTime(1000)
  expect(lines()).toEqual([10, 11, 12, 13])
  ahead.onScrollEnd()
  vi.advanceTimersByTime(1000)
  expect(lines()).toEqual([10, 11, 12, 13, 14, 15, 16])
})

it('removes distant lines one at a time', () => {
  const { ahead, scroll, lines } = makeList()
  scroll(5000)
  ahead.onScrollEnd()
  vi.advanceTimersByTime(1000)
  scroll(20_000)
  ahead.onScrollEnd()
  let before = lines()
  while (before.some((line) => line < 20)) {
    vi.advanceTimersByTime(30)
    const now = lines()
    expect(before.filter((line) => !now.includes(line))).toHaveLength(1)
    before = now
  }
  vi.advanceTimersByTime(1000)
  expect(lines()).toEqual([40, 41, 42, 43, 44, 45])
})

it('draws upwards after scrolling back, removes distant lines, and starts over when the list is emptied', async () => {
  const { ahead, scroll, isEmpty, lines } = makeList()
  scroll(20_000)
  ahead.onScrollEnd()
  vi.advanceTimersByTime(1000)
  scroll(17_500)
  ahead.onScrollEnd()
  vi.advanceTimersByTime(1000)
  expect(lines()).toEqual([31, 32, 33, 34, 35, 36, 40])
  isEmpty.value = true
  await nextTick()
  expect(lines()).toEqual([0])
})
