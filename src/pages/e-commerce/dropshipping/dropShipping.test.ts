// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { callForegroundHooks } from '@/platform/pages/hooks'
import { platformCode } from '@/project/records/platforms'
import { $user } from '@/project/user'
import { openApp, server, type Screen } from '@/testing/app'
import { douyinOrderNo } from '@/testing/demo'

const LIST = '/pages/e-commerce/dropshipping/order/order'
const SHOPS = '/pages/e-commerce/dropshipping/shopManagement/shopManagement'
const real = /dropshipping|submitOrder/

const openList = () =>
  openApp(LIST, {
    query: { platform: platformCode.douyin, skugl: 1 },
    real,
    before: () => $user.saveCacheTime('submitOrder_brand_prompt', 60),
  })

/**
 * Searches by order number, so the result is undefined once the order has left the list; tests
 * rely on that.
 */
const card = (app: Screen, serial: number) =>
  app.wrapper.findAll('.drop-order-cell').find((one) => one.text().includes(douyinOrderNo(serial)))
const tick = (app: Screen, serial: number) => card(app, serial)!.get('[role=checkbox]').trigger('click')
/**
 * The attribute is text: compare with `'true'`, not with a boolean.
 */
const isTicked = (app: Screen, serial: number) =>
  card(app, serial)!.get('[role=checkbox]').attributes('aria-checked')

// Order 3 is bound and shows its site, while order 1 still asks for goods, so not every line is
// bound.
test('a line with an outer code is bound automatically, at the site that the code names', async () => {
  const app = await openList()
  expect(server.requests('sysSetSkuGl').map(({ headers }) => headers.site)).toEqual(['www', 'www'])
  expect(card(app, 3)!.text()).toContain('广州站')
  expect(card(app, 1)!.text()).toContain('还未设置代发商品')
})

test('a merged row is suspended with one request for each order; after a partial failure the list refreshes', async () => {
  const app = await openList()
  // The refusal meets the first of the two requests: order 4 stays in the list and order 5 goes.
  server.refuse('setGqStatus', { msg: '平台繁忙' })
  await app.tap('挂起订单', { near: '已合并订单' })
  await app.answer('确定')
  expect(app.sent('setGqStatus')).toMatchObject([
    { order_sn: douyinOrderNo(4) },
    { order_sn: douyinOrderNo(5) },
  ])
  expect([app.toast(), Boolean(card(app, 4)), Boolean(card(app, 5))]).toEqual([
    '该订单内部分订单挂起成功！',
    true,
    false,
  ])
})

test('when one of two orders is refused, the created one leaves the list, is not sent again, and is paid with the other', async () => {
  const app = await openList()
  await tick(app, 3)
  await tick(app, 6)
  await app.tap('前往代发')
  await expect.poll(app.text).toContain('代发利润总和')
  // Order 3 is sent first and gets the refusal, order 6 is then created. Hence the sequence 3, 6,
  // 3 below: the second attempt sends order 3 alone.
  server.refuse('setDf', { msg: '库存不足' })
  await app.tap('立即支付')
  expect(app.dialog()).toMatch(/当前下单成功:1\s+下单失败:1/)
  await app.back()
  expect([isTicked(app, 3), card(app, 6)]).toEqual(['true', undefined])

  await app.tapAgain('立即支付')
  expect(app.sent('setDf')).toMatchObject(
    [3, 6, 3].map((serial) => ({ order_sns: [douyinOrderNo(serial)], refund_address_id: 9001 })),
  )
  // Order 6 from the first attempt and order 3 from the second are paid together.
  expect($user.getPaymentOrderContent()?.list).toHaveLength(2)
})

test('an order at a loss needs a confirmation, and a missing after-sales address can be ignored', async () => {
  const app = await openList()
  // With no address in the reply, the page asks before ordering, and ignoring that leaves
  // `refund_address_id` empty.
  server.reply('mrvPtShopRefundAddress/getList', [])
  await app.tap('代发', { near: `订单号: ${douyinOrderNo(10)}` })
  expect(await app.answer('确定')).toContain('正在申请售后')
  await app.tap('立即支付')
  await app.answer('暂时忽略')
  await app.tap('3天不再提示')
  // Ticking the box alone orders nothing; the order goes out with the confirmation after it.
  expect(app.sent('setDf')).toEqual([])
  await app.tap('确定')
  expect(app.sent('setDf')).toMatchObject([{ refund_address_id: '' }])
  expect($user.getCacheTime('dropOrder_loss_prompt')).toBe(true)
})

test('when the first prices fail to load, the button of the failure panel loads the page', async () => {
  const app = await openList()
  // The failure applies to one request, so the reload gets its prices.
  server.fail('getWpYfListSite')
  await app.tap('代发', { near: `订单号: ${douyinOrderNo(3)}` })
  expect([app.text().includes('立即支付'), app.isMasked()]).toEqual([false, false])
  await app.tap('重新加载')
  expect(app.text()).toContain('立即支付')
})

