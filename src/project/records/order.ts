import type { Id, Money, SiteInfo } from './common'
import type { Receiver } from './receiver'

export const orderStatus = { cancelled: 0, unpaid: 1, unshipped: 2, shipped: 3, afterSales: 5 } as const
export type OrderStatus = (typeof orderStatus)[keyof typeof orderStatus]

interface StatusFacts {
  isPaid: boolean
  /** Something is still to be shipped, whether paid or not. */
  awaitsShipping: boolean
  /** A refund needs the goods back. */
  hasLeftWarehouse: boolean
}

/**
 * What is true of an order in each state. To add a state, enter it above: the compiler then asks for its row here, and for
 * its name and its kind of refund in the stand-in server. Buttons, tabs and filters ask for single states: look at those of
 * a similar state, by searching for `orderStatus.shipped`, for example.
 */
const statusFacts: Record<OrderStatus, StatusFacts> = {
  [orderStatus.cancelled]: { isPaid: false, awaitsShipping: false, hasLeftWarehouse: false },
  [orderStatus.unpaid]: { isPaid: false, awaitsShipping: true, hasLeftWarehouse: false },
  [orderStatus.unshipped]: { isPaid: true, awaitsShipping: true, hasLeftWarehouse: false },
  [orderStatus.shipped]: { isPaid: true, awaitsShipping: false, hasLeftWarehouse: true },
  [orderStatus.afterSales]: { isPaid: true, awaitsShipping: false, hasLeftWarehouse: true },
}

/** The server may send a state that this version of the app doesn't know. */
export const isKnownStatus = (status: number): boolean => status in statusFacts

/** Later states have higher codes. So an unknown one above "shipped" counts as shipped, any other as cancelled. */
const factsOf = (status: number): StatusFacts =>
  isKnownStatus(status)
    ? statusFacts[status as OrderStatus]
    : statusFacts[status > orderStatus.shipped ? orderStatus.shipped : orderStatus.cancelled]

export const isPaid = (status: number): boolean => factsOf(status).isPaid
export const awaitsShipping = (status: number): boolean => factsOf(status).awaitsShipping
export const hasLeftWarehouse = (status: number): boolean => factsOf(status).hasLeftWarehouse

/** `deliver_status`: what the warehouse has done with an order or one of its lines. The server has further codes. */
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

/** `deliver_type`. For a gift order, a gift is shipped in place of the goods. `turnedGift`: it was a normal order before. */
export const deliverType = { normal: 0, gift: 1, turnedGift: 9 } as const

/** `df_type`: orders from the user's shops, or those that he makes by hand. */
export const dfType = { platformOrder: 2, manual: 3 } as const

/** `is_courier_intercept`: whether the courier can stop a parcel under way, or take it to another address. */
export const courierIntercept = { neither: 0, both: 1, interceptOnly: 2, redirectOnly: 3 } as const

/** `destination_type`: whether the courier is asked to stop the parcel or to take it to another address. */
export const destinationType = { intercept: 1, redirect: 3 } as const
export type DestinationType = (typeof destinationType)[keyof typeof destinationType]

/** `is_refund` of an order that is refunded as a whole: while the request is open, no courier number can be fetched. */
export const WHOLE_REFUND = 2

/** `is_scan` of an order whose parcel has been scanned out of the warehouse. */
export const SCANNED_OUT = 2

/** `service_status` of a claim that has been paid out. */
export const CLAIM_PAID = 2

/** One SKU of an order. Prices are yuan a piece. */
export interface OrderGoodsItem {
  /** The line's own id. */
  order_detail_id: Id
  goods_id: Id
  sku_id: Id
  /** Shown as the line's title. */
  sku_code: string
  spec: string
  goods_sn: string
  thumb_url: string
  goods_img: string
  /** A `goodsType`. */
  goods_type: number
  site_id?: Id
  deliver_status_desc: string
  /** A `returnPolicy`. */
  refund_type: number
  /** Above 0: the stall charges a fee for a return. */
  refund_additional: number
  /** 0: the money can be refunded, but the goods can't be sent back. */
  refundType: number
  product_price: Money
  /** Surcharge on top of `product_price`. */
  additional_price: Money
  product_count: number
  /** Pieces already refunded. */
  refund_product_count: number
  /** Pieces in after-sales requests, open or completed. */
  all_refund_product_count: number
}

/** A service such as a hang tag, ordered along with the goods. */
export interface OrderServiceItem {
  order_detail_id: Id
  thumb_url: string
  /** The service's name. */
  spec: string
  product_price: Money
  product_count: number
  refund_product_count: number
}

