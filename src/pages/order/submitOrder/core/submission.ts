/** What the pages that create orders work on. */
import type { AddedGoods, AddedSku } from '@/project/records/addedGoods'
import type { Id, Money } from '@/project/records/common'
import type { CouponItem } from '@/project/records/coupon'
import type { PricedCourier } from '@/project/records/courier'
import { delivers } from '@/project/records/courierRules'
import { deliverType } from '@/project/records/order'
import type { OvertimeHours, ServiceOption } from '@/project/records/orderConfig'
import type { SentOrder } from './unanswered'

/** Which page it is: goods of the market, orders of an outside shop, or gifts in their place. */
export type SubmissionKind = 'manual' | 'dropShipping' | 'gift'

/** The one site that turns overdue orders into gift orders. */
export const GIFT_TURN_SITE = 1

export interface OrderSite {
  site_id: Id
  site_name: string
  site_code: string
}

/** What a site offers. All orders of the site share these records, so nothing is written into them. */
export interface SiteOffer {
  wp_list: PricedCourier[]
  wp_lp_list: PricedCourier[]
  added_list: AddedGoods[]
}

export interface ChosenSku extends AddedSku {
  goods_id: Id
  /** Units to add. */
  count: number
}

/** One order's options. */
export interface OrderConfig extends OvertimeHours {
  check_goods_list: ServiceOption[]
  /** The inspection's `type`, and its price a piece. */
  check_goods: number
  check_goods_price: Money
  /** Present when the order may have it. */
  refund_insurance?: ServiceOption
  is_refund_insurance: number
  hpk_type: number
  is_out_stock_refund: number
  courier_list: PricedCourier[]
  /** One of `courier_list`. */
  courierItem?: PricedCourier
  /** The server has refused the chosen courier. */
  allow_courier_spare: boolean
  added_list: AddedGoods[]
  added_select_sku: ChosenSku[]
  couponItem?: CouponItem
  gift_sku_id: Id
  /** `remark` of a manual order, `pt_remark` of any other. */
  remark: string
}

export interface Receiver {
  receiver_name1: string
  receiver_phone1: string
  receiver_address1: string
  province: string
  province_id: Id
  city: string
  city_id: Id
  district: string
  district_id: Id
}

export interface GoodsFigures {
  /** Pieces. */
  goods_count: number
  /** Missing while a price is. */
  goods_amount?: number
  goods_additional_amount: number
}

/** An order before it has its options. */
export interface OrderDraft extends OrderSite, GoodsFigures, Partial<Receiver> {
  deliver_type: number
  /** The platform that it comes from. */
  paitai: number
  paitai_name: string
}

/** One market order to be created. */
export interface SubmissionOrder extends OrderDraft {
  config_info: OrderConfig
  /** Set once the server has created it. From then on it is neither changed nor sent. */
  order_id?: Id
  /** It has been sent, and the answers of its pass are not all in. That can last longer than the mask. */
  isSending?: boolean
  /** What the server asks for it, in yuan; nothing when it didn't tell. */
  order_payment_money?: number
  /** What was sent for it without getting a reply: the server may have created it. */
  unanswered?: SentOrder
  /** Why the last try to create it failed. */
  order_error_msg?: string
}

export const isGiftOrder = (order: Pick<OrderDraft, 'deliver_type'>): boolean =>
  order.deliver_type === deliverType.gift

export const hasRegion = (order: Partial<Receiver>): boolean =>
  Boolean(Number(order.province_id) && Number(order.city_id))

export const isCreated = (order: Pick<SubmissionOrder, 'order_id'>): boolean => Boolean(order.order_id)

/** It was sent without getting a reply. */
export const mayBeCreated = (order: Pick<SubmissionOrder, 'order_id' | 'unanswered'>): boolean =>
  Boolean(order.unanswered) && !isCreated(order)

/** Its card shows what was sent, so it can't be changed. */
export const isLocked = (order: Pick<SubmissionOrder, 'order_id' | 'isSending'>): boolean =>
  isCreated(order) || Boolean(order.isSending)

/** Why a courier that has been priced for a region does not go there; empty when it does, or nobody has asked yet. */
export const courierProblem = (courier: PricedCourier): string =>
  courier.status === undefined || delivers(courier) ? '' : courier.error_msg || '该快递不可用'
