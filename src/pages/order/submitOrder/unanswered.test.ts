// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { hideAllMasks } from '@/platform/pages/mask'
import { $api } from '@/project/api'
import type { ManualOrderBody } from '@/project/records/newOrder'
import { deliverType, orderStatus } from '@/project/records/order'
import { platformCode } from '@/project/records/platforms'
import { $user } from '@/project/user'
import { open, openApp, server, type Screen } from '@/testing/app'
import { douyinOrderNo, pickAddress } from '@/testing/demo'
import { receivers } from '../../../../server/data/addresses'
import { findCreatedOrders, newestUnpaidId } from './core/unanswered'

/**
 * Routes read from app.top() have no leading slash, unlike the paths given to openApp.
 */
const PAYMENT = 'pages/order/payOrder/payOrder'
const CREATE = 'saveOrderV2'
const LIST = 'mrvOrder/getList'
const BOOTS = '酒红,35'

/**
 * Loads one page of at most 60 rows, and the tests take its first row as the newest order. Counts
 * from before and after an order compare correctly only while fewer than 60 are unpaid.
 */
const unpaid = async () =>
  (await $api.order.loadOrderList({ page: 1, limit: 60, order_status: orderStatus.unpaid })).rows

/** Ticks a line in the cart, opens the order page from there, and chooses a receiver. */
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
  // After lose, the server still creates the order and just the reply goes missing. That differs
  // from fail, which other tests use for an order that never arrives.
  server.lose(CREATE)
  await app.tap('立即支付')
  await expect.poll(() => app.top().route).toBe(PAYMENT)
  const [newest, ...others] = await unpaid()
  // With 5 unpaid orders before, there must now be 6: the newest and 5 others. One create request
  // proves that the order was not sent again while it was searched for.
  expect([others.length, app.sent(CREATE).length, app.sent('cart/delNew').length]).toEqual([before, 1, 1])
  // The reply that would have carried the amount is lost, so the amount has to come from the row
  // found in the list.
  expect($user.getPaymentOrderContent()).toEqual({
    list: [newest.id],
    payment_amount: newest.payment_money,
  })
})

test('an order is also found if the page has opened in a dead spot', async () => {
  // Set before the page opens, so that a list request made during opening uses up the failure and
  // not the search after the lost reply.
  server.fail(LIST)
  const app = await openOrder()
  server.lose(CREATE)
  await app.tap('立即支付')
  await expect.poll(() => app.top().route).toBe(PAYMENT)
})

test('an order that can’t be found is sent again only after a confirmation', async () => {
  const app = await openOrder()
  // This reply has an amount but no order id, so the page can't tell whether the order exists. It
  // is set for two requests because this test sends twice.
  server.reply(CREATE, { payment_money: 100 }, 2)
  await app.tap('立即支付')
  // expect.poll gives up after one second by default, which the search may exceed. Vitest's
  // default limit of five seconds per test is shorter than this poll alone, hence the 20 seconds
  // below.
  await expect.poll(app.dialog, { timeout: 6000 }).toMatch(/结果未知:1.*可能已下单成功/s)
  await app.answer('返回')
  expect(app.texts('.submit-order-item')[0]).toContain('结果未知')

  // Holding the list keeps the search before the second send pending, so the next tap meets a
  // submission that is still running.
  const release = server.hold(LIST)
  await app.tapAgain('立即支付')
  // As when the user comes back to the app.
  hideAllMasks()
  await app.tap('生成订单')
  expect(app.toast()).toBe('订单正在提交，请稍候！')
  release()
  // The question comes after the search has ended without the order, so the list must be released
  // first. answer returns the text of the dialog it closes, which checks question and choice in
  // one step.
  expect(await app.answer('跳过')).toContain('确定要再次提交吗？')
  expect(app.sent(CREATE)).toHaveLength(1)
  await app.answer('返回')

  await app.tapAgain('立即支付')
  await app.answer('再次提交')
  await expect.poll(app.dialog, { timeout: 6000 }).toContain('结果未知:1')
  expect(app.sent(CREATE)).toHaveLength(2)
  await app.answer('查看订单')
  expect(app.top()).toEqual({ route: 'pages/order/list/list', query: { type: '1' } })
  await app.back()
  expect(app.texts('.submit-order-item')[0]).toContain('结果未知')
}, 20_000)

test('an order that is found later is not sent again', async () => {
  const app = await openOrder()
  server.lose(CREATE)
  // Two failures are enough for the first search to end without the order, although the server has
  // it. The search before the next send then gets a working list.
  server.fail(LIST, 2)
  await app.tap('立即支付')
  await expect.poll(app.dialog, { timeout: 6000 }).toContain('结果未知:1')
  await app.answer('返回')
  await app.tapAgain('立即支付')
  await expect.poll(() => app.top().route).toBe(PAYMENT)
  expect(app.sent(CREATE)).toHaveLength(1)
}, 20_000)

