/*
 * Checks the stock-in rules as plain functions, without a page or server. Small builders make
 * valid SKUs, goods lines and forms, and each test overrides just what it is about. The cases
 * follow an application both ways: from form to validation and request body, and from saved lines
 * back to goods and SKU rows.
 */
import { expect, test } from 'vitest'
import {
  goodsOf,
  newForm,
  skusOf,
  stockInBody,
  validateStockIn,
  type StockInForm,
  type StockInGoodsLine,
  type StockInSku,
} from './rules'

/**
 * Has both a unit price and a total, so a body shows which of them `storeType` lets through.
 */
const sku = (own: Partial<StockInSku> = {}): StockInSku => ({
  sku_id: 11,
  sku_code: 'A',
  checked: true,
  storeType: 0,
  apply_num: '5',
  shop_price: '9.90',
  shop_total_price: '60',
  ...own,
})
const line = (sku_list = [sku()], state: StockInGoodsLine['state'] = 'ready'): StockInGoodsLine => ({
  goods: { id: 1 },
  state,
  error: '',
  sku_list,
})
const form = (own: Partial<StockInForm> = {}): StockInForm => ({
  ...newForm(),
  couriers: [{ no: 'YT1' }],
  ...own,
})
const sent = (apply_num: unknown, shop_price: unknown, shop_total_price: unknown) => ({
  user_sku_id: 11,
  sku_code: 'A',
  apply_num,
  shop_price,
  shop_total_price,
})

// The expected lines come from `amountsOf`: a unit price sends total 0, and a total without a
// saved line sends quantity and price 0. '1,280.00' becomes 1280, and a lone '.' becomes 0.
test.each<[string, Partial<StockInSku>, object[]]>([
  ['quantity as typed, unit price as a number', {}, [sent('5', 9.9, 0)]],
  ['only the total, as a number', { storeType: 1, shop_total_price: '1,280.00' }, [sent(0, 0, 1280)]],
  ['nothing entered', { apply_num: 0, shop_price: '' }, [sent(0, 0, 0)]],
  ['a price that is only a decimal point', { shop_price: '.' }, [sent('5', 0, 0)]],
  ['not ticked', { checked: false }, []],
])('the request body has the same SKU lines for both price types: %s', (_, own, detail_list) => {
  // The batch total is always filled in, but must be sent as 0 unless the price type is 2. The SKU
  // lines must not depend on that type.
  for (const [priceType, shop_total_price] of [
    [1, 0],
    [2, 88.5],
  ])
    expect(stockInBody(301, form({ priceType, batchTotal: 88.5, note: ' 急 ' }), [line([sku(own)])])).toEqual(
      {
        supplier_id: 301,
        courier_no: ['YT1'],
        apply_note: ' 急 ',
        shop_total_price_type: priceType,
        shop_total_price,
        detail_list,
      },
    )
})

test('blank courier rows are left out', () => {
  const couriers = ['', ' YT1 ', ' ', 'YT2'].map((no) => ({ no }))
  expect(stockInBody(301, form({ couriers }), []).courier_no).toEqual(['YT1', 'YT2'])
})

/**
 * Rows with nothing but spaces count as no courier number.
 */
const blank = form({ couriers: [{ no: '' }, { no: ' ' }] })
// The first rows break several rules at once, which fixes the order of the checks. Failed goods
// win over loading ones, even when they come later in the list.
test.each<[string, Parameters<typeof validateStockIn>]>([
  ['请选择供应商！', [false, blank, []]],
  ['请填写快递单号！', [true, blank, []]],
  ['请添加商品！', [true, form(), []]],
  ['有商品加载失败，请重新加载或删除！', [true, form(), [line([], 'loading'), line([], 'failed')]]],
  ['商品加载中，请稍候！', [true, form(), [line(), line([], 'loading')]]],
  ['有商品规格已删除，请先取消勾选！', [true, form(), [line([sku({ isDeleted: true })])]]],
  ['', [true, form(), [line([sku({ checked: false, isDeleted: true })])]]],
])('validation returns "%s"', (text, input) => expect(validateStockIn(...input)).toBe(text))

test('saved lines are matched with goods and SKUs, whether ids and amounts are numbers or texts', () => {
  // SKU 21 has two lines and gets two rows, 23 was saved with a total, and 20 no longer exists, so
  // its row comes first. 22 has no line and stays unticked at the goods' price.
  const saved = [
    { user_goods_id: 2, user_sku_id: '21', apply_num: 3, shop_price: '8.00', shop_total_price: '0.00' },
    { user_goods_id: 2, user_sku_id: 21, apply_num: 5, shop_price: 7, shop_total_price: 0 },
    { user_goods_id: '2', user_sku_id: 23, apply_num: 0, shop_price: 0, shop_total_price: '40.00' },
    { user_goods_id: 2, user_sku_id: 20, apply_num: 50, shop_price: 1, shop_total_price: 0 },
  ]
  const skus = [21, 22, 23].map((sku_id) => ({ sku_id, sku_code: '', price: '9.50' }))
  // Goods 2 appear four times, once as the text '2', and must be listed once, in the order of
  // first appearance.
  expect(goodsOf([...saved, { ...saved[0], user_goods_id: 1 }])).toEqual([{ id: 2 }, { id: 1 }])
  expect(skusOf(skus, saved)).toMatchObject([
    { checked: true, sku_code: '规格已删除', isDeleted: true, apply_num: 50 },
    { checked: true, storeType: 0, apply_num: 3, shop_price: '8.00' },
    { checked: true, storeType: 0, apply_num: 5, shop_price: 7 },
    { checked: false, storeType: 0, apply_num: 0, shop_price: '9.50' },
    { checked: true, storeType: 1, shop_total_price: '40.00' },
  ])
  expect(skusOf(skus)).toMatchObject(Array(3).fill({ checked: true, apply_num: 0, shop_price: '9.50' }))
})
