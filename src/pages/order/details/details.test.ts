// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { $api } from '@/project/api'
import { ARCHIVED } from '@/project/pageLinks'
import type { Receiver } from '@/project/records/receiver'
import { $user } from '@/project/user'
import { openApp, server } from '@/testing/app'
import { orderId } from '@/testing/demo'
import { validateInterception } from './intercept'

/**
 * Builds the order's id from `end`, which must belong to a demo order. `more` extends the query,
 * for example with the `type` that opens an order as archived.
 */
const openOrder = (end: number, more = {}) =>
  openApp('/pages/order/details/details', { query: { id: orderId(end), ...more } })

test('getting the courier number early changes the buttons without a reload', async () => {
  const app = await openOrder(1011)
  expect(app.title()).toBe('待发货')
  await app.tap('获取快递单')
  await app.answer()
  expect(app.text()).toContain('物流详情')
  expect(app.text()).not.toMatch(/修改发货|获取快递单/)
  // The single request is that of the opening, so the new buttons come from the state the page
  // already had.
  expect(app.sent('getInfo')).toHaveLength(1)
})

test('an archived order can be neither intercepted, refunded nor remarked', async () => {
  const app = await openOrder(1031, { type: ARCHIVED })
  expect(app.text()).toContain('操作日志')
  expect(app.text()).not.toMatch(/快递拦截|修改派件地址|申请退款|编辑备注/)
})

test('the video page gets the complete URL', async () => {
  const app = await openOrder(1031)
  const [video] = (await $api.order.loadOrderDetails({ order_id: orderId(1031) })).data.video_list
  await app.tap(video.operateTypeText)
  // The demo URL must hold an `&` and a later `#`. Such a URL would be cut or split if it went
  // into the page's query unencoded, so without them the next check would prove little.
  expect(video.url).toMatch(/&.*#/)
  expect(app.top().query).toEqual({ url: video.url })
})

test('after a refused interception the dialog stays open; no address is sent with it', async () => {
  const app = await openOrder(1031)
  server.refuse('courierInterceptOrder', { msg: '已在派送中' })
  await app.tap('快递拦截')
  await app.type('请输入账号密码？', 'a123456')
  await app.tap('确认')
  expect(app.toast()).toBe('系统:已在派送中')
  expect((await app.field('请输入账号密码？')).value).toBe('a123456')
  // Unlike `toMatchObject`, `toEqual` also fails on further fields that have a value, such as
  // those of the receiver.
  expect(app.sent('courierInterceptOrder')).toEqual([
    { order_id: orderId(1031), destination_type: 1, user_password: 'a123456' },
  ])
})

test.each([
  ['快递拦截', '再次提交'],
  ['修改派件地址', ''],
])('after an interception without a reply, "%s" shows the question "%s"', async (button, question) => {
  const app = await openOrder(1031)
  await app.tap('快递拦截')
  await app.type('请输入账号密码？', 'a123456')
  // From here on the page can't know whether the parcel was intercepted, so the same request must
  // not be repeated unasked.
  server.lose('courierInterceptOrder')
  await app.tap('确认')
  await app.answer('知道了')
  await app.tap('取消')
  await app.tapAgain(button)
  // The redirection needs the receiver's hidden parts typed in, or the validation would stop it
  // before any request.
  if (button !== '快递拦截') {
    await app.type('手机号', '13900001111')
    await app.type('乡村街道、小区楼栋等', '文三路1号')
  }
  await app.tapAgain('确认')
  expect(app.dialog()).toContain(question)
  // While the question is open, only the lost request has been sent: 1. A redirection is a
  // different request and goes out unasked: 2.
  expect(app.sent('courierInterceptOrder')).toHaveLength(question ? 1 : 2)
})

test('a parcel can be redirected when the hidden parts of the receiver are filled in', async () => {
  const app = await openOrder(1031)
  await app.tap('修改派件地址')
  await app.type('手机号', ' 13900001111 ')
  await app.type('乡村街道、小区楼栋等', '文三路1号')
  await app.type('请输入账号密码？', 'a123456')
  await app.tap('确认')
  expect(app.toast()).toContain('新派件地址已发送')
  // The blanks typed around the number are gone in the request.
  expect(app.sent('courierInterceptOrder')).toMatchObject([{ destination_type: 3, mobile: '13900001111' }])
})

// The first row has two faults and expects the password's message, since the password is checked
// first. With 5 characters it is one short of the minimum.
test.each<[string, Partial<Receiver>, string]>([
  ['12345', { shipping_name: '' }, '密码应为6-20位'],
  ['123456', { shipping_name: '' }, '收件人不能为空'],
  ['123456', { mobile: ' ' }, '手机号不能为空'],
  ['123456', { mobile: '139****1111' }, '明文号码'],
  ['123456', { district: '' }, '省市区'],
  ['123456', { address: '' }, '详细地址不能为空'],
  ['123456', { address: '文三路**号' }, '详细地址需重新填写'],
])('a redirection with %s and %o is not sent', (password, fields, fault) => {
  // One character per field is enough, as the validation looks only for blanks and hidden parts,
  // not at a number's length.
  const sound = {
    shipping_name: '林',
    mobile: '1',
    province: '浙',
    city: '杭',
    district: '西',
    address: '路',
  }
  const receiver = { ...sound, ...fields } as Receiver
  expect(validateInterception({ kind: 'redirect', password, receiver })).toContain(fault)
})

test('the logistics page ignores the data of another order, and sends SF the last digits of the phone number', async () => {
  server.reply('wpTrajectory', [])
  const app = await openApp('/pages/order/details/logistics/logistics', {
    query: { id: orderId(1035) },
    // The stored order has another id than the query, so `getTracedOrder` must drop it. Otherwise
    // `mailNo` would be 'stale'.
    before: () => $user.saveTempDatas({ id: orderId(1031), shipping_sn: 'stale' }, 'orderDetails'),
  })
  const { data } = await $api.order.loadOrderDetails({ order_id: orderId(1035) })
  expect(app.sent('wpTrajectory')).toEqual([{ mailNo: data.shipping_sn, tel: data.mobile.slice(-4) }])
  expect(app.text()).toMatch(/暂无信息.*暂未查到/)
})
