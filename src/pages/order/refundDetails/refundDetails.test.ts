// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { $api } from '@/project/api'
import { openApp, server } from '@/testing/app'
import { orderId } from '@/testing/demo'

const ADDRESS = 'getRefundAddress'
/**
 * `more` is spread last, so a `query` in it would replace the one with the order id.
 */
const openDetails = (end: number, more = {}) =>
  openApp('/pages/order/refundDetails/refundDetails', { query: { id: orderId(end) }, ...more })

/**
 * A return whose site 9999 isn't among the user's sites, so the page can't find the site's data
 * there.
 */
const ofUnknownSite = [{ id: 1, order_id: orderId(1053), site_id: 9999, refund_type: 2 }]

test('an order without refund requests shows an empty state and a toast', async () => {
  const app = await openDetails(1011)
  expect(app.toast()).toBe('退货记录异常，当前没有申请退货！')
  expect(app.texts('.zr-empty')).toHaveLength(1)
  expect(app.text()).not.toContain('申请售后')
})

// This order has nothing left to refund, so the button for a further request is missing as well.
test('a refund without a return loads no address; a further request is possible only while goods are left', async () => {
  const app = await openDetails(1021)
  expect(app.sent(ADDRESS)).toEqual([])
  expect(app.text()).toContain('同意退款')
  expect(app.text()).not.toMatch(/退货地址|申请售后/)
})

// Only the refund reply is replaced. The order itself still comes from the demo data and names the
// return site.
test("the order tells the return site when it is not among the user's sites", async () => {
  server.reply('getAllRefundInfo', ofUnknownSite)
  const app = await openDetails(1053)
  expect(app.text()).toContain('杭州退货组')
})

// Here the order is replaced too, by one that says nothing of a site, so both sources fail.
// Tapping the copy button must then do nothing, not even show a toast.
test('without a site code no address is loaded, and none can be copied', async () => {
  server.reply('getAllRefundInfo', ofUnknownSite)
  server.reply('mrvOrder/getInfo', { id: orderId(1053), order_status: 3 })
  const app = await openDetails(1053)
  await app.tap('复制退货地址')
  expect([app.sent(ADDRESS), app.toasts()]).toEqual([[], []])
})

// The two settings combine: the address request waits, and once released it fails. In between, the
// refund history is already visible and no mask covers the page.
test('the page shows before the address is loaded; if that fails, the failure panel replaces it', async () => {
  const release = server.hold(ADDRESS)
  server.fail(ADDRESS)
  const app = await openDetails(1051)
  expect([app.text().includes('退款历史'), app.isMasked()]).toEqual([true, false])
  release()
  await app.settle()
  expect(app.texts('.zr-empty')).toHaveLength(1)
})

test('a parcel needs a number of six characters and a courier company with a code', async () => {
  const app = await openDetails(1051)
  const { data: couriers } = await $api.order.loadCourierList()
  // The added company has no code, but its name matches the search for 顺 below. If it is missing
  // from the results, the code was the reason and not the search.
  server.reply('getAllList', [...couriers, { id: 99, code: '', logistics_company: '顺路捎带' }])
  await app.tap('填写快递单号')
  // Spaces don't count: this is five characters after trimming and is refused. The next input
  // trims to six and passes, so the second toast is about the missing courier.
  await app.type('点击填写退货快递单号', ' 12345 ')
  await app.tap('提交填写')
  await app.type('点击填写退货快递单号', '\t123456 ')
  await app.tap('提交填写')
  expect(app.toasts()).toEqual(['请填写正确的退货快递单号！', '请选择退货快递公司！'])

  await app.tap('点击选取退货快递公司')
  await app.type('快递搜索', '顺')
  expect(app.texts('.zr-option')).toEqual([expect.stringContaining('顺丰速运')])
  await app.tap('顺丰速运')
  await app.tap('提交填写')
  expect(app.sent('refund/edit')).toMatchObject([
    {
      order_id: orderId(1051),
      refund_type: 2,
      courier_code: 'SF',
      courier_name: '顺丰速运',
      courier_no: '123456',
    },
  ])
  expect(app.text()).toMatch(/123456.*顺丰速运.*编辑快递单号/)
})

// The new request is the first in the list, and it is the one withdrawn. The page must still offer
// the parcel form for the older, agreed request.
test('an agreed return gets its parcel number although a later request was withdrawn', async () => {
  const order_id = orderId(1051)
  const form = await openApp('/pages/order/applyRefund/applyRefund', { query: { id: order_id } })
  await form.tap('确认申请')
  const { data: requests } = await $api.order.loadOrderRefundRecord({ order_id })
  expect(requests).toHaveLength(2)
  await $api.order.cancelOrderRefund({ order_id, refund_service_id: requests[0].id })

  const app = await openDetails(1051)
  await app.tap('填写快递单号')
  await app.type('点击填写退货快递单号', '123456')
  await app.tap('点击选取退货快递公司')
  await app.tap('顺丰速运')
  await app.tap('提交填写')
  expect(app.toast()).toBe('修改完成！')
})

// Both pages are real here, since the details page has to show a change made on the page above it.
// The first withdrawal is refused and must leave the request as it was; the second succeeds.
test('after a request is withdrawn on the record page, the details page offers a new one', async () => {
  const app = await openDetails(1052, { real: /refundDetails/ })
  expect(app.text()).not.toContain('申请售后')
  await app.tap('查看详情')
  server.refuse('refund/cancel', { msg: '稍后再试' })
  await app.tap('撤销退款')
  await app.answer('确定')
  expect(app.text()).not.toContain('售后关闭')

  await app.tap('撤销退款')
  await app.answer('确定')
  expect(app.text()).toContain('售后关闭')
  expect(app.text()).not.toContain('撤销退款')
  await app.back()
  expect(app.text()).toMatch(/售后关闭.*申请售后/)
})