test('if the form has changed since, the order it had created is not taken for the new one', async () => {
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
  // toMatchObject also compares the length of an array, so this proves exactly two requests, in
  // this order.
  expect(app.sent(CREATE)).toMatchObject([{ shipping_name: '林婉清' }, { shipping_name: '陈晓' }])
}, 20_000)

test('the order of a former version is not taken for the corrected one that never arrived', async () => {
  const app = await openOrder()
  server.lose(CREATE)
  server.fail(LIST, 2)
  await app.tap('立即支付')
  await expect.poll(app.dialog, { timeout: 6000 }).toContain('结果未知:1')
  await app.answer('返回')
  // The receiver's name stays the same and just the district differs, so a comparison by name
  // alone would take the first order for this one.
  await pickAddress(app, '收藏地址', '林婉清', { district: '萧山区' })
  server.fail(CREATE)
  await app.tapAgain('立即支付')
  await app.answer('再次提交')
  await expect.poll(app.dialog, { timeout: 6000 }).toContain('结果未知:1')
  expect(app.sent(CREATE)).toHaveLength(2)
}, 20_000)

test('an equal order that another page has created is not taken for this one', async () => {
  const app = await openOrder()
  const release = server.hold(CREATE)
  await app.tap('立即支付')
  await app.back()
  // The form is opened directly, as the cart refuses lines that are still being ordered. It opens
  // before the release, so the other page's order is created later than this page and its age
  // can't rule it out.
  await open('/pages/order/submitOrder/submitOrder')
  await pickAddress(app, '收藏地址', '林婉清')
  release()
  await app.settle()
  server.fail(CREATE)
  await app.tap('立即支付')
  await expect.poll(app.dialog, { timeout: 6000 }).toContain('结果未知:1')
}, 20_000)

