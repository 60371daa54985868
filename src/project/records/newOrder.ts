/** What is sent to create an order, and what comes back. */
import type { Id } from './common'
import type { SkuRef } from './orderConfig'

/** What manual, drop-shipping and gift orders all send. */
export interface NewOrderBody {
  shipping_name: string
  mobile: string
  province: string
  province_id: Id
  city: string
  city_id: Id
  district: string
  district_id: Id
  address: string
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
  /** Source numbers that the other orders of the same submission may carry too. */
  no_check_order_sn_list: string[]
  /** 1: the source number may have been used before. */
  is_ignore_repeat: number
  items: { goods_id: Id; sku_list: { sku_id: Id; key_name: string; product_count: number }[] }[]
}

export interface NewOrder {
  order_id: Id
  /** Fen. */
  payment_money: number
}
