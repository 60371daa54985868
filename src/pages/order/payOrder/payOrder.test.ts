// @vitest-environment jsdom
import { expect, onTestFinished, test, vi } from 'vitest'
import { appEvents, type Route } from '@/platform'
import { $user } from '@/project/user'
import { open, openApp, server } from '@/testing/app'

const PAYMENT = '/pages/order/payOrder/payOrder'
const LIST = 'pages/order/list/list'
const ids = ['861204573920181001', '861204573920181002']

async function openPayment(amount = 100, over: Route = '/pages/shopCart/shopCart') {
  const app = await openApp(over, { views: { [over]: () => null }, real: /payOrder/ })
  await $user.savePaymentOrderContent(ids, amount)
  await open(PAYMENT)
  const heard = vi.fn()
  onTestFinished(appEvents.on('updateOrderStatusNotification', heard))
  return { app, heard }
}

test('a balance that equals the amount pays; the back key on the dialog finishes as paid', async () => {
  const { app, heard } = await openPayment(1286.5)
  server.refuse('mrvPay', { msg: '订单已支付' })
  await app.tap('确定支付')
  expect(app.dialog()).toMatch(/当前订单支付成功 1单\s+支付失败 1单/)
  await app.back()
  expect(app.top()).toEqual({ route: LIST, query: { type: '2' } })
  expect(app.sent('mrvPay')).toMatchObject(ids.map((order_id) => ({ order_id })))
  expect($user.getPaymentOrderContent()).toBeUndefined()
  expect(heard).not.toHaveBeenCalled()
})

test('over the order details it goes back and tells of the payment', async () => {
  const { app, heard } = await openPayment(100, '/pages/order/details/details')
  await app.tap('确定支付')
  expect(await app.answer('确定')).toContain('当前所有订单全部支付成功！')
  expect(app.top().route).toBe('pages/order/details/details')
  expect(heard.mock.calls).toEqual([[{ order_ids: ids, old_status: 1, new_status: 2 }]])
})

test('when all are refused, giving up leads to the unpaid orders', async () => {
  const { app } = await openPayment()
  server.refuse('mrvPay', { msg: '余额不足' }, 2)
  await app.tap('确定支付')
  expect(await app.answer('退出支付')).toContain('当前订单支付失败，是否继续支付？')
  expect(app.top()).toEqual({ route: LIST, query: { type: '1' } })
})

test('left during the payment, it tells the list that took its place and moves no page', async () => {
  const { app, heard } = await openPayment()
  const release = server.hold('mrvPay')
  await app.tap('确定支付')
  await app.back()
  release()
  await app.settle()
  expect(app.top()).toEqual({ route: LIST, query: { type: '1' } })
  expect(heard).toHaveBeenCalledOnce()
})

test('a fen too little leaves only Alipay; cancelling there stays on the page', async () => {
  const { app } = await openPayment(1286.51)
  await app.tap('账号余额（余额不足 余额:￥1286.50）')
  await app.tap('确定支付')
  expect(app.sent('pay/orderPay')).toMatchObject([
    { order_ids: ids, return_url: expect.stringMatching(/\/pages\/order\/payOrder\/payOrder\?isPay=1$/) },
  ])
  await expect.poll(() => document.body.textContent).toContain('取消支付')
  await app.tap('取消支付')
  await expect.poll(app.toast).toBe('用户已取消支付')
  expect([app.top().route, app.isMasked(), app.sent('mrvPay')]).toEqual([PAYMENT.slice(1), false, []])
})
