// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { hideAllMasks } from '@/platform/pages/mask'
import { $api } from '@/project/api'
import { deliverType, orderStatus } from '@/project/records/order'
import { $user } from '@/project/user'
import { open, openApp, server, type Screen } from '@/testing/app'
import { douyinOrderNo, pickAddress } from '@/testing/demo'

const PAYMENT = 'pages/order/payOrder/payOrder'
const CREATE = 'saveOrderV2'
const LIST = 'mrvOrder/getList'
const BOOTS = '酒红,35'

const unpaid = async () =>
  (await $api.order.loadOrderList({ page: 1, limit: 60, order_status: orderStatus.unpaid })).data

/** From the cart, where one line is ticked, to the order form with its receiver. */
async function openOrder(): Promise<Screen> {
  const app = await openApp('/pages/shopCart/shopCart', {
    real: /submitOrder/,
    before: () => $user.saveCacheTime('submitOrder_brand_prompt', 60),
  })
  await app.wrapper.find(`[role=checkbox][aria-label="${BOOTS}"]`).trigger('click')
  await app.tap('结算(1)')
  await pickAddress(app, '收藏地址', '林婉清')
  return app
}

test('an order whose reply was lost is found among the unpaid ones, and is paid with the server’s amount', async () => {
  const app = await openOrder()
  const before = (await unpaid()).length
  server.lose(CREATE)
  await app.tap('立即支付')
  await expect.poll(() => app.top().route).toBe(PAYMENT)
  const [newest, ...others] = await unpaid()
  expect([others.length, app.sent(CREATE).length, app.sent('cart/delNew').length]).toEqual([before, 1, 1])
  expect($user.getPaymentOrderContent()).toEqual({
    list: [newest.id],
    payment_amount: newest.payment_money,
  })
})

test('one that can’t be found may have been created: the user can look, and it is sent again only on request', async () => {
  const app = await openOrder()
  server.reply(CREATE, { payment_money: 100 }, 2)
  await app.tap('立即支付')
  await expect.poll(app.dialog, { timeout: 6000 }).toMatch(/结果未知:1.*可能已下单成功/s)
  await app.answer('返回')
  expect(app.texts('.submit-order-item')[0]).toContain('结果未知')

  const release = server.hold(LIST)
  await app.tapAgain('立即支付')
  // As after a return to the app.
  hideAllMasks()
  await app.tap('生成订单')
  expect(app.toast()).toBe('订单正在提交，请稍候！')
  release()
  expect(await app.answer('跳过')).toContain('确定要再次提交吗？')
  expect(app.sent(CREATE)).toHaveLength(1)
  await app.answer('返回')

  await app.tapAgain('立即支付')
  await app.answer('再次提交')
  await expect.poll(app.dialog, { timeout: 6000 }).toContain('结果未知:1')
  expect(app.sent(CREATE)).toHaveLength(2)
  await app.answer('查看订单')
  expect(app.top()).toEqual({ route: 'pages/order/list/list', query: { type: '1' } })
}, 20_000)

test('an order that turns up later is not sent again', async () => {
  const app = await openOrder()
  server.lose(CREATE)
  server.fail(LIST, 2)
  await app.tap('立即支付')
  await expect.poll(app.dialog, { timeout: 6000 }).toContain('结果未知:1')
  await app.answer('返回')
  await app.tapAgain('立即支付')
  await expect.poll(() => app.top().route).toBe(PAYMENT)
  expect(app.sent(CREATE)).toHaveLength(1)
}, 20_000)

test('what was made from a form that has changed since is not taken for the new order', async () => {
  const app = await openOrder()
  server.lose(CREATE)
  server.fail(LIST, 2)
  await app.tap('立即支付')
  await expect.poll(app.dialog, { timeout: 6000 }).toContain('结果未知:1')
  await app.answer('返回')
  await pickAddress(app, '收藏地址', '陈晓')
  await app.tapAgain('立即支付')
  expect(await app.answer('再次提交')).toContain('可能已下单成功')
  await expect.poll(() => app.top().route).toBe(PAYMENT)
  const [newest] = await unpaid()
  expect($user.getPaymentOrderContent()?.list).toEqual([newest.id])
  expect(app.sent(CREATE)).toMatchObject([{ shipping_name: '林婉清' }, { shipping_name: '陈晓' }])
}, 20_000)

test('the same order that another page has created meanwhile is not taken for this one', async () => {
  const app = await openOrder()
  const release = server.hold(CREATE)
  await app.tap('立即支付')
  await app.back()
  await open('/pages/order/submitOrder/submitOrder')
  await pickAddress(app, '收藏地址', '林婉清')
  release()
  await app.settle()
  server.fail(CREATE)
  await app.tap('立即支付')
  await expect.poll(app.dialog, { timeout: 6000 }).toContain('结果未知:1')
}, 20_000)

