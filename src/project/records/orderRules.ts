/** Which buttons a market order offers, and its amounts: for its card and for its details page. */
import { add, addKnown, fenToYuan, isPrice, round, subtract, times, type Amount } from '@/common/money'
import { skuUnitPrice } from './goodsRules'
import {
  awaitsShipping,
  CLAIM_PAID,
  courierIntercept,
  deliverStatus,
  deliverType,
  isKnownStatus,
  isPaid,
  orderStatus,
  WHOLE_REFUND,
  type OrderClaim,
  type OrderGoodsItem,
  type OrderItem,
  type OrderRow,
} from './order'

export const buttonTexts = {
  cancel: '取消订单',
  pay: '支付',
  courierNo: '获取快递单',
  toGift: '转礼品单',
  applyRefund: '申请退款',
  refundDetails: '退款详情',
  changeAddress: '修改发货地址',
  changeCourier: '修改发货快递',
  intercept: '快递拦截',
  redirect: '修改派件地址',
  logistics: '物流详情',
  exchange: '换货',
  afterSales: '售后',
} as const

export type AnyButton = keyof typeof buttonTexts
export type CardButton = 'cancel' | 'pay' | 'courierNo' | 'applyRefund' | 'refundDetails'
export type BarButton = CardButton | 'toGift'
export type CourierButton = 'changeAddress' | 'changeCourier' | 'intercept' | 'redirect' | 'logistics'
export type LineButton = 'exchange' | 'afterSales'

/** The buttons whose condition is true, in the order of the record. */
const visibleButtons = <Button extends AnyButton>(conditions: Record<Button, boolean>): Button[] =>
  (Object.keys(conditions) as Button[]).filter((button) => conditions[button])

/** Goods and courier can be changed between payment and shipping, unless there were after-sales. */
const isChangeable = (order: OrderItem): boolean =>
  order.order_status === orderStatus.unshipped && !Number(order.refund_service_id)

function cardConditions(order: OrderRow): Record<CardButton, boolean> {
  const { order_status: status, re_status, is_refund } = order
  const offersRefund = isKnownStatus(status) && isPaid(status)
  const hasRefund = status === orderStatus.afterSales || re_status > 0 || is_refund > 0
  const isBeingRefunded = re_status > 0 && is_refund === WHOLE_REFUND
  return {
    cancel: status === orderStatus.unpaid,
    pay: status === orderStatus.unpaid,
    courierNo: status === orderStatus.unshipped && !order.shipping_sn && !isBeingRefunded,
    refundDetails: offersRefund && hasRefund,
    applyRefund: offersRefund && !hasRefund,
  }
}

export const cardButtons = (order: OrderRow): CardButton[] => visibleButtons(cardConditions(order))

/** The buttons at the bottom of the details page: those of the card, and the one that makes it a gift order. */
export function barButtons(order: OrderItem): BarButton[] {
  const { refundDetails, applyRefund, ...first } = cardConditions(order)
  const toGift = isChangeable(order) && order.deliver_type === deliverType.normal
  return visibleButtons({ ...first, toGift, refundDetails, applyRefund })
}

const INTERCEPT_MS = 15 * 24 * 60 * 60 * 1000

/** Couriers stop or redirect a parcel up to 15 days after shipping. `now` is in ms. */
export const isInterceptable = (order: OrderItem, now: number): boolean =>
  order.order_status === orderStatus.shipped && now - INTERCEPT_MS <= order.shipping_time * 1000

export function courierButtons(order: OrderItem, interceptable: boolean): CourierButton[] {
  const hasNumber = Boolean(order.shipping_sn)
  const courierCan = (action: number): boolean =>
    interceptable && [courierIntercept.both, action].includes(order.is_courier_intercept)
  return visibleButtons({
    changeAddress: awaitsShipping(order.order_status) && !hasNumber,
    changeCourier: isChangeable(order) && !hasNumber && !Number(order.coupon_id),
    intercept: courierCan(courierIntercept.interceptOnly),
    redirect: courierCan(courierIntercept.redirectOnly),
    logistics: hasNumber,
  })
}

