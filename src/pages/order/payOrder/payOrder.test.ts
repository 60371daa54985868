// @vitest-environment jsdom
import { expect, onTestFinished, test, vi } from 'vitest'
import { appEvents, type Route } from '@/platform'
import { $api } from '@/project/api'
import { $user } from '@/project/user'
import { open, openApp, server, type Screen } from '@/testing/app'
import { trackPayment } from './pendingPayments'

/**
 * With the leading slash that `open` takes. The routes that the app reports have none, hence
 * `slice(1)` in the comparisons below, while `LIST` is already in the reported form.
 */
const PAYMENT = '/pages/order/payOrder/payOrder'
const LIST = 'pages/order/list/list'
const ids = ['861204573920181001', '861204573920181002']

/**
 * Opens the payment above the page `over`, which is rendered empty, since only its route matters
 * for going back. The ids and the amount are saved before the page opens. `heard` records the
 * status events, and its subscription ends with the test.
 */
async function openPayment(amount = 100, over: Route = '/pages/shopCart/shopCart') {
  const app = await openApp(over, { views: { [over]: () => null }, real: /payOrder/ })
  await $user.savePaymentOrderContent(ids, amount)
  await open(PAYMENT)
  const heard = vi.fn()
  onTestFinished(appEvents.on('updateOrderStatusNotification', heard))
  return { app, heard }
}

// The wallet of the demo user holds 1286.50. One of the two requests is refused, and as that order
// is still unpaid when it is looked up, it counts as failed: 1 paid, 1 failed.
test('a balance equal to the amount is enough; the back key closes the result dialog like its button', async () => {
  const { app, heard } = await openPayment(1286.5)
  server.refuse('mrvPay', { msg: '订单已支付' })
  await app.tap('确定支付')
  expect(app.dialog()).toMatch(/当前订单支付成功 1单\s+支付失败 1单/)
  await app.back()
  expect(app.top()).toEqual({ route: LIST, query: { type: '2' } })
  expect(app.sent('mrvPay')).toMatchObject(ids.map((order_id) => ({ order_id })))
  // The saved payment must be gone by now, or the same orders could be opened for payment once
  // more.
  expect($user.getPaymentOrderContent()).toBeUndefined()
  expect(heard).not.toHaveBeenCalled()
})

test('opened from the order details, it goes back there and tells other pages of the payment', async () => {
  const { app, heard } = await openPayment(100, '/pages/order/details/details')
  await app.tap('确定支付')
  expect(await app.answer('确定')).toContain('当前所有订单全部支付成功！')
  expect(app.top().route).toBe('pages/order/details/details')
  // One event covers both orders, with the change from unpaid (1) to paid (2).
  expect(heard.mock.calls).toEqual([[{ order_ids: ids, old_status: 1, new_status: 2 }]])
})

// The refusal is set for two requests, one for each order, so no order gets paid. The list then
// opens with `type` 1, the position of the unpaid tab in `tabs`.
test('if all payments are refused and the user gives up, the unpaid orders open', async () => {
  const { app } = await openPayment()
  server.refuse('mrvPay', { msg: '余额不足' }, 2)
  await app.tap('确定支付')
  expect(await app.answer('退出支付')).toContain('当前订单支付失败，是否继续支付？')
  expect(app.top()).toEqual({ route: LIST, query: { type: '1' } })
})

test('after the user has left during the payment, the order list is told of it, and no page opens or closes', async () => {
  const { app, heard } = await openPayment()
  // Holds a reply back, so that the payment is still running when the user goes back.
  const release = server.hold('mrvPay')
  await app.tap('确定支付')
  await app.back()
  release()
  await app.settle()
  expect(app.top()).toEqual({ route: LIST, query: { type: '1' } })
  expect(heard).toHaveBeenCalledOnce()
})

// Both wallet requests are held, so the first payment has no result yet and its orders are still
// pending. Pending orders are found by id, whatever the way of payment, so choosing Alipay must
// ask as well. After the answer 取消 no Alipay order may be requested.
test('after the user has left during the payment, paying in another way needs a confirmation', async () => {
  const { app } = await openPayment()
  const release = server.hold('mrvPay', 2)
  await app.tap('确定支付')
  await app.back()
  await $user.savePaymentOrderContent(ids, 100)
  await open(PAYMENT)
  await app.tap('支付宝')
  await app.tap('确定支付')
  expect(await app.answer('取消')).toContain('可能重复扣款')
  expect(app.sent('pay/orderPay')).toEqual([])
  release()
})

/**
 * Asks the server for the status of both orders, so that a test can check what was really booked
 * and not just what the dialog says.
 */
const statuses = () =>
  Promise.all(
    ids.map(async (order_id) => (await $api.order.loadOrderDetails({ order_id })).data.order_status),
  )

// The second order is paid beforehand, so the server refuses its request; the reply for the other
// is lost after the server has booked it. Neither request ends as done, yet the lookup finds both
// orders paid.
test('orders count as paid when the reply was lost, or when the server says that they were paid before', async () => {
  const { app } = await openPayment()
  await $api.order.payOrderByWallet({ type: 0, order_id: ids[1], is_set_df_remark: '' })
  server.lose('mrvPay')
  await app.tap('确定支付')
  expect(app.dialog()).toContain('当前所有订单全部支付成功！')
  expect(await statuses()).toEqual([2, 2])
})