test('gifts are ordered in place of the goods, for the amount shown', async () => {
  const app = await openList()
  await tick(app, 1)
  await app.tap('礼品代发')
  await app.tap('立即支付')
  expect(app.toast()).toBe('当前有订单未选择代发礼品！')
  await app.tap('批量设置', { nth: 0 })
  await app.tap('增加')
  // Read before paying, to compare what the user saw with the amount handed to the payment.
  const [shown] = app.texts('[data-test=total]')
  await app.tapAgain('立即支付')
  expect(app.sent('setDf')).toMatchObject([
    { is_lpdf: 1, deliver_type: 1, items: [{ product_count: 2, out_order_sn: '' }] },
  ])
  expect(`￥${Number($user.getPaymentOrderContent()?.payment_amount).toFixed(2)}`).toBe(shown)
})

test("when one shop's settings fail to load the others still show, and saved settings appear on the shop's card", async () => {
  server.fail('getShopConfig')
  const app = await openApp(SHOPS, { query: { platform: platformCode.douyin }, real })
  // Only the first of the three shops lacks its settings: one failed request must not empty the
  // other cards.
  expect(app.texts('.summary').map((text) => text.includes('检查服务'))).toEqual([false, true, true])
  await app.tap('设置默认代发配置', { nth: 1 })
  await app.type('代发备注', '别放价格单')
  await app.tap('确认修改')
  await app.back()
  await expect.poll(() => app.texts('.summary')[1]).toContain('别放价格单')
  expect(app.sent('setShopConfig')).toMatchObject([{ shop_id: '42', pt_remark: '别放价格单' }])
})

/**
 * For each case, the `is_check_goods` and `pt_remark` that the order must carry.
 */
const settings = { new: [2, '别放价格单'], former: [1, '已转代发'] }
// Only a plain refusal brings the former settings back. While the saving is pending, or its reply
// is lost, the order goes by what the user entered, since the server may have stored it.
test.each<[keyof typeof settings, string, () => unknown]>([
  ['new', 'they are saved', () => {}],
  ['new', 'they are still being saved', () => server.hold('setShopConfig')],
  ['new', 'the reply was lost', () => server.lose('setShopConfig')],
  ['former', 'they are refused', () => server.refuse('setShopConfig', {})],
])("an order has its shop's %s settings when %s", async (which, _, prepareSaving) => {
  const app = await openList()
  await app.tapBarButton()
  await app.tap('设置默认代发配置', { nth: 0 })
  await app.tap('检查服务', { nth: 0 })
  await app.tap('精细检查')
  await app.tap('确定')
  await app.type('代发备注', '别放价格单')
  prepareSaving()
  await app.tap('确认修改')
  // Twice, from the shop's settings to the shops and on to the list of orders.
  await app.back()
  await app.back()
  await app.tap('代发', { near: `订单号: ${douyinOrderNo(6)}` })
  await expect.poll(app.text).toContain('代发利润总和')
  await app.tap('立即支付')
  expect(app.sent('setDf').map((order) => [order.is_check_goods, order.pt_remark])).toEqual([settings[which]])
})

// Ten hours away make the prices stale, one minute does not; the last column is the time in
// minutes.
test.each([
  ['hours', true, 600],
  ['a minute', false, 1],
])('who returns after %s loads the prices again: %s', async (_, isPresent, minutes) => {
  const app = await openList()
  callForegroundHooks(false)
  // From here on each `sku_price` in a reply is 98.7, a mark that reaches the order only if prices
  // are loaded after the return.
  server.distort = (content) =>
    JSON.parse(
      JSON.stringify(content, (name, value: unknown) => (name === 'sku_price' ? 98.7 : value)),
    ) as object
  // Bound before the spy replaces `Date.now`; otherwise the mock would call itself without end.
  const now = Date.now.bind(Date)
  // The clock is moved, not stopped: 600 minutes add 36,000,000 ms to the running time.
  vi.spyOn(Date, 'now').mockImplementation(() => now() + minutes * 60_000)
  callForegroundHooks(true)
  await app.settle()
  await app.tap('代发', { near: `订单号: ${douyinOrderNo(6)}` })
  const ordered = JSON.stringify($user.getSubmitOrderContent(platformCode.douyin))
  expect(ordered.includes('"sku_price":98.7')).toBe(isPresent)
})

test('an after-sales address is assigned to a site once one is chosen', async () => {
  const app = await openApp(SHOPS, { query: { platform: platformCode.douyin }, real })
  await app.tap('设置站点关联配置', { nth: 0 })
  await app.tap('点击修改', { nth: 1 })
  // Nothing is chosen yet, so the first confirmation gives a message and sends no request.
  await app.tap('确 定')
  expect([app.toast(), app.sent('RefundAddress/add')]).toEqual(['请选择售后地址！', []])
  await app.tap('陈晓')
  await app.tap('确 定')
  expect(app.sent('RefundAddress/add')).toMatchObject([{ site_id: 2, type: 2, pt_address_id: 9003 }])
  expect(app.text()).toContain('体育西路')
})

test('of two addresses for a site the settings show the one that orders send', async () => {
  const app = await openApp(SHOPS, { query: { platform: platformCode.douyin }, real })
  // Both records are for shop 41 and site 1, so just one can apply; the settings show the first,
  // with id 1.
  const addresses = ['甲', '乙'].map((pt_address_name, at) => ({
    id: at + 1,
    shop_id: 41,
    site_id: 1,
    pt_address_id: at + 1,
    pt_address_name,
  }))
  server.reply('mrvPtShopRefundAddress/getList', addresses)
  await app.tap('设置站点关联配置', { nth: 0 })
  expect([app.text().includes('甲'), app.text().includes('乙')]).toEqual([true, false])
})
