/*
 * Checks the price range, the validation messages and the request lines of the discount form,
 * without a page. The cases build their forms through `formOf`, so the reading of a saved
 * application is exercised as well.
 */
import { expect, test } from 'vitest'
import type { SellersDiscountItem } from '@/project/records/discount'
import type { GoodsItem, SkuItem } from '@/project/records/goods'
import { discountBody, formOf, priceRange, validateDiscount } from './discountForm'

const sku = (sku_id: number, price: string, additional_price = 0) =>
  ({ sku_id, price, additional_price }) as SkuItem
/**
 * Both cost 10.1 with the surcharge (9.90 + 0.2 and 10.10), so the goods have a single price to
 * compare with.
 */
const alike = [sku(1, '9.90', 0.2), sku(2, '10.10')]
const unlike = [sku(1, '9.00'), sku(2, '100.00')]

/**
 * Key 0 of `prices` is the price for the whole goods, and other keys are SKU ids. A SKU is
 * selected only if its id is a key; 99 is no SKU here, so it survives only among the saved lines.
 */
function form(
  type: number,
  prices: Record<number, string>,
  sku_list = alike,
  own: Partial<SellersDiscountItem> = {},
) {
  const detail = Object.keys(prices).map((sku_id) => ({
    id: 1,
    sku_id: Number(sku_id),
    apply_sku_price: '1.50',
  }))
  const made = formOf(
    { type, detail, image_list: ['a'], content: '备注', ...own } as SellersDiscountItem,
    { id: 7, sku_list } as GoodsItem,
  )
  made.price = prices[0] ?? ''
  for (const line of made.skus) line.price = prices[Number(line.sku.sku_id)] ?? '5'
  return made
}

test('the price range adds surcharges without rounding errors, and sorts by number', () => {
  expect([priceRange(alike), priceRange(unlike), priceRange([])]).toEqual(['10.1', '9~100', ''])
  expect([priceRange([sku(1, '')]), priceRange([sku(1, ''), sku(2, '9')])]).toEqual(['', '9'])
})

// A SKU's limit leaves out its surcharge: 9.9 is refused and 9.89 passes. For whole goods the
// limit is 10.1, and with unlike prices there is none, so 200 passes.
test.each([
  [form(2, {}, alike, { image_list: [], content: '' }), '请上传申请凭证！'],
  [form(2, {}, alike, { content: '' }), '请填写申请备注！'],
  [form(2, {}), '请选择并设置sku的优惠价格！'],
  [form(2, { 1: '.' }), '请填写选中sku的优惠价格!'],
  [form(2, { 1: '9.9' }), '选中的sku优惠价格不能大于sku批发价!'],
  [form(2, { 1: '9.89' }), ''],
  [form(2, { 2: '99' }, unlike), ''],
  [form(1, { 0: '0' }), '请填写申请优惠价格！'],
  [form(1, { 0: '10.1' }), '申请优惠价格不能高于批发价！'],
  [form(1, { 0: '10' }), ''],
  [form(1, { 0: '200' }, unlike), ''],
])('validation %#', (filled, fault) => expect(validateDiscount(filled)).toBe(fault))

test.each([
  [form(1, { 0: '8' }), [{ sku_id: 0, apply_sku_price: 8 }]],
  [form(2, { 2: '8', 99: '1' }), [{ sku_id: 2, apply_sku_price: 8 }]],
  [form(3, { 99: '8' }), [{ sku_id: 99, apply_sku_price: 1.5 }]],
])('request lines %#', (filled, detail) => expect(discountBody(filled).detail).toEqual(detail))
