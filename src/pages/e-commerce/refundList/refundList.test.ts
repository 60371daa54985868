// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { openApp, server } from '@/testing/app'
import { orderId } from '@/testing/demo'

const LIST = 'refund/getList'
const openList = () => openApp('/pages/e-commerce/refundList/refundList')
/**
 * Picks the button in the card whose text contains this order's number, as several cards have
 * buttons with the same label.
 */
const ofOrder = (end: number) => ({ near: new RegExp(orderId(end)) })

test('the filter sends "全部" as an empty text, and no dates while none are chosen', async () => {
  const app = await openList()
  await app.tap('筛选')
  await app.type('请输入查找的订单号', '181051')
  await app.tap('确定')
  const paging = { page: '1', limit: '60' }
  // Opening the list sends the paging alone. Once the filter is confirmed, each picker and text
  // row sends its key, even when empty, while `create_time` adds nothing without chosen days.
  expect(app.sent(LIST)).toEqual([
    paging,
    {
      ...paging,
      refund_type: '',
      refund_status: '',
      courier_type: '',
      refund_goods_type: '',
      is_order_remark: '',
      order_id: '181051',
      courier_no: '',
    },
  ])
  expect(app.texts('.refund-cell')).toEqual([expect.stringContaining('同意退货')])
})

test('a row is marked as read once; if that fails no error shows, and the next tap tries again', async () => {
  const app = await openList()
  server.fail('common/setRead')
  // The first tap's mark fails, so the second tap on the same order has to send it again. The
  // third tap, on another order, sends none.
  for (const [button, end] of [
    ['订单详情', 1051],
    ['退款详情', 1051],
    ['订单详情', 1020],
  ] as const) {
    await app.tap(button, ofOrder(end))
    // A failed mark must not keep the user from the details, so the page opens after each tap.
    expect(app.top().query).toEqual({ id: orderId(end) })
    await app.back()
  }
  const mark = { id_list: [605], type: 'refund' }
  expect([app.sent('common/setRead'), app.toasts()]).toEqual([[mark, mark], []])
  expect(
    app.wrapper
      .findAll('.refund-cell')
      .find((card) => card.text().includes('181051'))
      ?.html(),
  ).not.toContain('未读')
})

test('a row is shown as read even if it was reloaded while the mark was saved', async () => {
  const app = await openList()
  // The mark is held while the filter loads the list again, so the row on screen is a newer one
  // than the row that was tapped. The reply still has to reach it, and the second tap must not
  // send another mark meanwhile.
  const release = server.hold('common/setRead')
  await app.tap('订单详情', ofOrder(1051))
  await app.back()
  await app.tap('筛选')
  await app.type('请输入查找的订单号', '181051')
  await app.tap('确定')
  await app.tap('退款详情')
  await app.back()
  release()
  await app.settle()
  expect(app.sent('common/setRead')).toHaveLength(1)
  expect(app.wrapper.get('.refund-cell').html()).not.toContain('未读')
})

// The order decides which single choice the sheet offers: 1057 can only be agreed to, sent as
// `operateType` 1, and 1058 can only be refused, sent as 2.
test.each([
  [1057, '同意退款', 1, '已同意买家退款'],
  [1058, '拒绝退款', 2, '已拒绝买家退款'],
])('for order %i the only choice is %s', async (end, button, operateType, outcome) => {
  const app = await openList()
  await app.tap('同意平台买家退款', ofOrder(end))
  expect(app.texts('.zr-sheet .zr-button')).toEqual(['关闭', button])
  await app.tap(button)
  expect(await app.answer('确定')).toContain('此举将同步至平台')
  expect(app.sent('agreePlatformRefund')).toMatchObject([{ operateType, order_id: orderId(end) }])
  // Reads the card again after the answer: it has to show the outcome and no longer offer the
  // button, so the same refund can't be answered twice from the list.
  const card = app.texts('.refund-cell').find((text) => ofOrder(end).near.test(text))
  expect(card).toContain(outcome)
  expect(card).not.toContain('同意平台买家退款')
})

test('an empty platform refund shows the sheet without rows', async () => {
  const app = await openList()
  // The server replies with an empty list instead of a record. The sheet must still open with its
  // title.
  server.reply('ptRefund/getInfo', [])
  await app.tap('同意平台买家退款', ofOrder(1057))
  expect(app.texts('.zr-sheet')).toEqual([expect.stringContaining('抖音订单退款信息')])
  expect(app.texts('.zr-sheet .zr-row')).toEqual([])
})
