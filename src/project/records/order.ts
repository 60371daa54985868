// The stand-in server loads this file for its codes: only types may be imported through '@/'.
import type { Id, Money, SiteInfo } from './common'

export const orderStatus = { cancelled: 0, unpaid: 1, unshipped: 2, shipped: 3, afterSales: 5 } as const

/** Where the goods of an order, or of one of its lines, are. The platform has further codes of its own. */
export const deliverStatus = {
  waiting: 0,
  intercepting: 1,
  fetching: 2,
  short: 5,
  discontinued: 6,
  fetched: 7,
  shipped: 9,
  tomorrow: 16,
  inTwoDays: 17,
  undated: 18,
} as const

export const deliverType = { normal: 0, gift: 1, turnedGift: 9 } as const

/** What the courier can still do with a parcel that has left. */
export const courierIntercept = { neither: 0, both: 1, interceptOnly: 2, redirectOnly: 3 } as const

/** What is asked of the courier: `destination_type`. */
export const destinationType = { intercept: 1, redirect: 3 } as const

/** `is_refund` of an order whose open request covers all of it: it gets no early courier number. */
export const WHOLE_REFUND = 2

/** `is_scan` of an order whose parcel has been scanned out of the warehouse. */
export const SCANNED_OUT = 2

/** `service_status` of a claim whose money has been paid. */
export const CLAIM_PAID = 2

/** Receivers copied from platform orders can carry "**" in `mobile` and `address`. */
export interface OrderReceiver {
  shipping_name: string
  mobile: string
  province: string
  province_id: Id
  city: string
  city_id: Id
  district: string
  district_id: Id
  address: string
}

/** One goods line of an order. Prices are yuan a piece. */
export interface OrderGoodsItem {
  order_detail_id: Id
  goods_id: Id
  sku_id: Id
  /** The line's title. */
  sku_code: string
  spec: string
  goods_sn: string
  thumb_url: string
  goods_img: string
  goods_type: number
  site_id?: Id
  deliver_status_desc: string
  /** 0 no returns, below 100 returns except opened goods, from 100 returns. */
  refund_type: number
  /** Above 0: a return costs a fee. */
  refund_additional: number
  /** 0: the line can be refunded, but not returned as goods. */
  refundType: number
  product_price: Money
  additional_price: Money
  product_count: number
  /** Pieces that were refunded. */
  refund_product_count: number
  /** Pieces in any after-sales, open or done. */
  all_refund_product_count: number
}

/** An added service of an order. */
export interface OrderServiceItem {
  order_detail_id: Id
  thumb_url: string
  /** The service's name. */
  spec: string
  product_price: Money
  product_count: number
  refund_product_count: number
}

export interface OrderClaim {
  id: Id
  service_grade_text: string
  service_type_text: string
  service_status: number
  service_status_text: string
  /** Fen. */
  pay_price: number
  /** Fen. */
  apply_pay_price: number
}

export interface OrderVideo {
  url: string
  operateTypeText: string
}

/** A distribution order behind an order from 1688. */
export interface PlatformRelation {
  platform_order_id: string
  sub_platform_type_text: string
  sub_platform_order_id: string
}

/** What the lists and the details both say of a market order. Amounts are yuan. */
interface OrderSummary {
  /** 18 digits: more than a number holds. */
  id: string
  order_status: number
  order_status_desc: string
  deliver_type: number
  /** Platform code of the order's source. */
  paitai: number
  /** The lists name the site in `name`, the details in `site_name`. */
  site_info: SiteInfo
  shipping_comp_name: string
  /** Empty until the order is shipped or its number is fetched early. */
  shipping_sn: string
  item: OrderGoodsItem[]
  /** Hours left until the source platform's shipping deadline, below 0 once it is past; 0 or empty for none. */
  order_deliver_after_time?: number | ''
  pt_deliver_out_time?: string
  /** What was paid, or is to be paid. */
  payment_money: Money
  shipping_money: Money
  service_money: Money
  check_goods_money: Money
  additional_money: Money
  /** Above 0: an after-sales request is open. */
  re_status: number
  /** Above 0: there is after-sales to show. */
  is_refund: number
}

/** A market order in a list. */
export interface OrderRow extends OrderSummary {
  /** Present when the order has a claim. */
  order_quality_service_info?: OrderClaim
}

/** A market order in full. */
export interface OrderItem extends OrderSummary, OrderReceiver {
  deliver_status: number
  deliver_type_text: string
  is_scan?: number
  /** 0 a manual order, anything else one made from platform orders. */
  is_jpdd: number
  paitai_name: string
  pt_shop_id?: Id
  pt_shop_name: string
  pt_order_sn: string
  platform_relation?: PlatformRelation[]
  site_id: Id
  remark: string

  /** `id` of the courier in the site's list. */
  wp_id: Id
  /** The courier company's code. */
  wp_code: string
  is_courier_intercept: number

  /** The goods with the added services, without `additional_money`. */
  order_money: Money
  /** A piece. */
  service_price: Money
  /** A piece. */
  check_goods_price: Money
  refund_insurance_money: Money
  brand_label_money: Money
  /** 0 for none. */
  coupon_id: Id
  /** 0 while the order has no after-sales record. */
  refund_service_id: Id

  check_goods_price_info?: { name: string }
  is_check_goods: number
  is_out_stock_refund: number
  /** Not 0: the parcel holds the review card. */
  comment_type: number
  /** Hours; 0 when not used. The texts are the expected times. */
  overtime_shipment_time: number
  overtime_shipment_time_text: string
  overtime_gift_time: number
  overtime_gift_time_text: string

  create_time: string
  /** Unix seconds, as the two below; 0 until it happens. */
  pay_time: number
  shipping_time: number
  receive_time: number

  goods_service_list: OrderServiceItem[]
  quality_info?: OrderClaim
  video_list: OrderVideo[]
  order_image_list?: { image_url: string }[]
}

/** A courier number that was fetched before shipping. */
export interface EarlyCourierNo {
  /** The order's. */
  id: string
  shippingSn: string
  shippingCompName: string
}

export interface OrderLog {
  id: Id
  action: string
  content: string
  create_time: string
}

/** The way of a parcel, the latest step first. Without `mailNo` nothing is known of it yet. */
export interface LogisticsTrace {
  mailNo?: string
  /** The courier company's code. */
  cpCode?: string
  logisticsStatusDesc?: string
  /** `time` is anything that a date can be made from. */
  logisticsTraceDetailList?: { desc: string; time: number | string }[]
}
