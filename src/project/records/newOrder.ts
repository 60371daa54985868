/** What is sent to create an order, and what comes back. */
import type { Fields } from '@/common/shape'
import type { Id, Money } from './common'
import type { OvertimeHours, SkuRef } from './orderConfig'
import type { Receiver } from './user'

/** What manual, drop-shipping and gift orders all send. */
export interface NewOrderBody extends Receiver {
  wp_id: Id
  courier_id: Id
  /** The inspection's `type`. */
  is_check_goods: number
  is_refund_insurance: number
  is_out_stock_refund: number
  /** 3: with the review card. */
  comment_type: 0 | 3
  brand_label_id: 0
  brand_label_name: ''
  lp_list: (SkuRef & { product_count: number; sku_img: string })[]
  remark: string
  /** The coupon; 0: none. */
  activity_id: Id
  /** The client kind. */
  type: number
  v: 3
  /** 1: a gift order. */
  deliver_type: number
  dfs_id: 1
}

export interface ManualOrderBody extends NewOrderBody {
  /** Where the order comes from: platform, shop and number there. */
  paitai: number
  pt_shop_name: string
  pt_shop_id: Id
  pt_order_sn: string
  /** 1: the source number may have been used before. */
  is_ignore_repeat: number
  items: { goods_id: Id; sku_list: { sku_id: Id; key_name: string; product_count: number }[] }[]
}

export interface SentManualOrder extends ManualOrderBody {
  /** Source numbers that other orders of the same submission carry too. */
  no_check_order_sn_list: string[]
}

/** A market SKU of an order that is made from platform orders. A gift names no line of theirs. */
export interface PlatformOrderLine {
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

/** What drop-shipping and gift orders send alike. */
export interface PlatformOrderBody extends NewOrderBody, OvertimeHours {
  pt_remark: string
  order_pay_time: string
  pt_order_time: string
  order_sns: string[]
  shop_id: Id
  items: PlatformOrderLine[]
  is_edit_address?: 1
  /** A gift in place of the goods. */
  is_lpdf?: 1
}

/** The platform's amounts are fen. */
export interface DropShippingOrderBody extends PlatformOrderBody {
  pt_deliver_out_time: string
  gift_sku_id: Id
  pt_order_seller_discount: number
  pt_order_platform_discount: number
  post_insurance_amount: Money
  pt_post_amount: Money
  pt_pay_amount: Money
  /** 1688 only, by order number. */
  sub_platform_order_list: Record<string, { sub_platform_order_id?: string; sub_platform_type?: Id }>
  /** Douyin only. */
  refund_address_id?: Id
  is_split: 0 | 1
}

export interface NewOrder {
  order_id: Id
  /** Fen. */
  payment_money: number
}

export const newOrderShape: Fields<NewOrder> = { payment_money: 'number' }
