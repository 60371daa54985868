// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { newestArchivedMonth } from '@/components/order/archive'
import { appEvents } from '@/platform'
import { $api } from '@/project/api'
import { $user } from '@/project/user'
import { open, openApp, server } from '@/testing/app'
import { nearOrder, orderId } from '@/testing/demo'
import { tabs } from './tabs'

/**
 * The lists of all tabs use this request, so a test that counts it counts the loads of every tab.
 */
const LIST = 'mrvOrder/getList'
const openTab = (type: number) => openApp('/pages/order/list/list', { query: { type } })

test('a tab loads when it is first shown, and a new filter reloads only such tabs', async () => {
  const app = await openTab(4)
  await app.tap('待付款', { nth: 0 })
  // This tab was loaded at the opening, so going back to it must not send a third request.
  await app.tap('退款/售后', { nth: 0 })
  const first = { page: '1', limit: '60' }
  expect(app.sent(LIST)).toEqual([
    { ...first, re_status: '0' },
    { ...first, order_status: '1' },
  ])

  await app.tap('筛选')
  await app.type('请输入查找内容', '1001')
  await app.tap('确定')
  // Skips the two first loads. The array must match in length too, so a request from a tab that
  // was never shown would fail the test.
  await expect
    .poll(() => app.sent(LIST).slice(2))
    .toMatchObject([
      { order_status: '1', field: 'order_id', value: '1001' },
      { re_status: '0', value: '1001' },
    ])
})

test('a cancelled order disappears without a reload, and is not paid with the other selected ones', async () => {
  const app = await openTab(1)
  await app.tap('支付')
  expect(app.toast()).toBe('请选择要支付的订单！')
  await app.tap('全选')
  await app.tap('取消订单', nearOrder(1003))
  await app.answer()
  expect(app.text()).not.toContain(orderId(1003))
  // Still only the request of the opening, so the card was removed on the page itself.
  expect(app.sent(LIST)).toHaveLength(1)
  // Read after the cancellation and before the page is left, to be compared with the amount handed
  // over for payment.
  const shownSum = Number(app.texts('.zr-bottom-bar .zr-price')[0].replace('￥', ''))

  // The button ignores a second tap within a short time.
  await expect
    .poll(async () => app.top().route.includes('payOrder') || void (await app.tap('支付')), { timeout: 3000 })
    .toBe(true)
  const payment = $user.getPaymentOrderContent()
  // Sorted because the order of selection doesn't matter. 1003 was selected by '全选' too, but must
  // have left the selection when it was cancelled.
  expect(payment?.list.toSorted()).toEqual([1001, 1002, 2001, 2002, 2003].map(orderId))
  expect(payment?.payment_amount).toBe(shownSum)
})

test("orders with an unknown amount can't be paid, and are reloaded", async () => {
  const orders = await openTab(1).then(loadUnpaid)
  // Real rows with one amount removed. The reply is used up by the next opening, so the later
  // reload gets the true amounts again.
  server.reply(LIST, [{ ...orders[0], payment_money: null }, orders[1]])
  const app = await openTab(1)
  await app.tap('全选')
  expect(app.texts('.zr-bottom-bar .zr-price')).toEqual(['￥--'])
  await app.tap('支付', { near: '全选' })
  expect(app.toasts()).toContainEqual(expect.stringContaining('订单金额获取失败'))
  // Neither the pay page nor a stored payment may exist, or an order could be paid with a wrong
  // sum.
  expect([app.top().route, $user.getPaymentOrderContent()]).toEqual(['pages/order/list/list', undefined])
  await expect.poll(() => app.texts('.zr-bottom-bar .zr-price')).not.toContain('￥--')
})

test('after a cancellation without a reply the list reloads', async () => {
  const app = await openTab(1)
  // The server cancels the order, but the page doesn't learn it. Only a reload can make the order
  // disappear.
  server.lose('cancelOrder')
  await app.tap('取消订单', nearOrder(1001))
  await app.answer()
  expect(await app.answer('知道了')).toContain('可能已提交成功')
  await expect.poll(unpaidText).not.toContain(orderId(1001))
})

/**
 * Asks the server directly, past the list on the page. The tests above can use this constant
 * because they run after the whole module has been evaluated.
 */
const loadUnpaid = async () => (await $api.order.loadOrderList({ page: 1, limit: 60, order_status: 1 })).rows

/**
 * Reads the unpaid list alone, since `refreshWith` puts the same orders into the other lists as
 * well.
 */
const unpaidText = () => document.querySelector('[data-test=unpaid]')?.textContent

/** The lists of the other tabs are created one by one, after the first. */
async function openWithAllLists() {
  const app = await openTab(1)
  // Waits for all of them, because `refreshWith` prepares one reply per tab. With fewer lists,
  // replies would be left over for later requests.
  await expect.poll(() => document.querySelectorAll('.zr-list').length, { timeout: 5000 }).toBe(tabs.length)
  return app
}

/** Makes all lists refresh. The server returns these orders to each of them. */
function refreshWith(orders: object[]): void {
  server.reply(LIST, orders, tabs.length)
  appEvents.emit('updateOrderContentNotification', orderId(1011))
}

