// @vitest-environment jsdom
import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import PhCalendar from './ph-calendar.vue'
import PhDatePicker from './ph-date-picker.vue'
import PhPicker from './ph-picker.vue'

/**
 * Returns the arguments of the latest confirm event, or undefined if there has been none so far.
 */
const confirm = async (wrapper: VueWrapper): Promise<unknown[] | undefined> => {
  await wrapper.find('.van-picker__confirm').trigger('click')
  await flushPromises()
  return wrapper.emitted('confirm')?.at(-1)
}

it('one column: starts at its index whenever it opens', async () => {
  // Two rows have the same text, so only the index shows which one was chosen. Looking the text up
  // would give 1 instead of 2.
  const rows = ['全部', '待发货', '待发货']
  const wrapper = mount(PhPicker, { props: { show: true, rows, index: 2 } })
  expect(await confirm(wrapper)).toEqual([rows[2], 2])
  // Moves the wheel to row 0. The next opening must start at the new `index` and not where the
  // user left it.
  await wrapper.findAll('.van-picker-column__item')[0].trigger('click')
  await wrapper.setProps({ show: false })
  await wrapper.setProps({ show: true, index: 1 })
  expect(await confirm(wrapper)).toEqual([rows[1], 1])
  // Index 9 lies beyond the two new rows, so the last one, 1, is taken.
  await wrapper.setProps({ show: false, rows: ['甲', '乙'], index: 9 })
  await wrapper.setProps({ show: true })
  expect(await confirm(wrapper)).toEqual(['乙', 1])
})

it('one column: shows the row that it confirms, even after the user has turned the wheel', async () => {
  const rows = ['甲', '乙', '丙', '丁']
  const wrapper = mount(PhPicker, { props: { show: true, rows, index: 0 } })
  const wheel = wrapper.find('.van-picker-column')
  const touch = (clientY: number) => ({ touches: [{ clientX: 0, clientY }] })
  await wheel.trigger('touchstart', touch(200))
  // The finger moves 100 pixels up, which leaves the wheel displaced when the picker closes.
  await wheel.trigger('touchmove', touch(100))
  await wheel.trigger('touchend', touch(100))
  await wrapper.setProps({ show: false })
  await wrapper.setProps({ show: true, index: 1 })
  const drawn = () => wrapper.find('.van-picker-column__wrapper').attributes('style')
  // A newly mounted picker supplies the expected style, so the test needs no pixel offsets.
  // Confirming alone wouldn't notice a wheel that shows one row and returns another.
  const fresh = mount(PhPicker, { props: { show: true, rows, index: 1 } })
  expect(drawn()).toBe(fresh.find('.van-picker-column__wrapper').attributes('style'))
  expect(await confirm(wrapper)).toEqual(['乙', 1])
})

it('one column: confirming without rows only closes it', async () => {
  const wrapper = mount(PhPicker, { props: { show: true, rows: [] } })
  expect(await confirm(wrapper)).toBeUndefined()
  expect(wrapper.emitted('close')).toHaveLength(1)
})

const openCalendar = async (props: Record<string, unknown>): Promise<VueWrapper> => {
  const wrapper = mount(PhCalendar, { props: { show: true, ...props } })
  // The days are drawn in the next frame.
  await vi.waitFor(() => expect(wrapper.text()).toContain('31'))
  return wrapper
}
/**
 * Returns the list of days from the latest confirm event, or undefined if the calendar has
 * confirmed nothing.
 */
const finish = async (wrapper: VueWrapper): Promise<unknown> => {
  await wrapper.find('.van-calendar__confirm').trigger('click')
  return wrapper.emitted('confirm')?.at(-1)?.[0]
}

it('calendar: returns local days, early in the morning too', async () => {
  vi.stubEnv('TZ', 'Asia/Shanghai')
  // Checks that the stubbed time zone is in effect. Midnight of 8 March in Shanghai is 16:00 UTC
  // on 7 March, so a conversion through UTC would return the wrong day.
  expect(new Date(2026, 2, 8).getUTCDate()).toBe(7)
  const wrapper = await openCalendar({ min: '2026-03-01', max: '2026-03-31', value: '2026-03-08' })
  expect(await finish(wrapper)).toEqual(['2026-03-08'])
  vi.unstubAllEnvs()
})

it('calendar: accepts a range of one day, and a value outside its limits', async () => {
  const limits = { mode: 'range', min: '2026-03-01', max: '2026-03-31' }
  expect(await finish(await openCalendar({ ...limits, value: ['2026-03-05', '2026-03-05'] }))).toEqual([
    '2026-03-05',
    '2026-03-05',
  ])
  // The first day lies before `min` and is moved to 1 March, while the last day stays.
  expect(await finish(await openCalendar({ ...limits, value: ['2026-02-01', '2026-03-05'] }))).toEqual([
    '2026-03-01',
    '2026-03-05',
  ])
  // Without a value no day is chosen in advance, so confirming reports nothing.
  expect(await finish(await openCalendar(limits))).toBeUndefined()
})

it('calendar: one tapped day is a range, and a range that is too long is shortened with a note', async () => {
  const limits = { mode: 'range', min: '2026-03-01', max: '2026-03-31', maxRange: 5 }
  const wrapper = await openCalendar(limits)
  const tap = (day: number) => wrapper.findAll('.van-calendar__day')[day - 1].trigger('click')
  const isNoted = () => wrapper.find('.ph-calendar__limit--exceeded').exists()
  await tap(8)
  expect(await finish(wrapper)).toEqual(['2026-03-08', '2026-03-08'])
  // Extends the range that began on the 8th. The 8th to the 20th are 13 days, so it is cut to
  // five, counting both ends: the 8th to the 12th.
  await tap(20)
  expect([await finish(wrapper), isNoted()]).toEqual([['2026-03-08', '2026-03-12'], true])
  // A tap after a complete range begins a new one, which also removes the note.
  await tap(9)
  expect([await finish(wrapper), isNoted()]).toEqual([['2026-03-09', '2026-03-09'], false])
})

it('date, month and time: a value outside the limits becomes the nearest one', async () => {
  // A text with a time but no zone is parsed as local time, so this is the local midnight in
  // milliseconds.
  const day = (text: string): number => new Date(`${text}T00:00:00`).getTime()
  // Dates and months are confirmed as milliseconds, a month as its first day, but times as text
  // with a two-digit hour. The five seconds added to 28 February must vanish from the result.
  const cases: [Record<string, unknown>, unknown][] = [
    [{ kind: 'date', min: '2026-01-31', max: '2026-03-15', value: '2026-04-20' }, day('2026-03-15')],
    [
      { kind: 'date', min: '2026-01-31', max: '2026-03-15', value: day('2026-02-28') + 5000 },
      day('2026-02-28'),
    ],
    [{ kind: 'month', min: '2025-06', max: '2026-03', value: '2024-12' }, day('2025-06-01')],
    [{ kind: 'time', min: '08:30', max: '20:15', value: '07:50' }, '08:30'],
    [{ kind: 'time', value: '9:05' }, '09:05'],
  ]
  for (const [props, result] of cases)
    expect(await confirm(mount(PhDatePicker, { props: { show: true, ...props } }))).toEqual([result])
})
