/** The records of the three pages that create orders. */
import type { AddedGoods, AddedSku } from '@/project/records/addedGoods'
import type { Id, Money } from '@/project/records/common'
import type { CouponItem } from '@/project/records/coupon'
import type { PricedCourier } from '@/project/records/courier'
import { delivers } from '@/project/records/courierRules'
import { markets } from '@/project/records/markets'
import { deliverType } from '@/project/records/order'
import type { OfferedService, OvertimeHours } from '@/project/records/orderConfig'
import type { PlatformReceiver } from '@/project/records/receiver'

/**
 * A manual order is entered by hand, with goods from the cart or a goods page. The others are made from platform orders,
 * those of the user's shops on Pinduoduo, Taobao and so on: `dropShipping` ships the goods, `gift` a gift in their place.
 */
export type SubmissionKind = 'manual' | 'dropShipping' | 'gift'

/** The only site with the option "超时转礼品单": it ships a gift in place of an overdue order's goods. */
export const GIFT_TURN_SITE = markets.guangzhou.id

export interface OrderSite {
  site_id: Id
  site_name: string
  site_code: string
}

/** What a site offers. Its orders share these records, so they must not be changed. */
export interface SiteOffer {
  /** Couriers for goods, and for gifts. */
  wp_list: PricedCourier[]
  wp_lp_list: PricedCourier[]
  added_list: AddedGoods[]
}

export interface ChosenSku extends AddedSku {
  goods_id: Id
  /** The number of units, which can be smaller than that of the order's pieces. */
  count: number
}

/** The options of an order. */
export interface OrderConfig extends OvertimeHours {
  check_goods_list: OfferedService[]
  /** `type` of the chosen inspection, and its price a piece. */
  check_goods: number
  check_goods_price: Money
  /** The return service; undefined when the order can't have it. */
  refund_insurance?: OfferedService
  is_refund_insurance: number
  hpk_type: number
  is_out_stock_refund: number
  courier_list: PricedCourier[]
  /** One of `courier_list`. */
  courierItem?: PricedCourier
  /** The server has refused a courier for this order, so the spare ones are offered too. */
  allow_courier_spare: boolean
  added_list: AddedGoods[]
  added_select_sku: ChosenSku[]
  couponItem?: CouponItem
  gift_sku_id: Id
  /** Sent as `remark` of a manual order, and as `pt_remark` of the others. */
  remark: string
}

export interface GoodsFigures {
  /** The number of pieces. */
  goods_count: number
  /** Yuan without surcharges; undefined while a price is unknown. */
  goods_amount?: number
  goods_additional_amount: number
}

/** An order without its options. */
export interface OrderDraft extends OrderSite, GoodsFigures, Partial<PlatformReceiver> {
  deliver_type: number
  /** The platform on which the buyer has ordered. */
  paitai: number
  paitai_name: string
}

/** An order that is to be created. */
export interface SubmissionOrder extends OrderDraft {
  config_info: OrderConfig
  /** Set when the server has created the order. From then on it is neither changed nor sent again. */
  order_id?: Id
  /** True from the request until the replies of all orders that were sent with it. Can outlast the loading mask. */
  isSending?: boolean
  /** The amount to pay that the server has calculated, in yuan. */
  order_payment_money?: number
  /** The requests whose replies were lost, as JSON: the server may have created an order from each of them. */
  unanswered?: string[]
  /** Why the last request failed. */
  order_error_msg?: string
}

export const isGiftOrder = (order: Pick<OrderDraft, 'deliver_type'>): boolean =>
  order.deliver_type === deliverType.gift

export const hasRegion = (order: Partial<PlatformReceiver>): boolean =>
  Boolean(Number(order.province_id) && Number(order.city_id))

export const isCreated = (order: Pick<SubmissionOrder, 'order_id'>): boolean => Boolean(order.order_id)

/** The reply was lost, so the server may have created the order. */
export const mayBeCreated = (order: Pick<SubmissionOrder, 'order_id' | 'unanswered'>): boolean =>
  Boolean(order.unanswered) && !isCreated(order)

/** The order can't be changed: its card has to show what was sent. */
export const isLocked = (order: Pick<SubmissionOrder, 'order_id' | 'isSending'>): boolean =>
  isCreated(order) || Boolean(order.isSending)

/** Why the courier doesn't deliver to the receiver's region; '' when it does, or while there is no receiver. */
export const courierProblem = (courier: PricedCourier): string =>
  courier.status === undefined || delivers(courier) ? '' : courier.error_msg || '该快递不可用'
