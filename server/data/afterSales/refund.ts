import {
  type RefundAmounts,
  refundStatus,
  refundType,
  type ReturnParcel,
} from '../../../src/project/records/refund'
import { sumOf } from '../lists'
import { amountsOf, type Order, type OrderLine } from '../orders/order'
import { fen } from '../wallet'

/** So many pieces of a line. */
export interface Piece {
  line: OrderLine
  count: number
}

/** An after-sales request as the server keeps it. Amounts are whole fen, times Unix seconds. */
export interface Refund {
  id: number
  orderId: string
  type: number
  status: number
  pieces: Piece[]
  /** It also gives back what is charged once an order: freight, tags and added services. */
  endsOrder: boolean
  amounts: Record<keyof RefundAmounts, number>
  parcel?: ReturnParcel
  createdAt: number
  isRead: boolean
  /** The `platformDecision` that went to the outside platform; 0 for none. */
  decision: number
  pictures: string[]
  /** The earliest first. */
  entries: { time: number; byUser: boolean; action: string; content: string }[]
}

const { closed, completed, refunded, waiting, returnAgreed, refundRefused, returnRefused } = refundStatus
const withdrawable: number[] = [waiting, returnAgreed, refundRefused, returnRefused]

export const isPaidBack = ({ status }: Refund) => status === completed || status === refunded
export const isUnderWay = (refund: Refund) => refund.status !== closed && !isPaidBack(refund)
export const mayWithdraw = ({ status }: Refund) => withdrawable.includes(status)

export const countOf = (pieces: { count: number }[]) => sumOf(pieces, ({ count }) => count)

/**
 * Before shipping, the fees of the pieces come back with them, and with the last piece what was charged once, less the
 * coupon. After shipping only the goods do, less the stall's return fee and the coupon's share.
 */
export function refundAmounts(
  order: Order,
  type: number,
  pieces: Piece[],
  endsOrder: boolean,
): Refund['amounts'] {
  const sum = (each: (line: OrderLine) => number) => sumOf(pieces, ({ line, count }) => each(line) * count)
  const isReturn = type === refundType.withReturn
  const fee = (price: number) => (isReturn ? 0 : price * countOf(pieces))
  const once = (amount: number) => (endsOrder ? amount : 0)

  const paid = amountsOf(order)
  // A coupon goes against the freight first, and the rest against the goods by their value.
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
