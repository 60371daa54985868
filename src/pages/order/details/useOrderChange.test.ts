// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { $api } from '@/project/api'
import type { AreaPrice, CourierItem } from '@/project/records/courier'
import type { OrderGoodsItem } from '@/project/records/order'
import { exchangeDifference } from '@/project/records/orderRules'
import { openApp, server } from '@/testing/app'
import { courierChoices } from './resetCourier/courierChoices'

const id = '861204573920181011'
const COURIER = '/pages/order/details/resetCourier/resetCourier'

// In the first row the discounted price counts: 20 + 1 instead of 25 is 4 less for each of 2
// pieces, so -8. A discounted price of '0.00' means none, so the second row compares 26 with 25 +
// 1. The third costs 0.1 more for each of 3 pieces.
test.each([
  [25, 0, 2, { price: 30, goods_discount: 20, additional_price: 1 }, -8],
  [25, 1, 2, { price: '26.00', goods_discount: '0.00' }, 0],
  [0.1, 0.2, 3, { price: '0.40' }, 0.3],
])(
  'exchanging a line at %d + %d with %d pieces for %j costs %d',
  (product_price, additional_price, product_count, sku, expected) => {
    // `toBe` demands the exact number, so the rounding errors of binary fractions such as 0.1 +
    // 0.2 must not get through.
    expect(exchangeDifference({ product_price, additional_price, product_count }, sku)).toBe(expected)
  },
)

/**
 * Leaves 3 - 1 = 2 pieces to charge the service fee for. The user has already paid 8 + 2 = 10
 * yuan.
 */
const order = {
  item: [{ product_count: 3, refund_product_count: 1 } as OrderGoodsItem],
  wp_id: 9,
  paitai: 1,
  shipping_money: 8,
  service_money: 2,
}
/**
 * These amounts are in hundredths of a yuan, and `yf` includes the service price: (1200 - 200) /
 * 100 gives the courier price of 10.
 */
const courier = { id: 1, courier_id: 5, code: 'ZTO', yf: 1200, service_price: 200 } as CourierItem
/**
 * Area prices are texts in yuan, and again include the service price: 6.70 - 0.6 = 6.1.
 */
const price = {
  courier_id: 5,
  courier_code: 'ZTO',
  courier_price: '6.70',
  service_price: '0.6',
  status: 1,
} as AreaPrice

// At the site price, 10 + 2 * 2 - 10 yuan already paid = 4. At the area price, 6.1 + 2 * 0.6 - 10
// = -2.7, a refund. The row with 'DY' puts the wrong line first, so that taking the company's
// first price instead of the one with the same code would show.
test.each<[string, Partial<CourierItem>, AreaPrice[], object]>([
  ['at the site price', {}, [], { courier_price: 10, service_money: 4, difference: 4, refusal: '' }],
  ['at the area price', {}, [price], { courier_price: 6.1, service_money: 1.2, difference: -2.7 }],
  [
    'beside another line of its company',
    {},
    [{ ...price, courier_code: 'DY', courier_price: 1 }, price],
    { difference: -2.7 },
  ],
  ['that is the current one', { id: 9 }, [], { refusal: '原快递不可选' }],
  ['of other platforms', { is_scene: 1, pt_list: [4, 6] }, [], { refusal: '原订单平台无法使用该快递' }],
  ['that alone has no area price', { courier_id: 6 }, [price], { refusal: '该快递暂无当前地区的报价' }],
  [
    'that does not deliver to the region',
    {},
    [{ ...price, status: 0, error_msg: '停发' }],
    { refusal: '停发' },
  ],
])('a courier %s', (_, changes, prices, expected) => {
  // Each row names only the fields it is about, but the array must hold exactly one courier.
  expect(courierChoices(order, [{ ...courier, ...changes }], prices)).toMatchObject([expected])
})