/** The states in which the warehouse neither has the goods nor is fetching them. */
const EXCHANGEABLE: number[] = [
  deliverStatus.waiting,
  deliverStatus.short,
  deliverStatus.discontinued,
  deliverStatus.tomorrow,
  deliverStatus.inTwoDays,
  deliverStatus.undated,
]

export const lineButtons = (order: OrderItem, line: OrderGoodsItem): LineButton[] =>
  visibleButtons({
    exchange:
      isChangeable(order) &&
      EXCHANGEABLE.includes(order.deliver_status) &&
      order.deliver_type === deliverType.normal &&
      !line.refund_product_count,
    afterSales:
      order.order_status !== orderStatus.unpaid &&
      order.order_status !== orderStatus.afterSales &&
      line.product_count > (line.all_refund_product_count || 0),
  })

/** Hours until the platform's shipping deadline, negative after it; 0 without one, or once the order is shipped. */
export const hoursToDeadline = (order: OrderRow): number =>
  (awaitsShipping(order.order_status) && Number(order.order_deliver_after_time)) || 0

/** The sum of the amounts to pay. Undefined if one of them is missing: such orders can't be paid. */
export const totalToPay = (orders: readonly Pick<OrderRow, 'payment_money'>[]): number | undefined =>
  addKnown(...orders.map((order) => order.payment_money))

interface OrderAmount {
  label: string
  /** Yuan; undefined if the server has sent none. */
  value: Amount
}

/** The amounts of an order or of a refund, as its page lists them. */
export interface AmountBreakdown {
  goods: number
  /** What `goods` consists of: price, added services, surcharges. Empty if it is the price alone. */
  parts: OrderAmount[]
  fees: OrderAmount[]
  deductions?: OrderAmount[]
}

/** No row for an amount of 0 or an unknown one; to be spread into a list. */
export const ifAbove0 = (label: string, value: Amount): OrderAmount[] =>
  isPrice(value) ? [{ label, value }] : []

/** `goods` includes the added services, but not the surcharges. All in yuan. */
export function goodsBreakdown(
  goods: Amount,
  services: Amount,
  surcharges: Amount,
): Omit<AmountBreakdown, 'fees'> {
  const extras = [...ifAbove0('增值服务费', services), ...ifAbove0('附加费', surcharges)]
  return {
    goods: add(goods, surcharges),
    parts: extras.length ? [{ label: '商品货款', value: subtract(goods, services) }, ...extras] : [],
  }
}

/** The fees that an order's card lists. */
export const cardFees = (order: OrderRow): OrderAmount[] => [
  { label: '快递费', value: order.shipping_money },
  ...ifAbove0('检查费', order.check_goods_money),
  ...ifAbove0('附加费', order.additional_money),
  { label: '服务费', value: order.service_money },
]

/** The amounts of the details page. Their sum isn't shown: what is paid is the server's `payment_money`. */
export function orderAmounts(order: OrderItem): AmountBreakdown {
  const services = add(
    ...order.goods_service_list.map((line) => times(line.product_price, line.product_count)),
  )
  return {
    ...goodsBreakdown(order.order_money, services, order.additional_money),
    fees: [
      { label: '快递费', value: order.shipping_money },
      { label: '服务费', value: order.service_money },
      ...ifAbove0('检查费', order.check_goods_money),
      ...ifAbove0('退货服务费', order.refund_insurance_money),
      ...ifAbove0('吊牌费', order.brand_label_money),
    ],
  }
}

export const claimAmount = (claim: OrderClaim): OrderAmount =>
  claim.service_status === CLAIM_PAID
    ? { label: '理赔金额', value: fenToYuan(claim.pay_price) }
    : { label: '申请金额', value: fenToYuan(claim.apply_pay_price) }

/** Yuan to pay for exchanging a line for this SKU; negative if the user gets money back. */
export function exchangeDifference(
  line: Record<'product_price' | 'additional_price' | 'product_count', Amount>,
  sku: Parameters<typeof skuUnitPrice>[0],
): number {
  return round(
    times(subtract(skuUnitPrice(sku), line.product_price, line.additional_price), line.product_count),
  )
}
