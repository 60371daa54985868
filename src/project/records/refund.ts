// The stand-in server loads this file for its codes: only types may be imported through '@/'.
import type { Id, Money, SiteInfo } from './common'

/** `none`: the order is in no state for after-sales. */
export const refundType = { none: 0, moneyOnly: 1, withReturn: 2 } as const

export const refundStatus = {
  closed: -2,
  completed: -1,
  waiting: 1,
  returnAgreed: 2,
  refundAgreed: 3,
  refundRefused: 4,
  returnRefused: 5,
  arrived: 6,
  approved: 7,
  refunded: 8,
  failed: 9,
} as const

/** The seller's word on the buyer's refund, as it is passed to the outside platform: `operateType`. */
export const platformDecision = { agree: 1, refuse: 2 } as const
export type PlatformDecision = (typeof platformDecision)[keyof typeof platformDecision]

export const refundTypeList = [
  { title: '仅退款', value: '1' },
  { title: '退货退款', value: '2' },
]

export const refundStatusList = [
  { title: '售后关闭', value: '-2' },
  { title: '售后完成', value: '-1' },
  { title: '待审核', value: '1' },
  { title: '同意退货', value: '2' },
  { title: '同意退款', value: '3' },
  { title: '拒绝退款', value: '4' },
  { title: '拒绝退货(退货未到)', value: '5' },
  { title: '退货已到', value: '6' },
  { title: '等待退款(审核通过)', value: '7' },
  { title: '退款成功', value: '8' },
  { title: '退款失败', value: '9' },
]

/** What a refund is made of. Whoever holds one says in which unit. */
export interface RefundAmounts {
  /** With the added services, without the surcharges. */
  goods_refund_money: Money
  goods_refund_service_money: Money
  additional_refund_money: Money
  express_refund_money: Money
  service_refund_money: Money
  check_goods_refund_money: Money
  refund_insurance_money: Money
  brand_label_refund_money: Money
  /** Deducted for wear. */
  waste_money: Money
  apply_refund_money: Money
}

/** The lines of an order that a request is about. */
export interface RefundChoice {
  order_id: Id
  refund_type: number
  items: { mrv_order_detail_id: Id; refund_product_count: number }[]
}

/** All amounts in fen. */
export interface RefundPreview extends Partial<RefundAmounts> {
  pt_refund_address_error?: { pt_refund_address_error: boolean | number; error_msg: string }
}

/** The parcel in which the goods go back. */
export interface ReturnParcel {
  /** Empty or 0 while none is given. */
  courier_id: Id
  courier_code: string
  courier_name: string
  courier_no: string
}

export interface CourierCompany {
  id: Id
  code: string
  logistics_company: string
}

export interface RefundBody extends RefundChoice, ReturnParcel {
  content: string
  /** Yuan. */
  apply_refund_money: number
  is_refund_check_goods: number
  is_refund_goods_service: 1
}

interface RefundSummary extends ReturnParcel {
  id: Id
  order_id: Id
  refund_type: number
  refund_status: number
  create_time: string
}

/** An after-sales request among those of its order. */
export interface RefundItem extends RefundSummary {
  site_id: Id
  refund_status_desc: string
  /** Yuan. */
  apply_refund_money: Money
}

/** One request in full. Amounts are yuan, but `refund_money`, `service_refund_money` and `waste_money` are fen. */
export interface RefundRecord extends RefundItem, Omit<RefundAmounts, 'goods_refund_service_money'> {
  /** Refunded so far. */
  refund_money: Money
  /** It can still be withdrawn. */
  is_cancel: boolean | number
  detail_list: {
    sku_id: Id
    goods_id: Id
    thumb_url: string
    sku_code: string
    goods_sn: string
    refund_product_price: Money
    refund_additional_price: Money
    refund_product_count: number
  }[]
  goods_service_list: {
    sku_id: Id
    thumb_url: string
    spec: string
    refund_product_price: Money
    total_refund_price: Money
    refund_product_count: number
  }[]
  order_image_list: { image_url: string }[]
  record_list: NegotiationEntry[]
}

export interface NegotiationEntry {
  id: Id
  create_time: string
  /** 0 the user, anything else the platform's staff. */
  create_user_id: number
  operate_type_desc: string
  content: string
}

/** A request in the returns list. */
export interface RefundRow extends RefundSummary {
  site_info: SiteInfo
  is_read: number
  apply_type_text: string
  refund_type_text: string
  refund_status_text: string
  total_refund_num: number
  /** Fen. */
  apply_refund_money: Money
  /** 0 until the seller's word has gone to the outside platform. */
  platform_refund_status: number
  platform_refund_status_text: string
  order_info: {
    paitai: number
    pt_name: string
    pt_shop_id: Id
    pt_shop_name: string
    pt_order_sn: string[]
    deliver_goods_num: number
    remark: string
  }
}

/** What the buyer has asked for on the outside platform. Amounts are yuan. */
export interface PlatformRefund {
  refund_id: Id
  refund_type: string
  refund_amount: Money
  refund_status_text: string
  return_logistics_company_name: string
  return_logistics_code: string
  reason: string
  refund_order_info: { pt_sku_code: string; item_num: number; goods_amount: Money }[]
}