test('a user who has left sees the result as a toast, and the ordered lines are gone from the cart', async () => {
  const app = await openOrder()
  const release = server.hold(CREATE)
  await app.tap('立即支付')
  // The server may send an id as a number at first, and as a text later.
  server.distort = (content) =>
    JSON.parse(JSON.stringify(content).replace(/"id":(\d+)/g, '"id":"$1"')) as object
  await app.back()
  expect(app.toasts()).toContainEqual(expect.stringContaining('不要重复下单'))
  // The line was sent with its id as a number, and the reloaded cart has it as a text. The guard
  // must treat 12 and "12" as the same line, or this tap would open a second order.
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

test('ordered lines are gone from the cart even if reloading it fails', async () => {
  const app = await openOrder()
  await app.tap('立即支付')
  // Set after the order and before going back, so that it hits the reload on return.
  // deleteCartLines emits cartLinesOrdered with the line ids, which needs no reload.
  server.fail('cart/getList')
  await app.back()
  expect(app.top().route).toBe('pages/shopCart/shopCart')
  expect(app.text()).not.toContain(BOOTS)
})

test('cart lines of an order without a reply can be ordered again only after a confirmation', async () => {
  const app = await openOrder()
  server.reply(CREATE, { payment_money: 100 })
  await app.tap('立即支付')
  await expect.poll(app.dialog, { timeout: 6000 }).toContain('结果未知:1')
  await app.answer('返回')
  await app.back()
  await app.tapAgain('结算(1)')
  // Once create has ended, the submission passes the lines of orders that satisfy mayBeCreated to
  // store.addOrderedLines, and the cart asks about them.
  expect(await app.answer('取消')).toContain('可能已下单成功')
  expect(app.top().route).toBe('pages/shopCart/shopCart')
  await app.tapAgain('结算(1)')
  await app.answer('再次下单')
  expect(app.top().route).toBe('pages/order/submitOrder/submitOrder')
}, 20_000)

/**
 * Orders made from here have no cart lines, so useManualCreation recognises them by subjectOf, the
 * account plus the content sent.
 */
async function openGoods(): Promise<Screen> {
  const app = await openApp('/pages/goods/details/details', {
    query: { id: 10001 },
    real: /submitOrder/,
    before: () => $user.saveCacheTime('submitOrder_brand_prompt', 60),
  })
  await app.tap('立即代发')
  return app
}

test('an order without a reply that is filled in anew is sent again only after a confirmation', async () => {
  const app = await openGoods()
  server.reply(CREATE, { payment_money: 100 })
  // In the first round the order is sent, and 返回 closes the dialog about the unknown result. In
  // the second, prepare finds an attempt with the same subject in store.state.unanswered, so the
  // question comes before sending and 跳过 leaves the count at 1.
  for (const answer of ['返回', '跳过']) {
    await app.tapAgain('立即代发', { nth: -1 })
    await pickAddress(app, '收藏地址', '林婉清')
    await app.tap('立即支付')
    await expect.poll(app.dialog, { timeout: 6000 }).toContain('可能已下单成功')
    await app.answer(answer)
    await app.back()
  }
  expect(app.sent(CREATE)).toHaveLength(1)
}, 20_000)

test('an order from a page that was left while it was being sent is neither doubled nor taken for a corrected one', async () => {
  const app = await openGoods()
  // The two settings combine: the request waits for the release, then the order is created and its
  // reply is lost.
  const release = server.hold(CREATE)
  server.lose(CREATE)
  await app.tapAgain('立即代发', { nth: -1 })
  await pickAddress(app, '收藏地址', '林婉清')
  await app.tap('立即支付')
  await app.back()
  await app.tapAgain('立即代发', { nth: -1 })
  await pickAddress(app, '收藏地址', '林婉清', { district: '萧山区' })
  await app.tap('立即支付')
  // The other district doesn't change the subject, so isBeingOrdered still recognises the order
  // that the first page is sending.
  expect(app.toast()).toBe('订单正在提交，请稍候！')
  // The order arrives after the second page has opened, but the first one doesn't find it.
  server.fail(LIST, 2)
  release()
  await expect.poll(app.toasts, { timeout: 6000 }).toContain('结果未知1单，请到待付款查看')
  // By now onUnanswered of the first page has stored the attempt, so prepare asks here although
  // this form has sent nothing itself.
  await app.tapAgain('立即支付')
  expect(await app.answer('跳过')).toContain('确定要再次提交吗？')
  expect(app.sent(CREATE)).toHaveLength(1)
}, 20_000)

test('ordered lines that couldn’t be deleted from the cart can be ordered again only after a confirmation', async () => {
  const app = await openOrder()
  // deleteCartLines catches this failure and hands the ids to store.addOrderedLines, so the
  // submission goes on and the cart warns later.
  server.fail('cart/delNew')
  await app.tap('立即支付')
  await app.back()
  await app.wrapper.find(`[role=checkbox][aria-label="${BOOTS}"]`).trigger('click')
  await app.tapAgain('结算(1)')
  expect(await app.answer('取消')).toContain('可能已下单成功')
  expect(app.top().route).toBe('pages/shopCart/shopCart')
})

test('a user who has left sees a refusal as a toast too', async () => {
  const app = await openOrder()
  const release = server.hold(CREATE)
  server.refuse(CREATE, { msg: '库存不足' })
  await app.tap('立即支付')
  await app.back()
  release()
  await app.settle()
  // A refusal is a definite answer, unlike a lost reply, so the user is told to order again and
  // not to look among the unpaid orders.
  expect(app.toasts().at(-1)).toBe('下单失败1单，请重新下单')
})

test('with an expired login the login page opens above the form, and the card tells why nothing was ordered', async () => {
  const app = await openOrder()
  server.expireLogins()
  await app.tap('立即支付')
  await expect.poll(() => app.top().route).toBe('pages/account/login/password')
  await app.back()
  expect([app.dialog(), app.texts('.submit-order-item')]).toEqual(['', [expect.stringContaining('登录失效')]])
})

test('if the reply lacks the amount, the payment page doesn’t open', async () => {
  const app = await openOrder()
  // Here the id is present and the amount is missing: the order counts as created, but there is
  // nothing to hand to the payment page.
  server.reply(CREATE, { order_id: '861204573920181001' })
  await app.tap('立即支付')
  expect([app.top().route, app.toasts().at(-1)]).toEqual([
    'pages/order/list/list',
    '订单金额获取失败，请到待付款订单支付！',
  ])
  expect($user.getPaymentOrderContent()).toBeUndefined()
})

test('an order without a reply is found behind sixty others that were created with it', async () => {
  await openApp('/pages/shopCart/shopCart')
  const before = await newestUnpaidId()
  const items = [{ goods_id: 10010, sku_list: [{ sku_id: 701001001, key_name: '', product_count: 1 }] }]
  const body = { ...receivers.hangzhou, paitai: 8, pt_order_sn: '', wp_id: 11, items } as ManualOrderBody
  const create = async () =>
    (await $api.order.createOrder({ ...body, no_check_order_sn_list: [] })).data.order_id
  // Created first, so the 60 orders that follow are newer and would fill a whole page of 60 rows
  // ahead of it.
  const lost = await create()
  const others = await Promise.all(Array.from({ length: 60 }, create))
  // All 61 bodies are equal, so the content can't tell them apart. The id in before marks off
  // older orders, and others excludes the 60 known ones, which leaves exactly the lost one.
  expect(await findCreatedOrders([body], before, others)).toMatchObject([{ id: lost }])
})

test('a platform order disappears from its list, even if the page was left before it was ordered', async () => {
  const app = await openApp('/pages/e-commerce/dropshipping/order/order', {
    query: { platform: platformCode.douyin },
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
  // After a reload the list still has the order.
  await app.tap('店铺/同步')
  await app.tap('确 定')
  await app.tap(`订单号: ${number}`)
  await app.tapAgain('礼品代发')
  expect(app.toasts().at(-1)).toBe('所选订单正在下单，请稍候！')
  release()
  // The reply was lost, so the 1 in this toast means that the order was found afterwards.
  await expect.poll(app.toasts, { timeout: 6000 }).toContain('已生成1单，请到待付款查看')
  expect(app.text()).not.toContain(number)
  expect((await unpaid())[0]).toMatchObject({ deliver_type: deliverType.gift })
})
