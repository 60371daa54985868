import {
  type RefundAmounts,
  refundStatus,
  refundType,
  type ReturnParcel,
} from '../../../src/project/records/refund'
import { sumOf } from '../lists'
import { amountsOf, type Order, type OrderLine } from '../orders/order'
import { fen } from '../wallet'

/** A line and how many pieces of it are refunded. */
export interface RefundLine {
  line: OrderLine
  count: number
}

/** A refund request as the server stores it. Amounts are whole fen, times Unix seconds. */
export interface Refund {
  id: number
  orderId: string
  type: number
  status: number
  pieces: RefundLine[]
  /** Whether it also refunds what is charged once per order: freight, tags and added services. */
  endsOrder: boolean
  amounts: Record<keyof RefundAmounts, number>
  parcel?: ReturnParcel
  createdAt: number
  isRead: boolean
  /** The `platformDecision` that was sent to the outside platform; 0 for none. */
  decision: number
  pictures: string[]
  /** The log, oldest first. */
  entries: { time: number; byUser: boolean; action: string; content: string }[]
}

const { closed, completed, refunded, waiting, returnAgreed, refundRefused, returnRefused } = refundStatus
const withdrawable: number[] = [waiting, returnAgreed, refundRefused, returnRefused]

export const isPaidBack = ({ status }: Refund) => status === completed || status === refunded
export const isUnderWay = (refund: Refund) => refund.status !== closed && !isPaidBack(refund)
export const mayWithdraw = ({ status }: Refund) => withdrawable.includes(status)

export const countOf = (pieces: { count: number }[]) => sumOf(pieces, ({ count }) => count)

/**
 * Before shipping, goods are refunded with their fees per piece, and the last pieces with what was charged once per
 * order. After shipping, only the goods are refunded, minus the stall's return fee if the order has no return service.
 * The coupon reduces both.
 */
export function refundAmounts(
  order: Order,
  type: number,
  pieces: RefundLine[],
  endsOrder: boolean,
): Refund['amounts'] {
  const sum = (each: (line: OrderLine) => number) => sumOf(pieces, ({ line, count }) => each(line) * count)
  const isReturn = type === refundType.withReturn
  const fee = (price: number) => (isReturn ? 0 : price * countOf(pieces))
  const once = (amount: number) => (endsOrder ? amount : 0)

  const paid = amountsOf(order)
  // The coupon reduces the freight first. The rest is distributed over the goods in proportion to their price.
  const offFreight = Math.min(paid.discount, paid.freight)
  const price = sum((line) => line.price)
  const goods = price - Math.ceil(((paid.discount - offFreight) * price) / (paid.goods || 1))
  const parts = {
    goods_refund_money: goods + once(paid.addedServices),
    additional_refund_money: sum((line) => line.surcharge),
    express_refund_money: once(paid.freight - offFreight),
    service_refund_money: fee(order.rate.service),
    check_goods_refund_money: fee(order.inspection.price),
    refund_insurance_money: fee(order.returnService.price),
    brand_label_refund_money: once(paid.tags),
  }
  const isCharged = isReturn && !order.returnService.price
  const waste_money = isCharged
    ? Math.min(
        goods,
        sum((line) => fen(line.goods.refundFee)),
      )
    : 0
  return {
    ...parts,
    goods_refund_service_money: once(paid.addedServices),
    waste_money,
    apply_refund_money: Object.values(parts).reduce((total, part) => total + part) - waste_money,
  }
}
