/*
 * Checks the pure rules for goods: how their page is prepared, how SKU keys match, which price
 * applies and what lists display, with stall levels and popularity at the end. Goods are built
 * from a few small helpers and passed to `prepareGoods` with a fixed clock, so results that depend
 * on the time are exact. The page tests share one pair of specs and differ mainly in their SKUs'
 * stock and in `xj_time`.
 */
import { expect, test } from 'vitest'
import type { GoodsItem, SkuItem, SpecItem } from './goods'
import {
  currentPrice,
  hasReturnFee,
  isOffShelf,
  isSameSku,
  listedText,
  prepareGoods,
  priceText,
  saleMark,
  skuHasValue,
  skuUnitPrice,
} from './goodsRules'
import { shopLevelIcon, shopLevelName, shopPopularity } from './shop'

/**
 * Noon, local time: the ages in the `listedText` cases are counted back from this hour.
 */
const NOW = new Date(2025, 2, 10, 12).getTime()

const spec = (spec_id: number, is_upload_image: number, ...ids: number[]): SpecItem => ({
  spec_id,
  spec_name: `规格${spec_id}`,
  is_upload_image,
  data: ids.map((value_id) => ({ value_id, value: `值${value_id}` })),
})
/**
 * The key doubles as id and name. Stock is 5 unless a test passes 0 for a SKU that is sold out.
 */
const sku = (key: string, store_count = 5): SkuItem => ({
  id: key,
  sku_id: key,
  key,
  key_name: key,
  price: '10.00',
  store_count,
})
/**
 * Goods are on sale by default. The cast lets a test leave out fields that `prepareGoods` merely
 * copies.
 */
const prepare = (fields: Partial<GoodsItem>) =>
  prepareGoods({ xj_time: 0, image_type: 1, specs: {}, sku_list: [], ...fields } as GoodsItem, NOW)
/**
 * Ids of the hidden values, one list for each spec in page order, so spec 8 comes before spec 3.
 */
const disabled = (goods: ReturnType<typeof prepare>) =>
  goods.spec_list.map(({ data }) => data.filter(({ disable }) => disable).map(({ value_id }) => value_id))

/**
 * Spec 8 has pictures but comes second by key, so the order 8, 3 can only come from
 * `picturesFirst`.
 */
const specs = { 3: spec(3, 0, 1, 2), 8: spec(8, 1, 10, 11) }

test('all SKUs in stock: nothing hidden, nothing chosen, specs with pictures first', () => {
  const goods = prepare({ specs, sku_list: [sku('1_10'), sku('11_2')] })
  expect(goods).toMatchObject({ store_count: 1, xj_time: 0, image_type_desc: '自家图' })
  expect(goods.spec_list.map(({ spec_id }) => spec_id)).toEqual([8, 3])
  expect(goods.spec_list.map(({ selectItem }) => selectItem)).toEqual([{}, {}])
  expect(disabled(goods)).toEqual([[], []])
})

test('some SKUs out of stock: the first spec hides values, but starts with its first one all the same', () => {
  // Only 1_11 is in stock, so spec 8 hides 10. Spec 3 still offers 2, though no SKU in stock has
  // it, because only the first spec is narrowed.
  const goods = prepare({ specs, sku_list: [sku('1_10', 0), sku('1_11'), sku('2_10', 0)] })
  expect(goods.store_count).toBe(0)
  expect(disabled(goods)).toEqual([[10], []])
  expect(goods.spec_list.map(({ selectItem }) => selectItem.value_id)).toEqual([10, undefined])
})

// Columns: title, goods, expected `xj_time`, expected `store_count`, hidden values. With no SKU at
// all, 0 of 0 are in stock: that counts as complete, so nothing is hidden, yet `xj_time` still
// becomes `NOW`.
test.each([
  [
    'nothing in stock',
    { specs, sku_list: [sku('1_10', 0)] },
    NOW,
    0,
    [
      [10, 11],
      [1, 2],
    ],
  ],
  ['no SKU at all', { specs }, NOW, 1, [[], []]],
  ['off the shelf, all in stock', { specs, xj_time: 99, sku_list: [sku('1_10')] }, 99, 1, [[], []]],
  [
    'off the shelf, a part in stock',
    { specs, xj_time: 99, sku_list: [sku('1_10'), sku('2_10', 0)] },
    99,
    0,
    [
      [10, 11],
      [1, 2],
    ],
  ],
])('%s', (_, fields, xj_time, store_count, off) => {
  const goods = prepare(fields)
  expect(goods).toMatchObject({ xj_time, store_count })
  expect(disabled(goods)).toEqual(off)
})