test('whoever leaves meanwhile hears how it ended, and the cart no longer offers what was ordered', async () => {
  const app = await openOrder()
  const release = server.hold(CREATE)
  await app.tap('立即支付')
  // An id may come as a number once and as a text the next time.
  server.distort = (content) =>
    JSON.parse(JSON.stringify(content).replace(/"id":(\d+)/g, '"id":"$1"')) as object
  await app.back()
  expect(app.toasts()).toContainEqual(expect.stringContaining('不要重复下单'))
  await app.tapAgain('结算(1)')
  expect(app.toasts().at(-1)).toBe('所选商品正在下单，请稍候！')
  release()
  await app.settle()
  expect([app.top().route, app.toasts().at(-1)]).toEqual([
    'pages/shopCart/shopCart',
    '已生成1单，请到待付款查看',
  ])
  expect(app.text()).not.toContain(BOOTS)
})

test('what was ordered is off the cart also when that can’t be loaded again', async () => {
  const app = await openOrder()
  await app.tap('立即支付')
  server.fail('cart/getList')
  await app.back()
  expect(app.top().route).toBe('pages/shopCart/shopCart')
  expect(app.text()).not.toContain(BOOTS)
})

test('the lines of an order without a reply go into a new form only on request', async () => {
  const app = await openOrder()
  server.reply(CREATE, { payment_money: 100 })
  await app.tap('立即支付')
  await expect.poll(app.dialog, { timeout: 6000 }).toContain('结果未知:1')
  await app.answer('返回')
  await app.back()
  await app.tapAgain('结算(1)')
  expect(await app.answer('取消')).toContain('可能已下单成功')
  expect(app.top().route).toBe('pages/shopCart/shopCart')
  await app.tapAgain('结算(1)')
  await app.answer('再次下单')
  expect(app.top().route).toBe('pages/order/submitOrder/submitOrder')
}, 20_000)

test('what was ordered but could not be taken off the cart is ordered again only on request', async () => {
  const app = await openOrder()
  server.fail('cart/delNew')
  await app.tap('立即支付')
  await app.back()
  await app.wrapper.find(`[role=checkbox][aria-label="${BOOTS}"]`).trigger('click')
  await app.tapAgain('结算(1)')
  expect(await app.answer('取消')).toContain('可能已下单成功')
  expect(app.top().route).toBe('pages/shopCart/shopCart')
})

test('left meanwhile, a refused order is told of too', async () => {
  const app = await openOrder()
  const release = server.hold(CREATE)
  server.refuse(CREATE, { msg: '库存不足' })
  await app.tap('立即支付')
  await app.back()
  release()
  await app.settle()
  expect(app.toasts().at(-1)).toBe('下单失败1单，请重新下单')
})

test('with an expired login the way to a new one opens over the form', async () => {
  const app = await openOrder()
  server.expireLogins()
  await app.tap('立即支付')
  await expect.poll(() => app.top().route).toBe('pages/account/login/password')
})

test('without its amount an order is not paid from here', async () => {
  const app = await openOrder()
  server.reply(CREATE, { order_id: '861204573920181001' })
  await app.tap('立即支付')
  expect([app.top().route, app.toasts().at(-1)]).toEqual([
    'pages/order/list/list',
    '订单金额获取失败，请到待付款订单支付！',
  ])
  expect($user.getPaymentOrderContent()).toBeUndefined()
})

test('a platform order that was ordered after the page was left is off the list', async () => {
  const app = await openApp('/pages/e-commerce/dropshipping/order/order', {
    query: { platform: 4 },
    real: /submitGiftOrder/,
  })
  const number = douyinOrderNo(1)
  await app.tap(`订单号: ${number}`)
  await app.tap('礼品代发')
  await app.tap('批量设置', { nth: 0 })
  const release = server.hold('setDf')
  server.lose('setDf')
  await app.tap('立即支付')
  await app.back()
  // Loaded again, the list still holds the order.
  await app.tap('店铺/同步')
  await app.tap('确 定')
  await app.tap(`订单号: ${number}`)
  await app.tapAgain('礼品代发')
  expect(app.toasts().at(-1)).toBe('所选订单正在下单，请稍候！')
  release()
  await expect.poll(app.toasts, { timeout: 6000 }).toContain('已生成1单，请到待付款查看')
  expect(app.text()).not.toContain(number)
  expect((await unpaid())[0]).toMatchObject({ deliver_type: deliverType.gift })
})