/** A claim for compensation (理赔) for a fault that the inspection of an order has missed. */
export interface OrderClaim {
  id: Id
  service_grade_text: string
  service_type_text: string
  service_status: number
  service_status_text: string
  /** Fen paid out. */
  pay_price: number
  /** Fen claimed. */
  apply_pay_price: number
}

/** A video from the warehouse, such as that of the packing. */
export interface OrderVideo {
  url: string
  /** The caption. */
  operateTypeText: string
}

/** The order on another platform that an order from 1688 supplies. */
export interface PlatformRelation {
  platform_order_id: string
  sub_platform_type_text: string
  sub_platform_order_id: string
}

/** What lists and details of market orders have in common. Amounts are yuan. */
interface OrderSummary {
  /** 18 digits, too many for a number. */
  id: string
  order_status: OrderStatus
  /** The server's name of the state. */
  order_status_desc: string
  /** A `deliverType`. */
  deliver_type: number
  /** `platformCode` of the platform that the order comes from. */
  paitai: number
  /** Its name is in `name` in lists, and in `site_name` in details. */
  site_info: SiteInfo
  shipping_comp_name: string
  /** The courier's number of the parcel. Empty until the order is shipped, or the number fetched early. */
  shipping_sn: string
  item: OrderGoodsItem[]
  /** Hours until the platform's shipping deadline, negative after it; 0 or empty without one. */
  order_deliver_after_time?: number | ''
  /** The deadline itself. */
  pt_deliver_out_time?: string
  /** The amount paid, or to be paid. */
  payment_money: Money
  shipping_money: Money
  service_money: Money
  /** The fee for the inspection of the goods. */
  check_goods_money: Money
  /** The surcharges of all lines. */
  additional_money: Money
  /** Above 0: an after-sales request is open. */
  re_status: number
  /** Above 0: there are after-sales requests, open or completed. */
  is_refund: number
}

/** A market order in a list. */
export interface OrderRow extends OrderSummary {
  /** Present when the order has a claim. */
  order_quality_service_info?: OrderClaim
}

/** A market order in full. Its goods are the lines in `item`. */
export interface OrderItem extends OrderSummary, Receiver {
  /** A `deliverStatus`. */
  deliver_status: number
  deliver_type_text: string
  /** See `SCANNED_OUT`. */
  is_scan?: number
  /** 0: entered by hand. Otherwise made from orders on a platform. */
  is_jpdd: number
  paitai_name: string
  pt_shop_id?: Id
  pt_shop_name: string
  /** The order's number on the platform; several are joined. */
  pt_order_sn: string
  platform_relation?: PlatformRelation[]
  site_id: Id
  remark: string

  /** The `id` of a `Courier`. */
  wp_id: Id
  /** The courier company's code. */
  wp_code: string
  /** A `courierIntercept`. */
  is_courier_intercept: number

  /** Goods and added services, without `additional_money`. */
  order_money: Money
  /** Service fee a piece. */
  service_price: Money
  /** Inspection fee a piece. */
  check_goods_price: Money
  /** The fee of the return service. */
  refund_insurance_money: Money
  /** The fee for hang tags. */
  brand_label_money: Money
  /** 0 without a coupon. */
  coupon_id: Id
  /** The after-sales record; 0 without one. */
  refund_service_id: Id

  /** The chosen inspection. */
  check_goods_price_info?: { name: string }
  is_check_goods: number
  /** Not 0: what is in stock is shipped, the rest refunded. */
  is_out_stock_refund: number
  /** Not 0: a card in the parcel asks the buyer for a review. */
  comment_type: number
  /** Hours after the buyer's payment when the platform is told that the order has shipped, ready or not; 0: never. */
  overtime_shipment_time: number
  /** That time as text. */
  overtime_shipment_time_text: string
  /** Hours after the buyer's payment when the order becomes a gift order; 0: never. */
  overtime_gift_time: number
  /** That time as text. */
  overtime_gift_time_text: string

  create_time: string
  /** This and the next two are Unix seconds, 0 before it happens. */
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
  /** The order's id. */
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

/** Where a parcel has been, latest step first. Without `mailNo` the courier doesn't know it yet. */
export interface LogisticsTrace {
  mailNo?: string
  /** The courier company's code. */
  cpCode?: string
  logisticsStatusDesc?: string
  /** `time` is in ms, or a text that `Date` can read. */
  logisticsTraceDetailList?: { desc: string; time: number | string }[]
}