test('a slow reply from before the cancellation does not bring the order back', async () => {
  const app = await openWithAllLists()
  // Fetched while 1001 is still unpaid, so these rows are out of date once it is cancelled.
  const before = await loadUnpaid()
  // Must come before the refresh: the replies are held back until the cancellation is through, and
  // then arrive late.
  const release = server.hold(LIST, tabs.length)
  refreshWith(before)
  await app.tap('取消订单', nearOrder(1001))
  await app.answer()
  release()
  await expect.poll(() => server.waiting).toBe(0)
  await app.settle()
  // Shows that the list still has its orders, so that the absence of 1001 doesn't just come from
  // an empty list.
  expect(unpaidText()).toContain(orderId(1002))
  expect(unpaidText()).not.toContain(orderId(1001))
})

test('an order that disappears and comes back with a refresh is no longer selected', async () => {
  const app = await openWithAllLists()
  const orders = await loadUnpaid()
  const sum = () => app.texts('.zr-bottom-bar .zr-price')[0]
  await app.tap('选择订单', nearOrder(1001))
  expect(sum()).toBe('￥98.70')
  // The first refresh lacks 1001, the second has it again. The sum must stay at zero both times,
  // so the selection has to be dropped and not merely hidden while the order is away.
  for (const shown of [orders.filter((order) => order.id !== orderId(1001)), orders]) {
    refreshWith(shown)
    await app.settle()
    expect(sum()).toBe('￥0.00')
  }
  // The order is really back, so the zero above means that it isn't selected.
  expect(unpaidText()).toContain(orderId(1001))
})

test('a new courier number and a new refund request change the card without a reload', async () => {
  const app = await openTab(2)
  const card = () => app.texts('.order-cell').find((text) => text.includes(orderId(1011)))
  expect(card()).toMatch(/获取快递单.*申请退款/)
  // The event carries the new number and company, so the card can change without asking the
  // server.
  appEvents.emit('getOrderCourierNoNotification', {
    id: orderId(1011),
    shippingSn: 'YT77',
    shippingCompName: '圆通',
  })
  appEvents.emit('updateRefundOrderStatusNotification', {
    order_id: orderId(1011),
    old_re_status: 0,
    new_re_status: 1,
  })
  await app.settle()
  expect(card()).toMatch(/YT77.*退款详情/)
  expect(card()).not.toContain('获取快递单')
  // Neither event may cause a second request.
  expect(app.sent(LIST)).toHaveLength(1)
})

test('after one of two refund requests was withdrawn, the order still leads to the other', async () => {
  const order_id = orderId(1011)
  const app = await openApp('/pages/order/list/list', { query: { type: 2 }, real: /applyRefund/ })
  // The first round takes one piece off, so that a second request is possible for what is left.
  // The second round applies for the rest.
  for (const piecesLeft of [1, 0]) {
    await open('/pages/order/applyRefund/applyRefund', { query: { id: order_id } })
    if (piecesLeft) await app.tap('减少', { nth: 0 })
    await app.tap('确认申请')
    await expect.poll(() => app.texts('.order-cell').join()).toContain('退款详情')
  }
  const { data: requests } = await $api.order.loadOrderRefundRecord({ order_id })
  expect(requests).toHaveLength(2)
  // Sent past the app, so the list learns of it only through the event below.
  await $api.order.cancelOrderRefund({ order_id, refund_service_id: requests[0].id })
  // The event reports a state without a refund, although the second request is still there. The
  // list must not take the 0 at its word.
  appEvents.emit('updateRefundOrderStatusNotification', { order_id, old_re_status: 1, new_re_status: 0 })
  await app.settle()
  // The `$` requires the button at the very end of the card's text.
  expect(app.texts('.order-cell').find((text) => text.includes(order_id))).toMatch(/退款详情$/)
})

test('a tab that has failed can be reloaded from its failure panel', async () => {
  // Only the first load fails, so the reload from the panel gets the normal reply.
  server.fail(LIST)
  const app = await openTab(1)
  await app.tap('重新加载')
  expect(app.text()).toContain(orderId(1001))
})

// The result is six months back, and months count from 0 in `Date`, so the first row is 31 March.
// September and June have no 31st: moving only the month would run over into the next one. The
// second row also crosses a year.
test.each([
  [new Date(2026, 2, 31), '2025-09'],
  [new Date(2026, 5, 1), '2025-12'],
  [new Date(2026, 6, 1), '2026-01'],
  [new Date(2026, 11, 31), '2026-06'],
])('on %s the newest archived month is %s', (now, month) => expect(newestArchivedMonth(now)).toBe(month))

test('archived orders have only the button of the log, and their details are read-only', async () => {
  const app = await openApp('/pages/order/list/history')
  expect(app.text()).not.toContain('申请退款')
  await app.tap(/^共\d+件商品$/)
  // The list has to pass the type on, as the details page can't offer its read-only view without
  // it.
  expect(app.top().query).toMatchObject({ type: '10' })
})

test("a delivery state that is missing in the stored menu is replaced by the menu's first one", async () => {
  const app = await openApp('/pages/order/list/waitDeliver', {
    query: { status: 16 },
    // Saved before the page opens, since the first request already depends on it. The menu has
    // only 5, so the 16 of the query can't be used.
    before: () => $user.saveOrderMenus([{ status: 5, status_text: '缺货中' }]),
  })
  expect(app.sent(LIST)).toMatchObject([{ order_status: '2', deliver_status: '5' }])
})
