// @vitest-environment jsdom
import { expect, onTestFinished, test } from 'vitest'
import { appEvents } from '@/platform'
import { $api } from '@/project/api'
import { openApp, server } from '@/testing/app'

const ROUTE = '/pages/order/applyRefund/applyRefund'
const PREVIEW = 'calculateRefundAmount'
/** Not shipped yet. Its two lines have two pieces and one. */
const order_id = '861204573920181011'

const openOrder = (id = order_id) => openApp(ROUTE, { query: { id } })
type App = Awaited<ReturnType<typeof openOrder>>
const total = (app: App) => app.texts('[data-test=applied]')[0]

test('for all goods of an unshipped order, the paid amount is requested in yuan; other pages are told after going back', async () => {
  const app = await openOrder()
  const { data: order } = await $api.order.loadOrderDetails({ order_id })
  const told: unknown[] = []
  onTestFinished(
    appEvents.on('updateRefundOrderStatusNotification', (event) => told.push(event, app.top().route)),
  )
  expect(app.text()).not.toContain('复制退货地址')

  await app.type('填写退款备注(选填)', '买家取消')
  await app.tap('确认申请')
  expect(app.sent('refund/save')).toEqual([
    {
      order_id,
      refund_type: 1,
      content: '买家取消',
      apply_refund_money: order.payment_money,
      courier_id: '',
      courier_name: '',
      courier_no: '',
      courier_code: '',
      is_refund_check_goods: 0,
      is_refund_goods_service: 1,
      items: order.item.map((line) => ({
        mrv_order_detail_id: line.order_detail_id,
        refund_product_count: line.product_count,
      })),
    },
  ])
  await expect
    .poll(() => told)
    .toEqual([{ order_id, old_re_status: 0, new_re_status: 1 }, expect.not.stringContaining('applyRefund')])
})

test.each([
  ['reply', () => server.reply(PREVIEW, { apply_refund_money: 1 })],
  ['warning', () => server.reply(PREVIEW, { pt_refund_address_error: { pt_refund_address_error: 1 } })],
  ['refusal', () => server.refuse(PREVIEW, { msg: '太迟' })],
  ['failure', () => server.fail(PREVIEW)],
])('the late %s to an earlier preview is ignored', async (_, spoil) => {
  const app = await openOrder()
  const whole = total(app)
  const release = server.hold(PREVIEW)
  spoil()
  await app.tap('减少', { nth: 0 })
  await app.tap('增加', { nth: 0 })
  release()
  await app.settle()
  expect([total(app), app.dialog()]).toEqual([whole, ''])
})

test('nothing is sent while the preview is loading; after a failure, a tap loads it again', async () => {
  const app = await openOrder()
  const release = server.hold(PREVIEW)
  server.fail(PREVIEW)
  await app.tap('减少', { nth: 0 })
  await app.tap('确认申请')
  release()
  await app.settle()
  expect(app.dialog()).toContain('当前退款金额计算失败，请重新计算！')
  await app.back()
  await app.tap('确认申请')
  expect([app.sent(PREVIEW).length, app.sent('refund/save')]).toEqual([3, []])

  const shown = Number(total(app).slice(1))
  await app.tap('确认申请')
  expect(app.sent('refund/save')).toMatchObject([
    { apply_refund_money: shown, items: [{ refund_product_count: 1 }, { refund_product_count: 1 }] },
  ])
})

test('without a selected line nothing is loaded or sent, even when the reply to an earlier preview arrives', async () => {
  const app = await openOrder()
  const release = server.hold(PREVIEW)
  await app.tap('选择商品', { nth: 0 })
  await app.tap('选择商品', { nth: 1 })
  release()
  await app.settle()
  await app.tap('确认申请')
  expect([total(app), app.sent(PREVIEW).length]).toEqual(['￥0.00', 2])
  expect(app.toast()).toBe('退款金额异常，请检查一下申请售后的商品！')
})

test('the "mine" tab counts a new request', async () => {
  const app = await openOrder()
  const count = async () => (await $api.user.loadRefundNoticeCount()).data.reflist
  const before = await count()
  await app.tap('确认申请')
  expect(await count()).toBe(before + 1)
})

test('a refusal is shown as plain text, and closes the page', async () => {
  server.refuse(PREVIEW, { msg: '<b>已发货</b>' })
  const app = await openOrder()
  expect(await app.answer('确定')).toContain('<b>已发货</b>')
  expect(app.routes().join()).not.toContain('applyRefund')
})

test("a return shows the address of the order's site, and the notes without their heading", async () => {
  const app = await openOrder('861204573920181043')
  expect(app.text()).toMatch(/杭州退货组.*复制退货地址.*吊牌、包装完好/)
  expect(app.text()).not.toContain('售后须知')
})

test("an order without a site code does not show the current site's address as its own", async () => {
  const id = '861204573920181043'
  const app = await openApp(ROUTE, {
    query: { id },
    async before() {
      const { data } = await $api.order.loadOrderDetails({ order_id: id })
      server.reply('mrvOrder/getInfo', { ...data, site_info: [] })
    },
  })
  await app.tap('复制退货地址')
  expect(app.text()).toContain('确认申请')
  expect(app.text()).not.toContain('退货组')
  expect(app.toasts()).toEqual([])
})

test('a warning about the return address is shown, and the refund can still be requested', async () => {
  server.reply(PREVIEW, {
    apply_refund_money: 1999,
    pt_refund_address_error: { pt_refund_address_error: true, error_msg: '店铺退货地址有误' },
  })
  const app = await openOrder()
  expect(await app.answer('我已知晓')).toContain('店铺退货地址有误')
  await app.tap('确认申请')
  expect(app.sent('refund/save')).toMatchObject([{ apply_refund_money: 19.99 }])
})

test('a user can cancel the retries of a preview that keeps failing', async () => {
  const app = await openOrder()
  server.fail(PREVIEW)
  await app.tap('减少', { nth: 0 })
  server.fail(PREVIEW)
  await app.answer('确定')
  await app.answer('取消')
  expect([app.sent(PREVIEW).length, app.dialog()]).toEqual([3, ''])
})