// `payByWallet` throws on an expired login and doesn't count the orders as failed. So no result
// dialog appears, and the payment page stays below the login page.
test('with an expired login the login page opens above the payment', async () => {
  const { app } = await openPayment()
  server.expireLogins()
  await app.tap('确定支付')
  await expect.poll(() => app.top().route).toBe('pages/account/login/password')
  expect([app.routes().includes(PAYMENT.slice(1)), app.dialog()]).toEqual([true, ''])
})

// One request fails without being booked, so the lookup keeps asking until its pauses are used up.
// That is why the poll and the test have longer timeouts. The paid order is still reported to the
// other pages.
test("while it is unknown whether the wallet has paid, the dialog doesn't offer to pay again", async () => {
  const { app, heard } = await openPayment(100, '/pages/order/details/details')
  server.fail('mrvPay')
  await app.tap('确定支付')
  await expect.poll(app.dialog, { timeout: 8000 }).toContain('支付成功 1单，另有1单的支付结果仍在确认中')
  await app.answer('确定')
  expect([app.top().route, heard.mock.calls.length]).toEqual(['pages/order/details/details', 1])
}, 15_000)

/**
 * Pays through the simulated Alipay and taps the choice labelled `end`. The choices appear only
 * after the order request has been answered, hence the poll.
 */
async function payByAlipay(app: Screen, end: string): Promise<void> {
  await app.tap('支付宝')
  await app.tap('确定支付')
  await expect.poll(() => document.body.textContent).toContain(end)
  await app.tap(end)
}

// A reply of null can't be read and gives the app's own error status, so `payByAlipay` shows the
// message and returns without looking up the orders.
test("an empty reply is shown as unreadable, and doesn't open Alipay", async () => {
  const { app } = await openPayment()
  server.reply('pay/orderPay', null)
  await app.tapInTurn('支付宝', '确定支付')
  expect(app.toast()).toBe('支付宝调用失败应用:服务器返回的数据无法识别')
})

test('a payment that Alipay is still confirming succeeds when the server knows of it', async () => {
  const { app } = await openPayment()
  await payByAlipay(app, '结果确认中（已扣款）')
  await expect.poll(app.top).toEqual({ route: LIST, query: { type: '2' } })
  expect(await statuses()).toEqual([2, 2])
})

// Nothing was charged, so the server never reports the orders as paid and they stay pending.
test('after an unknown result of Alipay, paying again needs a confirmation, also from the wallet', async () => {
  const { app } = await openPayment()
  await payByAlipay(app, '结果未知（未扣款）')
  await expect.poll(app.dialog, { timeout: 8000 }).toContain('2单的支付结果仍在确认中')
  await app.answer('确定')
  expect(app.top()).toEqual({ route: LIST, query: { type: '0' } })

  await $user.savePaymentOrderContent(ids, 100)
  await open(PAYMENT)
  await app.tap('支付宝')
  await app.tap('确定支付')
  expect(await app.answer('继续支付')).toContain('可能重复扣款')
  await expect.poll(() => document.body.textContent).toContain('取消支付')
  // Cancelling gives no result, but the orders were already pending before this attempt.
  // `trackPayment` therefore keeps them noted, and the wallet has to ask too.
  await app.tap('取消支付')
  await app.tap(/^账号余额/)
  await app.tapAgain('确定支付')
  expect(await app.answer('取消')).toContain('可能重复扣款')
  expect(app.sent('mrvPay')).toEqual([])
  await app.tapAgain('确定支付')
  await app.answer('继续支付')
  expect(app.sent('mrvPay')).toHaveLength(2)
}, 15_000)

test('orders whose pending payment has arrived are not paid again', async () => {
  const { app } = await openPayment()
  // Marks the orders as pending without paying them. The loop below then books them directly, like
  // a payment that arrives late.
  await trackPayment(ids, async () => ['unknown'])
  for (const order_id of ids) await $api.order.payOrderByWallet({ type: 0, order_id, is_set_df_remark: '' })
  await app.tap('确定支付')
  expect(await app.answer('确定')).toContain('当前所有订单全部支付成功！')
  // The two requests counted here are those of the loop above, so the page itself has sent none.
  expect([app.sent('mrvPay').length, app.top()]).toEqual([2, { route: LIST, query: { type: '2' } }])
})

// 1286.51 against a balance of 1286.50. Tapping the wallet row must not select it, so the
// confirmation goes to Alipay.
test('with one fen too little in the wallet only Alipay is offered; after cancelling there the page stays', async () => {
  const { app } = await openPayment(1286.51)
  await app.tap('账号余额（余额不足 余额:￥1286.50）')
  await app.tap('确定支付')
  expect(app.sent('pay/orderPay')).toMatchObject([
    { order_ids: ids, return_url: expect.stringMatching(/\/pages\/order\/payOrder\/payOrder\?isPay=1$/) },
  ])
  await expect.poll(() => document.body.textContent).toContain('取消支付')
  await app.tap('取消支付')
  await expect.poll(app.toast).toBe('用户已取消支付')
  // A cancelled payment gives undefined and not a failure: no dialog, no mask left over, and the
  // page stays open for another try.
  expect([app.top().route, app.isMasked(), app.sent('mrvPay')]).toEqual([PAYMENT.slice(1), false, []])
})