test('without area prices the couriers can still be chosen; without couriers the failure panel shows', async () => {
  // Only the request for area prices fails. `courierChoices` then gets an empty list and falls
  // back to the site's prices.
  server.fail('getWpYfListSite')
  const app = await openApp(COURIER, { query: { id } })
  await app.tap('顺丰速运')
  // The first digit must not be 0, so a courier whose price was lost and counted as nothing would
  // not pass.
  expect(app.texts('[data-test=difference]')[0]).toMatch(/^需补差价:\s*￥[1-9]/)

  // The request succeeds here, but an empty list has to be treated like a failure, as there is
  // nothing to choose from.
  server.reply('getWpListSite', [])
  const empty = await openApp(COURIER, { query: { id } })
  expect(empty.toast()).toBe('快递列表获取失败！')
  expect(empty.text()).toContain('重新刷新')
})

test('an address can be taken from the address book, and the previous page is told of the change', async () => {
  const reloadDatas = vi.fn()
  const app = await openApp('/pages/order/details/resetAddress/resetAddress', {
    query: { id },
    events: { reloadDatas },
    real: /shippingAddress/,
  })
  // The form is still empty, so this tap must only tell what is missing.
  await app.tap('确认修改')
  expect(app.toast()).toBe('请输入收件人名字！')
  await app.tap('地址簿获取')
  await app.tap('陈晓')
  // Typed after the address was picked, so that it has to replace the number from the address
  // book. The blanks must be gone in the saved order.
  await app.type('手机号', ' 13900001111 ')
  await app.tap('确认修改')
  await expect.poll(() => reloadDatas).toHaveBeenCalledOnce()
  expect((await $api.order.loadOrderDetails({ order_id: id })).data).toMatchObject({
    shipping_name: '陈晓',
    mobile: '13900001111',
    city: '广州市',
  })
})

test('a gift is chosen with its first SKU, and the order becomes a gift order', async () => {
  const app = await openApp('/pages/order/details/resetGiftOrder/resetGiftOrder', { query: { id } })
  await app.wrapper.get('.goods-tile').trigger('click')
  await app.tap('确认修改')
  expect(await app.answer('确定')).toContain('确定是否将该订单修改为礼品单进行发货？')
  expect(app.toast()).toBe('改礼品单完成！')
  // Read back from the server, since the toast alone doesn't prove that the order was changed.
  expect((await $api.order.loadOrderDetails({ order_id: id })).data.deliver_type).toBe(9)
})

test('after a change without a reply, a dialog leads to the order, which is reloaded', async () => {
  const app = await openApp('/pages/order/details/details', { query: { id }, real: /resetGiftOrder/ })
  await app.tap('转礼品单')
  await app.wrapper.get('.goods-tile').trigger('click')
  // The server still carries out the change; only its reply is lost. That is why the details can
  // show the new delivery type at the end, after a reload.
  server.lose('editOrderToGift')
  await app.tap('确认修改')
  await app.answer('确定')
  expect(await app.answer('查看订单')).toContain('可能已提交成功')
  await expect.poll(app.top).toMatchObject({ route: 'pages/order/details/details' })
  await expect.poll(app.text).toContain('转礼品代发')
})

// The question about a repeated request belongs to the same change only. Another line is another
// change, so the usual confirmation must appear.
test('after an exchange without a reply, that of another line is sent without a question', async () => {
  const app = await openApp('/pages/order/details/details', { query: { id }, real: /resetGoods/ })
  async function exchange(line: number): Promise<void> {
    await app.tap('换货', { nth: line })
    await app.type('请输入店铺货号', 'M4-4702')
    await app.tap('点击查找')
    await app.wrapper.get('.goods-tile').trigger('click')
    await app.tap('点击修改')
    await app.tapInTurn('确定', '确认修改')
  }
  server.lose('editOrderDetail')
  await exchange(0)
  await app.answer('确定')
  await app.answer('知道了')
  await app.back()
  await exchange(1)
  expect(await app.answer('确定')).toContain('确定是否使用该替换商品进行发货？')
  // Both requests have gone out: the lost one for the first line and the one for the second.
  expect(app.sent('editOrderDetail')).toHaveLength(2)
})

test("without the order's goods line the exchange page loads nothing", async () => {
  // The query has the order and the site but not the line to exchange. The page must then neither
  // ask for shops nor offer the button.
  const app = await openApp('/pages/order/details/resetGoods/resetGoods', { query: { id, site: 1 } })
  expect([app.sent('getAllShop'), app.text().includes('确认修改')]).toEqual([[], false])
})
