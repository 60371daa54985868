import type { Id, Money, SiteInfo } from './common'

/** `refund_type`. `none`: the order's state allows no after-sales. */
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

/** `operateType`: what the user, as the seller, tells the platform about his buyer's refund. */
export const platformDecision = { agree: 1, refuse: 2 } as const
export type PlatformDecision = (typeof platformDecision)[keyof typeof platformDecision]

export const refundTypeList = [
  { title: '仅退款', value: `${refundType.moneyOnly}` },
  { title: '退货退款', value: `${refundType.withReturn}` },
]

export const refundStatusList = [
  { title: '售后关闭', value: `${refundStatus.closed}` },
  { title: '售后完成', value: `${refundStatus.completed}` },
  { title: '待审核', value: `${refundStatus.waiting}` },
  { title: '同意退货', value: `${refundStatus.returnAgreed}` },
  { title: '同意退款', value: `${refundStatus.refundAgreed}` },
  { title: '拒绝退款', value: `${refundStatus.refundRefused}` },
  { title: '拒绝退货(退货未到)', value: `${refundStatus.returnRefused}` },
  { title: '退货已到', value: `${refundStatus.arrived}` },
  { title: '等待退款(审核通过)', value: `${refundStatus.approved}` },
  { title: '退款成功', value: `${refundStatus.refunded}` },
  { title: '退款失败', value: `${refundStatus.failed}` },
]

/** The amounts of a refund. Some records have them in fen, others in yuan: see there. */
export interface RefundAmounts {
  /** For goods and added services, without surcharges. */
  goods_refund_money: Money
  /** For the added services alone. */
  goods_refund_service_money: Money
  additional_refund_money: Money
  express_refund_money: Money
  service_refund_money: Money
  check_goods_refund_money: Money
  refund_insurance_money: Money
  brand_label_refund_money: Money
  /** Deducted because returned goods have lost value. */
  waste_money: Money
  /** What is refunded in all. */
  apply_refund_money: Money
}

/** What the user asks to refund: lines of an order, and how many pieces of each. */
export interface RefundChoice {
  order_id: Id
  refund_type: number
  items: { mrv_order_detail_id: Id; refund_product_count: number }[]
}

/** What a refund would come to, in fen. */
export interface RefundPreview extends Partial<RefundAmounts> {
  pt_refund_address_error?: { pt_refund_address_error: boolean | number; error_msg: string }
}

/** The parcel with the returned goods. */
export interface ReturnParcel {
  /** Empty or 0 until the user has entered the parcel. */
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

/** One of an order's after-sales requests. */
export interface RefundItem extends RefundSummary {
  site_id: Id
  refund_status_desc: string
  /** Yuan. */
  apply_refund_money: Money
}

/** A request in full. Amounts are yuan, except `refund_money`, `service_refund_money` and `waste_money`: fen. */
export interface RefundRecord extends RefundItem, Omit<RefundAmounts, 'goods_refund_service_money'> {
  /** What has been refunded. */
  refund_money: Money
  /** The user can still withdraw the request. */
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

/** An entry in the history of a request. */
export interface NegotiationEntry {
  id: Id
  create_time: string
  /** 0: the user. Otherwise somebody of the platform's staff. */
  create_user_id: number
  operate_type_desc: string
  content: string
}

/** A request in the list of refunds. */
export interface RefundRow extends RefundSummary {
  site_info: SiteInfo
  is_read: number
  apply_type_text: string
  refund_type_text: string
  refund_status_text: string
  total_refund_num: number
  /** Fen. */
  apply_refund_money: Money
  /** 0: the user hasn't told the platform yet whether he agrees to his buyer's refund. */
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

/** The refund for which the user's buyer has applied on the platform. Amounts are yuan. */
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
