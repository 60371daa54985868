// @vitest-environment jsdom
/** A record that a page has stored for the next one may have odd fields, too, as it comes from a reply. */
import { expect, test } from 'vitest'
import { $user } from '@/project/user'
import { openApp } from '@/testing/app'

const line = { goods_id: 1, sku_id: 2, outer_sku_id: 7, goods_spec: null, goods_count: '2', gl_info: null }

test.each<[string, string, () => Promise<void>, Record<string, number>, string]>([
  [
    'goods without pictures',
    '/pages/goods/details/image/image',
    () => $user.saveGoodsDetails({ id: 1, goods_image: null, image_desc: [null, { url: 'a' }] } as object),
    {},
    '详情图',
  ],
  [
    'an order with an empty line',
    '/pages/e-commerce/dropshipping/order/splitOrder/splitOrder',
    () => $user.saveDropShippingOrderItemContent({ order_sn: 5, items: { 0: null, 1: line } } as object),
    { platform: 4, order: 5 },
    '编码:7',
  ],
  [
    'a line without its binding',
    '/pages/e-commerce/dropshipping/order/bindGoods/bindGoods',
    () => $user.saveDropShippingOrderGoodsContent(line),
    { platform: 4, shopId: 1, type: 1 },
    '7',
  ],
])('the next page shows %s', async (_name, route, before, query, text) => {
  const app = await openApp(route as never, { query, before })
  await expect.poll(app.text).toContain(text)
  expect(document.querySelectorAll('.page-broken, .zr-rows__broken')).toHaveLength(0)
})
