/** What is sent to create an order, and what comes back. */
import type { Fields } from '@/common/shape'
import type { Id, Money } from './common'
import type { OvertimeHours, SkuRef } from './orderConfig'
import type { Receiver } from './receiver'

/** The fields that manual, drop-shipping and gift orders have in common. */
export interface NewOrderBody extends Receiver {
  /** `id` and `courier_id` of the courier. */
  wp_id: Id
  courier_id: Id
  /** `type` of the inspection. */
  is_check_goods: number
  /** 1: with the return service. */
  is_refund_insurance: number
  /** 1: ship what is in stock, refund the rest. */
  is_out_stock_refund: number
  /** 3: put a card into the parcel that asks the buyer for a review. */
  comment_type: 0 | 3
  brand_label_id: 0
  brand_label_name: ''
  /** Added services and hang tags. */
  lp_list: (SkuRef & { product_count: number; sku_img: string })[]
  remark: string
  /** `activity_id` of the coupon; 0 without one. */
  activity_id: Id
  /** The kind of client: see `config.projectPlatform()`. */
  type: number
  v: 3
  /** A `deliverType`. */
  deliver_type: number
  dfs_id: 1
}

export interface ManualOrderBody extends NewOrderBody {
  /** The platform from which the order comes, then the shop and the order's number there. */
  paitai: number
  pt_shop_name: string
  pt_shop_id: Id
  pt_order_sn: string
  /** 1: create the order even if another one has the same `pt_order_sn`. */
  is_ignore_repeat: number
  items: { goods_id: Id; sku_list: { sku_id: Id; key_name: string; product_count: number }[] }[]
}

export interface SentManualOrder extends ManualOrderBody {
  /** Numbers that don't count as used before, since the orders submitted together share them. */
  no_check_order_sn_list: string[]
}

/** Goods to order for a line of a platform order. A gift names no such line. */
interface PlatformOrderLine {
  out_order_sn: string
  pt_sku_id: Id
  sub_out_order_sn?: string
  pt_deliver_goods_num?: number
  pt_goods_count?: number
  /** Fen. */
  pt_sku_price?: Money
  goods_id: Id
  sku_id: Id
  key_name: string
  sku_code: string
  product_count: number
  goods_img: string
}

/** The fields that drop-shipping and gift orders have in common: orders made from platform orders. */
export interface PlatformOrderBody extends NewOrderBody, OvertimeHours {
  pt_remark: string
  order_pay_time: string
  pt_order_time: string
  order_sns: string[]
  shop_id: Id
  items: PlatformOrderLine[]
  /** The user has changed the receiver. */
  is_edit_address?: 1
  /** Ships a gift in place of the goods. */
  is_lpdf?: 1
}

/** The amounts are those of the platform order, in fen. */
export interface DropShippingOrderBody extends PlatformOrderBody {
  pt_deliver_out_time: string
  gift_sku_id: Id
  pt_order_seller_discount: number
  pt_order_platform_discount: number
  post_insurance_amount: Money
  pt_post_amount: Money
  pt_pay_amount: Money
  /** Only for 1688: the order that each order supplies on another platform, by order number. */
  sub_platform_order_list: Record<string, { sub_platform_order_id?: string; sub_platform_type?: Id }>
  /** Only for Douyin. */
  refund_address_id?: Id
  /** 1: the rest of the platform order is ordered apart. */
  is_split: 0 | 1
}

/** In the server's refusal if a market order was made for this order of another platform before. */
export const ORDERED_BEFORE = '该关联订单号已经设置过代发'

export interface NewOrder {
  order_id: Id
  /** Fen. */
  payment_money: number
}

export const newOrderShape: Fields<NewOrder> = { payment_money: 'number' }
