// @vitest-environment jsdom
import { expect, expectTypeOf, test, vi } from 'vitest'
import { h, nextTick, ref } from 'vue'
import { openPart } from '@/testing/part'
import ZrFilterBar from '../components/zr-filter-bar/zr-filter-bar.vue'
import { ALL, formatDays, useFilter, type FilterOption, type FilterRow } from './useFilter'

/**
 * `const Rows` keeps the keys and values of the rows as literal types, without which the type
 * checks on `filter.params` below would see plain strings and numbers.
 */
async function openFilter<const Rows extends readonly FilterRow[]>(rows: Rows, omitEmpty = false) {
  const confirm = vi.fn()
  const { app, part } = await openPart(() => useFilter(rows, { onConfirm: confirm, omitEmpty }), {
    draw: (filter) => h(ZrFilterBar, { filter }),
  })
  await app.tap('筛选')
  return { app, filter: part, confirm }
}

/**
 * Two options share the value 0 on purpose: the picker can tell them apart by title alone, and 0
 * must not be taken for an empty value.
 */
const rows = [
  {
    kind: 'picker',
    key: 'is_auto',
    label: '上货类型:',
    options: [ALL, { title: '手动上货', value: 0 }, { title: '云商品库', value: 0 }],
  },
  { kind: 'text', key: 'order_id', label: '订单号:' },
  { kind: 'days', key: 'create_time', label: '创建时间:', min: '2024-03-01' },
] as const

test('entries are kept when the sheet closes, but filter only when confirmed; a reset filters at once', async () => {
  const { app, filter, confirm } = await openFilter(rows)
  await app.tapInTurn('上货类型:', '云商品库', '确定')
  await app.type('订单号:', '77')
  await app.back()
  // Going back closes the sheet without an answer, so `open` returns before it touches `params` or
  // calls `onConfirm`.
  expect([filter.params, confirm.mock.calls]).toEqual([{}, []])

  await app.tap('筛选')
  expect(app.text()).toContain('云商品库')
  await app.tap('确定')
  expect(filter).toMatchObject({ params: { is_auto: 0, order_id: '77' }, active: true })
  expectTypeOf(filter.params.is_auto).toEqualTypeOf<'' | 0 | undefined>()

  await app.tap('筛选')
  await app.tap('重置')
  // The picker falls back to `ALL` and the text to '', so both are sent empty. The days are
  // undefined and get no field, which `toStrictEqual` would notice.
  expect([filter.params, filter.active]).toStrictEqual([{ is_auto: '', order_id: '' }, false])
  expect(confirm).toHaveBeenCalledTimes(2)
})

test('`omitEmpty` leaves out empty texts, but not 0', async () => {
  const { app, filter } = await openFilter(rows, true)
  await app.tapInTurn('上货类型:', '手动上货', '确定')
  await app.tap('确定')
  expect(filter.params).toStrictEqual({ is_auto: 0 })
})

// A hidden row still sends its first option, a row with `when: false` sends nothing, and an option
// whose value is undefined is shown but adds no field. The last row fills two fields, `field` from
// the choice and `value` from the text.
test('rows that are hidden, left out, not sent, or have a text field beside the choice', async () => {
  const { app, filter } = await openFilter([
    { kind: 'picker', key: 'site_id', label: '站点:', options: [{ title: '广州', value: 1 }], hidden: true },
    { kind: 'picker', key: 'merged', label: '合单:', options: [ALL], when: false },
    { kind: 'picker', key: 'status', label: '状态:', options: [{ title: '全部', value: undefined }] },
    {
      kind: 'picker',
      key: 'field',
      label: '查找条件:',
      options: [
        { title: '订单号', value: 'order_id' },
        { title: '备注', value: 'remark' },
      ],
      input: { key: 'value', placeholder: '请输入' },
    },
  ])
  expect(app.texts('.zr-row__label')).toEqual(['状态:', '查找条件:'])
  await app.tapInTurn('订单号', '备注', '确定')
  await app.type('请输入', '加急')
  await app.tap('确定')
  expect(filter.params).toStrictEqual({ site_id: 1, field: 'remark', value: '加急' })
  expectTypeOf(filter.params.value).toEqualTypeOf<string | undefined>()
})

test('a choice is kept while the changing options contain its value, and does not come back later', async () => {
  const shop = { title: '南风', value: '5' }
  const shops = ref<FilterOption[]>([ALL, shop])
  const onPick = vi.fn()
  const { app } = await openFilter([
    { kind: 'picker', key: 'shop', label: '店铺:', options: () => shops.value, onPick },
  ])
  await app.tapInTurn('店铺:', '南风', '确定')
  expect(onPick).toHaveBeenCalledWith(shop)
  const shown = []
  // The renamed shop still has the value '5', so it stays chosen under its new title. With `ALL`
  // alone the choice is deleted, and so the shop's return in the third list leaves '全部' chosen.
  for (const list of [[ALL, { ...shop, title: '南风二店' }], [ALL], [ALL, shop]]) {
    shops.value = list
    await nextTick()
    shown.push(...app.texts('.zr-row__value'))
  }
  expect(shown).toEqual(['南风二店', '全部', '全部'])
})

test('the calendar ends today by the clock of the phone, and a single day is a range', async () => {
  // Faking nothing but `Date` leaves the real timers running, which the polling below needs. Half
  // past midnight is a time at which the UTC date can still be the day before.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2024, 2, 5, 0, 30) })
  const { app, filter } = await openFilter(rows)
  await app.tap('创建时间:')
  await expect.poll(() => app.texts('.van-calendar__day--disabled')[0]).toBe('6')
  await app.tap('5')
  // The first tap confirms the calendar, the second one the sheet.
  await app.tap('确定')
  await app.tap('确定')
  expect(filter.params.create_time).toBe('2024-03-05 00:00:00 - 2024-03-05 23:59:59')
})

test('ranges in seconds run from local midnight to the last second', () => {
  // The expected seconds are computed from local dates, so the test holds in every time zone.
  const seconds = [new Date(2024, 2, 5), new Date(2024, 2, 6, 23, 59, 59)].map((time) => +time / 1000)
  expect(formatDays.pair(['2024-03-05', '2024-03-06'])).toEqual(seconds)
  expect(formatDays.seconds(['2024-03-05', '2024-03-06'])).toBe(`${seconds[0]} - ${seconds[1]}`)
})
