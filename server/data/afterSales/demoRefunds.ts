/*
 * Derives the demo refund requests from the demo orders, so that pieces, amounts and times follow
 * from the order, and status and texts come from a table. demoRefunds picks the orders with an
 * `afterSalesId`, and refundOf joins each with its table entry and has refundAmounts compute the
 * money. The id also decides the courier and the read mark, so these are the same on each call.
 */
import { refundStatus, refundStatusList, refundType } from '../../../src/project/records/refund'
import { HOUR } from '../clock'
import { companies } from '../couriers'
import { picture } from '../goods'
import { demoOrders } from '../orders/demo'
import { isAllInAfterSales, type Order } from '../orders/order'
import { titleOf } from './titleOf'
import { type Refund, refundAmounts } from './refund'

interface DemoRefund {
  status: number
  reason: string
  /** The last message of the staff. */
  answer?: string
  /** Whether the buyer has sent the goods back. */
  isSent?: boolean
}

/** By the order's `afterSalesId`. How many pieces are refunded is in `requested` and `refunded` of the order's lines. */
const demoRefundTexts: Record<number, DemoRefund> = {
  601: { status: refundStatus.waiting, reason: '买家少要一件' },
  602: { status: refundStatus.refundAgreed, reason: '买家取消了订单', answer: '尚未拿货，同意退款' },
  603: { status: refundStatus.refunded, reason: '尺码偏小', answer: '货款已退回余额', isSent: true },
  604: { status: refundStatus.completed, reason: '拍错了颜色', answer: '全部款项已退回余额' },
  605: { status: refundStatus.returnAgreed, reason: '七天无理由退货', answer: '请寄回商品并填写快递单号' },
  606: { status: refundStatus.refundRefused, reason: '不喜欢', answer: '吊牌已剪，档口拒收', isSent: true },
  607: { status: refundStatus.returnRefused, reason: '有色差', answer: '超过7天未收到退货', isSent: true },
  608: { status: refundStatus.arrived, reason: '线头较多', answer: '包裹已签收，等待验收', isSent: true },
  609: { status: refundStatus.approved, reason: '买家不想要了', answer: '审核通过，等待财务退款' },
  610: { status: refundStatus.failed, reason: '尺码偏大', answer: '档口暂未退款，将再次处理', isSent: true },
  611: {
    status: refundStatus.completed,
    reason: '抖音买家退货',
    answer: '验收无误，货款已退回',
    isSent: true,
  },
  612: { status: refundStatus.closed, reason: '抖音买家退货', answer: '买家未寄回商品，售后关闭' },
}

function refundOf(order: Order): Refund {
  // An `afterSalesId` without an entry in the table makes the next line throw, so a new demo order
  // with such an id needs an entry too.
  const id = order.afterSalesId
  const { status, reason, answer, isSent } = demoRefundTexts[id]
  const type = order.shippedAt ? refundType.withReturn : refundType.moneyOnly
  // Open and paid-back pieces both count: a line with 1 requested and 2 refunded is held with 3.
  // Lines with 0 drop out below.
  const held = order.lines.map((line) => ({ line, count: line.requested + line.refunded }))
  // The order's lines no longer count the pieces of a closed request: assume one.
  const pieces =
    status === refundStatus.closed ? [{ ...held[0], count: 1 }] : held.filter(({ count }) => count)
  // For a shipped order this is false whatever its lines hold, so what was charged once per order
  // stays out of the refund.
  const endsOrder = !order.shippedAt && isAllInAfterSales(order)
  // Without a time of receipt the time of payment is the base. An answer is logged 5 hours after
  // the request, so 7 hours after that base.
  const createdAt = (order.receivedAt || order.paidAt) + 2 * HOUR
  // The remainder is 0, 1 or 2, so three couriers must exist even if the request has no parcel.
  // Request 605 gets the one at index 2.
  const { companyId, code, name } = companies()[id % 3]
  const entries = [{ time: createdAt, byUser: true, action: '申请售后', content: reason }]
  if (answer)
    entries.push({
      time: createdAt + 5 * HOUR,
      byUser: false,
      action: titleOf(refundStatusList, status),
      content: answer,
    })
  return {
    id,
    orderId: order.id,
    type,
    status,
    pieces,
    endsOrder,
    amounts: refundAmounts(order, type, pieces, endsOrder),
    parcel: isSent
      ? { courier_id: companyId, courier_code: code, courier_name: name, courier_no: `7731902846${id}` }
      : undefined,
    createdAt,
    isRead: id % 3 !== 2,
    decision: 0,
    pictures:
      status === refundStatus.refundRefused
        ? [picture(pieces[0].line.goods, 'front', 800), picture(pieces[0].line.goods, 'close', 800)]
        : [],
    entries,
  }
}

export const demoRefunds = () =>
  demoOrders()
    .filter(({ afterSalesId }) => afterSalesId)
    .map(refundOf)
