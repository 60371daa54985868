/*
 * Checks the stock-out rules without a page: ticking SKUs, entering quantities, limiting them to
 * the stock, validating and building the request body. The tests build goods from a stock reply,
 * change their SKUs in place as a user would, and then read the rows or the body.
 */
import { expect, test } from 'vitest'
import { fromConsignee } from '@/project/records/receiver'
import {
  isRequested,
  maxPieces,
  setSkuNumber,
  stockOutBody,
  stockOutGoods,
  toggleSku,
  updateStock,
  validateStockOut,
} from './rules'

const receiver = {
  receive_name: '陈晓',
  receive_phone: '13800138000',
  receive_province: '广东省',
  receive_city: '广州市',
  receive_area: '天河区',
  receive_address: '体育西路66号',
}

/**
 * One goods with a SKU per count. Ids run from 11, and all share the code A, so a code alone
 * doesn't identify a SKU.
 */
const stockOf = (...counts: number[]) => [
  {
    goods_id: 1,
    goods_sn: 'N1',
    thumb_url: '',
    sku_list: counts.map((count, at) => ({ sku_id: 11 + at, goods_id: 1, sku_code: 'A', price: 9, count })),
  },
]
const asked = (apply_num: number, user_sku_id = 11) => ({
  sku_code: 'A',
  user_goods_id: 1,
  user_sku_id,
  apply_num,
})

// Steps are taps ('tick') or typed quantities, starting from 12 pieces in stock. The last column
// is the quantity sent, or undefined if the SKU must not be in the body. A typed 0 must not end
// the editing, since 10 becomes 20 by way of 0.
test.each<[string, ('tick' | number)[], number | undefined]>([
  ['a tick requests the whole stock', ['tick'], 12],
  ['a quantity ticks the SKU', [5], 5],
  ['a second tap unticks', ['tick', 'tick'], undefined],
  ['a third tap restores the quantity', [5, 'tick', 'tick'], 5],
  ['10 is changed to 20, with 0 in between', [10, 0, 20], 20],
  ['a SKU with quantity 0 is not sent', ['tick', 0], undefined],
  ['a tick after 0 requests the whole stock again', ['tick', 0, 'tick'], 12],
])('request body of a stock-out: %s', (_, steps, apply_num) => {
  const goods = stockOutGoods(stockOf(12))
  const [sku] = goods[0].sku_list
  for (const step of steps)
    if (step === 'tick') toggleSku(sku)
    else setSkuNumber(sku, step)

  expect(isRequested(sku)).toBe(apply_num !== undefined)
  // The phone number goes in with spaces around it and has to come out without them.
  expect(
    stockOutBody(fromConsignee({ ...receiver, receive_phone: ' 13800138000 ' }), 301, goods, '急'),
  ).toEqual({
    ...receiver,
    supplier_id: 301,
    supplier_type: 1,
    apply_note: '急',
    detail_list: apply_num ? [asked(apply_num)] : [],
  })
})

test('the pieces of a saved application are available besides the stock, and each line ticks one SKU', () => {
  const lines = [3, 2].map((apply_num) => ({ sku_code: 'A', apply_num }))
  const goods = stockOutGoods(stockOf(0, 4, 7), lines)
  // Both lines have code A, so the first takes SKU 11 and the second SKU 12. The maximum is stock
  // plus saved pieces: 0 + 3 = 3 and 4 + 2 = 6. The third SKU has no line and keeps its 7.
  expect(goods[0].sku_list.map((sku) => [isRequested(sku), sku.apply_num, maxPieces(sku)])).toEqual([
    [true, 3, 3],
    [true, 2, 6],
    [false, 0, 7],
  ])
  const body = stockOutBody(fromConsignee(receiver), 301, goods, '')
  expect(body.detail_list).toEqual([asked(3), asked(2, 12)])
})

test('the present stock limits what was entered, and keeps the rest', () => {
  const goods = stockOutGoods(stockOf(9, 9, 9, 9), [{ sku_code: 'A', apply_num: 2 }])
  const skus = goods[0].sku_list
  for (const [at, pieces] of [9, 5, 4].entries()) setSkuNumber(skus[at], pieces)
  // The last two are sold out, and no longer listed.
  updateStock(goods, stockOf(1, 7))
  // The first SKU may have 1 in stock plus its 2 saved pieces, so 9 drops to 3. The second keeps
  // its 5, as 7 are left. SKUs missing from the new stock fall to 0 and are no longer requested.
  expect(skus.map((sku) => [sku.count, sku.apply_num])).toEqual([
    [1, 3],
    [7, 5],
    [0, 0],
    [0, 0],
  ])
  expect(skus.map(isRequested)).toEqual([true, true, false, false])
})

test('a saved line that is out of stock has to be unticked before the form can be sent', () => {
  const address = fromConsignee(receiver)
  // No SKU has code B, so that line gets a ticked row of its own, placed first. Unticking index 0
  // therefore clears the error, while the line for A stays requested.
  const goods = stockOutGoods(stockOf(4), [
    { sku_code: 'A', apply_num: 1 },
    { sku_code: 'B', apply_num: 5 },
  ])
  expect(validateStockOut(address, goods)).toBe('有商品规格已无库存，请先取消勾选！')
  toggleSku(goods[0].sku_list[0])
  expect(validateStockOut(address, goods)).toBe('')
})
