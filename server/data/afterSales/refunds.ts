/*
 * Lets a user file and withdraw refund requests and keeps the order in step with them. draftRefund
 * checks a choice of lines and computes its amounts without storing anything; fileRefund repeats
 * that, compares the sum with what the user saw, and only then stores the request. Filing raises
 * `requested` on the order's lines and withdrawing lowers it again, so these counts limit what can
 * still be requested.
 */
import { orderStatus, type OrderStatus } from '../../../src/project/records/order'
import { type RefundChoice, refundStatus, refundType } from '../../../src/project/records/refund'
import { refuse } from '../../reply'
import { now } from '../clock'
import { sumOf } from '../lists'
import { findOrder, nextSerial } from '../orders'
import { log, type Order } from '../orders/order'
import { type Owner, ownList } from '../owner'
import { yuan } from '../wallet'
import { demoRefunds } from './demoRefunds'
import { countOf, isUnderWay, mayWithdraw, type Refund, refundAmounts, type RefundLine } from './refund'

/** All refund requests of an account, newest first for each order. */
export const refundsOf = ownList(demoRefunds)

/** The current request of an order comes first: one that is under way, or else the newest. */
export const refundsFor = (owner: Owner, id: string) =>
  refundsOf(owner)
    .filter(({ orderId }) => orderId === id)
    .sort((one, other) => Number(isUnderWay(other)) - Number(isUnderWay(one)))

/**
 * The search covers only this order's requests, so an id that belongs to another order is refused
 * as well.
 */
export const findRefund = (owner: Owner, orderId: string, id: number) =>
  refundsFor(owner, orderId).find((one) => one.id === id) ?? refuse('售后记录不存在')

/** The type of refund that an order allows, by its status. */
const typeFor: Record<OrderStatus, number | undefined> = {
  [orderStatus.cancelled]: undefined,
  [orderStatus.unpaid]: undefined,
  [orderStatus.unshipped]: refundType.moneyOnly,
  [orderStatus.shipped]: refundType.withReturn,
  [orderStatus.afterSales]: undefined,
}

function piecesOf(order: Order, { refund_type, items }: RefundChoice): RefundLine[] {
  const pieces = items.map(({ mrv_order_detail_id, refund_product_count }) => {
    const line =
      order.lines.find(({ id }) => id === Number(mrv_order_detail_id)) ?? refuse('订单中没有该商品')
    // Text such as "2" becomes a number here. An empty text gives 0 and other words NaN, and the
    // next check refuses both.
    const count = Number(refund_product_count)
    // Pieces already requested or refunded can't be chosen again: of 5 pieces with 1 requested and
    // 1 refunded, at most 3 are left.
    if (!Number.isInteger(count) || count < 1 || count > line.count - line.requested - line.refunded)
      refuse('申请数量超出可售后数量')
    if (refund_type === refundType.withReturn && !line.goods.returnPolicy) refuse('该商品不支持退货')
    return { line, count }
  })
  if (!pieces.length) refuse('请选择售后商品')
  // Each entry was checked alone, so the same line sent twice with 2 of its 3 pieces would pass
  // with 4. The set finds this because both entries hold the same line object.
  if (new Set(pieces.map(({ line }) => line)).size < pieces.length) refuse('售后商品重复')
  return pieces
}

/** The refund request for these lines, not stored yet. Refuses if it isn't possible. */
export function draftRefund(owner: Owner, choice: RefundChoice) {
  const order = findOrder(owner, String(choice.order_id))
  const type = typeFor[order.status] ?? refuse('当前订单状态不能申请售后')
  // The type follows from the order's status now. If the order was shipped after the user opened
  // the form, the types differ and the form has to be filled in anew.
  if (type !== choice.refund_type) refuse('订单状态已变化，请重新申请')
  const pieces = piecesOf(order, choice)
  const left = sumOf(order.lines, (line) => line.count - line.requested - line.refunded)
  // Withdrawing another request can free pieces after one has already ended the order. Without
  // this check, the last of them would refund freight, tags and added services a second time.
  const isEnded = refundsFor(owner, order.id).some(
    (one) => one.endsOrder && one.status !== refundStatus.closed,
  )
  const endsOrder = type === refundType.moneyOnly && countOf(pieces) === left && !isEnded
  return {
    orderId: order.id,
    type,
    pieces,
    endsOrder,
    amounts: refundAmounts(order, type, pieces, endsOrder),
  }
}

/**
 * Marks the entry as the user's own, so it doesn't suit messages of the staff.
 */
export function addEntry({ entries }: Refund, action: string, content: string) {
  entries.push({ time: now(), byUser: true, action, content })
}

/** Stores a refund request. `amount` is the amount that the user saw, in fen. */
export function fileRefund(owner: Owner, choice: RefundChoice, amount: number, remark: string) {
  const draft = draftRefund(owner, choice)
  // The amounts are computed anew, so the sent sum is only compared, never stored. A mismatch
  // stops here, before the list or the order changes.
  if (amount !== draft.amounts.apply_refund_money) refuse('退款金额与所选商品不符，请重新申请')
  const refund: Refund = {
    ...draft,
    id: nextSerial(owner),
    status: refundStatus.waiting,
    createdAt: now(),
    isRead: false,
    decision: 0,
    pictures: [],
    entries: [],
  }
  addEntry(refund, '申请售后', remark || `申请退款${yuan(amount)}元`)
  // Adding at the front keeps the list newest first, which refundsFor relies on when it picks the
  // current request.
  refundsOf(owner).unshift(refund)

  const order = findOrder(owner, refund.orderId)
  for (const { line, count } of refund.pieces) line.requested += count
  order.afterSalesId = refund.id
  log(order, '申请售后', `申请退款${yuan(amount)}元`)
}

export function withdrawRefund(owner: Owner, refund: Refund) {
  // A closed request can't be withdrawn, so a second call stops here and doesn't lower `requested`
  // twice.
  if (!mayWithdraw(refund)) refuse('当前售后状态不能撤销')
  const order = findOrder(owner, refund.orderId)
  // Find the lines by id: the demo requests have copies of them.
  for (const { line, count } of refund.pieces) {
    const own = order.lines.find(({ id }) => id === line.id)
    if (own) own.requested -= count
  }
  refund.status = refundStatus.closed
  addEntry(refund, '撤销申请', '用户撤销了售后申请')
  log(order, '撤销售后', '用户撤销了售后申请')
}
