import { findOrder, ordersOf } from '../data/orders'
import { logRecords, orderRecord, traceRecord } from '../data/orders/records'
import { ok, refuse } from '../reply'
import type { Group } from '../router'

export const orderDetails: Group = ({ member }) => {
  member('GET', 'v1/mrvOrder/getInfo', (call) => ok(orderRecord(findOrder(call, call.text('order_id')))))
  member('GET', 'v1/mrvOrder/getOrderLog', (call) => ok(logRecords(findOrder(call, call.text('order_id')))))

  member('POST', 'v1/logistic/wpTrajectory', (call) => {
    const number = call.text('mailNo') || refuse('请输入快递单号')
    const order = ordersOf(call).find(({ waybill }) => waybill === number)
    if (order?.courier.code === 'SF' && call.text('tel') !== order.receiver.mobile.slice(-4))
      refuse('查询顺丰快递需提供收件人手机号后四位')
    return ok(order ? traceRecord(order) : {})
  })
}