test('the record from the server is not changed', () => {
  const record = { xj_time: 0, specs, sku_list: [sku('1_10', 0)] } as unknown as GoodsItem
  const before = structuredClone(record)
  // Called directly, since `prepare` would pass a copy and a field overwritten on the record
  // itself would go unnoticed.
  prepareGoods(record, NOW)
  expect(record).toEqual(before)
})

test('SKU keys match in any order, but only whole ids', () => {
  expect(isSameSku('3_1', '1_3')).toBe(true)
  expect(isSameSku('12_5_100', '100_12_5')).toBe(true)
  expect(isSameSku('1_3', '1_13')).toBe(false)
  // A plain substring test would find 1 within "10".
  expect(skuHasValue({ key: '10_2' }, { value_id: 1 })).toBe(false)
  expect(skuHasValue({ key: '10_2' }, { value_id: 2 })).toBe(true)
})

// A discount of 0, "0.00" or "" counts as none. The last sum needs rounding: in floating point
// 19.9 + 0.2 gives 20.099999999999998.
test.each([
  [{ price: '25.00', additional_price: 2 }, '25.00', 27],
  [{ price: '25.00', goods_discount: 0 }, '25.00', 25],
  [{ price: '25.00', goods_discount: '0.00' }, '25.00', 25],
  [{ price: 25, goods_discount: '' }, 25, 25],
  [{ price: '25.00', goods_discount: '19.90', additional_price: '0.20' }, '19.90', 20.1],
])('the price of %o', (item, current, unit) => {
  expect(currentPrice(item)).toBe(current)
  expect(skuUnitPrice(item)).toBe(unit)
})

test('prices are shown as sent, a hidden one without currency', () => {
  expect([12, '12.00-15.00', '登录后查看'].map(priceText)).toEqual(['￥12', '￥12.00-15.00', '登录后查看'])
})

test('labels of goods in a list', () => {
  expect(saleMark({ is_recommend: 1, is_hot: 1, is_presale: '预售中' })).toBe('现货')
  expect(saleMark({ is_recommend: 0, is_hot: 1, is_presale: '预售中' })).toBe('精选')
  expect(saleMark({ is_presale: '3天内发货' })).toBe('预售')
  expect(saleMark({ is_presale: '' })).toBe('')
  // The text "0" and a missing field both count as off the shelf.
  expect([0, 7, '0', undefined].map((xj_time) => isOffShelf({ xj_time }))).toEqual([false, true, true, true])
  expect([0, '0.00', '', '1.50'].map((refund_additional) => hasReturnFee({ refund_additional }))).toEqual([
    false,
    false,
    false,
    true,
  ])
})

// Whole days count, and the year appears only above 100: 100 days and 23 hours still round down to
// 100. A time in the future gives -1 and keeps the short form.
test.each([
  ['2024-11-30 12:00:00', '11-30 上新', '100 days'],
  ['2024-11-29 13:00:00', '11-29 上新', '100 days and 23 hours'],
  ['2024-11-29 12:00:00', '2024-11-29', '101 days'],
  ['2025-03-11 00:00:00', '03-11 上新', 'tomorrow'],
])('listed at %s: %s (%s)', (time, text) => {
  expect(listedText(time, NOW)).toBe(text)
})

test('stall levels and popularity', () => {
  expect([0, 1, 2, 3, 4, -1].map(shopLevelName)).toEqual(['普通', '青铜', '钻石', '王者', '普通', '普通'])
  expect([-1, 0, 2].map(shopLevelIcon)).toEqual(['', '', '/static/common/shop_level_2.png'])
  expect([undefined, -3, 0, 88].map(shopPopularity)).toEqual([0, 0, 0, 88])
})
