/** What a market order offers and what it costs, for its card and its details alike. */
import { add, addKnown, compare, fenToYuan, round, subtract, times, type Amount } from '@/common/money'
import { skuUnitPrice } from './goodsRules'
import {
  CLAIM_PAID,
  courierIntercept,
  deliverStatus,
  deliverType,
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

const { unpaid, unshipped, shipped, afterSales } = orderStatus

/** The buttons whose condition holds, in the order written. */
const offered = <Button extends AnyButton>(conditions: Record<Button, boolean>): Button[] =>
  (Object.keys(conditions) as Button[]).filter((button) => conditions[button])

const isAbove0 = (amount: Amount): boolean => compare(amount, 0) > 0
const isWaiting = ({ order_status }: OrderRow): boolean =>
  order_status === unpaid || order_status === unshipped

/** Paid, still here, and untouched by after-sales. */
const isChangeable = (order: OrderItem): boolean =>
  order.order_status === unshipped && !Number(order.refund_service_id)

function cardConditions(order: OrderRow): Record<CardButton, boolean> {
  const { order_status: status, re_status, is_refund } = order
  const isPaid = status === unshipped || status === shipped || status === afterSales
  const hasRefund = status === afterSales || re_status > 0 || is_refund > 0
  const isBeingRefunded = re_status > 0 && is_refund === WHOLE_REFUND
  return {
    cancel: status === unpaid,
    pay: status === unpaid,
    courierNo: status === unshipped && !order.shipping_sn && !isBeingRefunded,
    refundDetails: isPaid && hasRefund,
    applyRefund: isPaid && !hasRefund,
  }
}

export const cardButtons = (order: OrderRow): CardButton[] => offered(cardConditions(order))

/** The bottom bar of the details: the card's buttons, and the turn into a gift order. */
export function barButtons(order: OrderItem): BarButton[] {
  const { refundDetails, applyRefund, ...first } = cardConditions(order)
  const toGift = isChangeable(order) && order.deliver_type === deliverType.normal
  return offered({ ...first, toGift, refundDetails, applyRefund })
}

const INTERCEPT_MS = 15 * 24 * 60 * 60 * 1000

/** Couriers stop or redirect a parcel for 15 days after it has left. `now` is in ms. */
export const isInterceptable = (order: OrderItem, now: number): boolean =>
  order.order_status === shipped && now - INTERCEPT_MS <= order.shipping_time * 1000

export function courierButtons(order: OrderItem, interceptable: boolean): CourierButton[] {
  const hasNumber = Boolean(order.shipping_sn)
  const courierCan = (only: number): boolean =>
    interceptable && [courierIntercept.both, only].includes(order.is_courier_intercept)
  return offered({
    changeAddress: isWaiting(order) && !hasNumber,
    changeCourier: isChangeable(order) && !hasNumber && !Number(order.coupon_id),
    intercept: courierCan(courierIntercept.interceptOnly),
    redirect: courierCan(courierIntercept.redirectOnly),
    logistics: hasNumber,
  })
}

/** Nobody is fetching the goods yet. */
const EXCHANGEABLE: number[] = [
  deliverStatus.waiting,
  deliverStatus.short,
  deliverStatus.discontinued,
  deliverStatus.tomorrow,
  deliverStatus.inTwoDays,
  deliverStatus.undated,
]

export const lineButtons = (order: OrderItem, line: OrderGoodsItem): LineButton[] =>
  offered({
    exchange:
      isChangeable(order) &&
      EXCHANGEABLE.includes(order.deliver_status) &&
      order.deliver_type === deliverType.normal &&
      !line.refund_product_count,
    afterSales:
      order.order_status !== unpaid &&
      order.order_status !== afterSales &&
      line.product_count > (line.all_refund_product_count || 0),
  })

/** Hours until the source platform's shipping deadline, below 0 once it is past; 0 when there is none to show. */
export const hoursToDeadline = (order: OrderRow): number =>
  (isWaiting(order) && Number(order.order_deliver_after_time)) || 0

/** Nothing when the server has left out one of the amounts: such orders can't be paid. */
export const jointAmount = (orders: readonly Pick<OrderRow, 'payment_money'>[]): number | undefined =>
  addKnown(...orders.map((order) => order.payment_money))

export interface OrderAmount {
  label: string
  /** Yuan; what is missing stays missing. */
  value: Amount
}

/** What an order or a refund is made of. */
export interface AmountBreakdown {
  goods: number
  /** Of the goods, where there are several. */
  parts: OrderAmount[]
  fees: OrderAmount[]
  deductions?: OrderAmount[]
}

const always = (label: string, value: Amount): OrderAmount[] => [{ label, value }]
export const ifAny = (label: string, value: Amount): OrderAmount[] =>
  isAbove0(value) ? [{ label, value }] : []

/** `goods` includes the added services, but not the surcharges. */
export function goodsBreakdown(
  goods: Amount,
  services: Amount,
  surcharges: Amount,
): Omit<AmountBreakdown, 'fees'> {
  const extras = [...ifAny('增值服务费', services), ...ifAny('附加费', surcharges)]
  return {
    goods: add(goods, surcharges),
    parts: extras.length ? [...always('商品货款', subtract(goods, services)), ...extras] : [],
  }
}

/** The fees that a card names as part of its total. */
export const cardFees = (order: OrderRow): OrderAmount[] => [
  ...always('快递费', order.shipping_money),
  ...ifAny('检查费', order.check_goods_money),
  ...ifAny('附加费', order.additional_money),
  ...always('服务费', order.service_money),
]

/** The goods' total, its parts where there are several, and the fees. What is paid is the server's sum, not theirs. */
export function orderAmounts(order: OrderItem): AmountBreakdown {
  const services = add(
    ...order.goods_service_list.map((line) => times(line.product_price, line.product_count)),
  )
  return {
    ...goodsBreakdown(order.order_money, services, order.additional_money),
    fees: [
      ...always('快递费', order.shipping_money),
      ...always('服务费', order.service_money),
      ...ifAny('检查费', order.check_goods_money),
      ...ifAny('退货服务费', order.refund_insurance_money),
      ...ifAny('吊牌费', order.brand_label_money),
    ],
  }
}

export const claimAmount = (claim: OrderClaim): OrderAmount =>
  claim.service_status === CLAIM_PAID
    ? { label: '理赔金额', value: fenToYuan(claim.pay_price) }
    : { label: '申请金额', value: fenToYuan(claim.apply_pay_price) }

/** Yuan to pay when a line is exchanged for this SKU; below 0, to get back. */
export function exchangeDifference(
  line: Record<'product_price' | 'additional_price' | 'product_count', Amount>,
  sku: Parameters<typeof skuUnitPrice>[0],
): number {
  return round(
    times(subtract(skuUnitPrice(sku), line.product_price, line.additional_price), line.product_count),
  )
}
