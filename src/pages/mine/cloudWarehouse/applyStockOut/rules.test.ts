import { expect, test } from 'vitest'
import { fromConsignee } from '@/components/address/receiver'
import { isAsked, mostOf, offered, setSkuNumber, stockOutBody, stockOutFault, toggleSku } from './rules'

const receiver = {
  receive_name: '陈晓',
  receive_phone: '13800138000',
  receive_province: '广东省',
  receive_city: '广州市',
  receive_area: '天河区',
  receive_address: '体育西路66号',
}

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

test.each<[string, ('tick' | number)[], number | undefined]>([
  ['a tick takes the whole stock', ['tick'], 12],
  ['a number ticks', [5], 5],
  ['a second tap unticks', ['tick', 'tick'], undefined],
  ['a third one brings the number back', [5, 'tick', 'tick'], 5],
  ['10 is changed to 20 by way of 0', [10, 0, 20], 20],
  ['what is left at 0 is unticked', ['tick', 0], undefined],
  ['a tick after 0 takes all again', ['tick', 0, 'tick'], 12],
])('the body of a stock-out: %s', (_, steps, apply_num) => {
  const goods = offered(stockOf(12))
  const [sku] = goods[0].sku_list
  for (const step of steps)
    if (step === 'tick') toggleSku(sku)
    else setSkuNumber(sku, step)

  expect(isAsked(sku)).toBe(apply_num !== undefined)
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

test('a saved application has its pieces beside the stock, and each line ticks one SKU', () => {
  const lines = [3, 2].map((apply_num) => ({ sku_code: 'A', apply_num }))
  const goods = offered(stockOf(0, 4, 7), lines)
  expect(goods[0].sku_list.map((sku) => [isAsked(sku), sku.apply_num, mostOf(sku)])).toEqual([
    [true, 3, 3],
    [true, 2, 6],
    [false, 0, 7],
  ])
  const body = stockOutBody(fromConsignee(receiver), 301, goods, '')
  expect(body.detail_list).toEqual([asked(3), asked(2, 12)])
})

test('a saved line without any stock holds up the save until it is unticked', () => {
  const address = fromConsignee(receiver)
  const goods = offered(stockOf(4), [
    { sku_code: 'A', apply_num: 1 },
    { sku_code: 'B', apply_num: 5 },
  ])
  expect(stockOutFault(address, goods)).toBe('有商品规格已无库存，请先取消勾选！')
  toggleSku(goods[0].sku_list[0])
  expect(stockOutFault(address, goods)).toBe('')
})
