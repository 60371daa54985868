import { expect, test } from 'vitest'
import { fromConsignee } from '@/components/address/receiver'
import { offered, setSkuNumber, stockOutBody, toggleSku } from './rules'

const receiver = {
  receive_name: '陈晓',
  receive_phone: '13800138000',
  receive_province: '广东省',
  receive_city: '广州市',
  receive_area: '天河区',
  receive_address: '体育西路66号',
}

test.each<[string, number, ('tick' | number)[], number | undefined]>([
  ['a tick takes the whole stock', 12, ['tick'], 12],
  ['a tick keeps a number', 12, [5, 'tick'], 5],
  ['a number alone does not tick', 12, [5], undefined],
  ['a second tap unticks', 12, ['tick', 'tick'], undefined],
  ['0 unticks for good', 12, ['tick', 0, 3], undefined],
  ['a tick after 0 takes all again', 12, ['tick', 0, 'tick'], 12],
  ['nothing in stock', 0, ['tick'], undefined],
  ['less than nothing', -2, ['tick'], undefined],
])('the body of a stock-out: %s', (_, count, steps, apply_num) => {
  const sku_list = [{ sku_id: 11, goods_id: 1, sku_code: 'A', price: 9, count }]
  const goods = offered({ goods_id: 1, goods_sn: 'N1', thumb_url: '', sku_list })
  const [sku] = goods.sku_list
  for (const step of steps)
    if (step === 'tick') toggleSku(sku)
    else setSkuNumber(sku, step)

  expect(sku.checked).toBe(apply_num !== undefined)
  expect(stockOutBody(fromConsignee(receiver), 301, [goods], '急')).toEqual({
    ...receiver,
    supplier_id: 301,
    supplier_type: 1,
    apply_note: '急',
    detail_list: apply_num ? [{ sku_code: 'A', user_goods_id: 1, user_sku_id: 11, apply_num }] : [],
  })
})
