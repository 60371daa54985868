/** Orders that were pulled from the user's outside shops. Amounts are yuan. "Local" fields never come from the server. */
import { having, optional, type Fields } from '@/common/shape'
import type { Id, Money } from './common'
import { goodsActivityShape, readWords, type GoodsActivity } from './goods'
import { shopOrderConfigShape, type ShopOrderConfig } from './orderConfig'

/** A market SKU that is shipped for a platform SKU. */
export interface BoundGoodsItem {
  goods_id: Id
  sku_id: Id
  sku_code: string
  seller_id: Id
  shop_name: string
  goods_sn: string
  key_name: string
  /** Pieces for each piece sold. */
  product_count: number
  /** Local: pieces for the whole line. */
  total_count: number
  thumb_url: string
  goods_img: string
  sku_price: Money
  goods_discount?: Money
  additional_price?: Money
  store_count?: number
  /** Set once the goods are off the shelf. */
  xj_time?: number | string
  today_lack?: string
  goods_type?: number
  is_order?: number
  is_perfect?: number
  refund_type?: number
  refund_additional?: Money
  activity_info?: GoodsActivity[]
}

export interface BindingSite {
  site_id: Id
  site_code: string
  site_name: string
}

export interface Binding {
  /** 0: nothing is bound. */
  bind_status: number
  /** What the server keeps for this platform SKU of this shop. */
  gl_info: BoundGoodsItem[]
  goods_site_info?: BindingSite
  /** Local: what this line will ship. */
  bind_items: BoundGoodsItem[]
}

/** `inventory_type` of goods that the shop only distributes: they are never drop-shipped. */
export const DISTRIBUTION_GOODS = 2

export interface PtOrderGoodsItem {
  id: Id
  /** These two are the platform's. */
  goods_id: Id
  sku_id: Id
  outer_id: string
  outer_sku_id: string
  goods_name: string
  goods_img: string
  goods_spec: string
  goods_price: Money
  goods_amount: Money
  goods_count: number
  /** 1: this SKU of this shop is drop-shipped. */
  is_set_df: number
  inventory_type?: number
  /** 1: the buyer has applied for after-sales. */
  refundStatus?: number
  sub_out_order_sn?: string
  gl_info: Binding
  /** The site for automatic binding, when the outer code names none. */
  gl_info_site_code?: string
}

/** One order on the platform. */
export interface PtOrderInfo {
  order_sn: string
  items: PtOrderGoodsItem[]
  buyer_remark?: string
  remark?: string
  order_create_time: string
  order_pay_time?: string
  pt_deliver_out_time?: string
  /** Hours until that deadline, below 0 once it is past. */
  order_deliver_after_time?: number
  seller_discount?: Money
  platform_discount?: Money
  post_insurance_amount?: Money
  post_amount?: Money
  pay_amount?: Money
  /** 1688 only: the order on another platform that this one supplies. */
  sub_platform_order_id?: string
  sub_platform_type?: Id
  sub_platform_type_text?: string
  /** Local: 1 once its lines were divided among several rows. */
  is_split?: number
}

/** One shipment to one buyer: a platform order, or several that the server has merged. */
export interface PtOrderItem {
  /** Local: tells rows apart, and stays the same when the list loads again. The pieces of a split order share its number. */
  key: string
  /** `id` of the shop. */
  s_id: Id
  s_name: string
  pt_id: Id
  one_order_sn?: string
  orders: string[]
  orders_info: PtOrderInfo[]
  /** Not 0: suspended. */
  is_gq: number
  /** These two are TikTok's. */
  is_multiple_packages?: number
  convert_order_money?: { forexEnum?: { oneMyToRmb?: Money } }
  receiver_name1: string
  receiver_phone1: string
  receiver_address1: string
  province: string
  city: string
  district: string
  /** May be missing or 0: then the names are matched against the region tree. */
  province_id?: Id
  city_id?: Id
  district_id?: Id
  df_config?: ShopOrderConfig
  /** Local. 1: the user has given it another receiver. */
  is_temp_address?: number
}

/** What the list hands to the drop-shipping page: only drop-shipped lines, and the site of their goods. */
export type DropShippingRow = PtOrderItem & BindingSite

export const boundGoodsShape: Fields<BoundGoodsItem> = {
  sku_code: 'text',
  shop_name: 'text',
  goods_sn: 'text',
  key_name: 'text',
  product_count: 'number',
  total_count: 'number',
  thumb_url: 'text',
  goods_img: 'text',
  store_count: 'number',
  today_lack: readWords,
  xj_time: 'number',
  goods_type: 'number',
  is_order: 'number',
  is_perfect: 'number',
  refund_type: 'number',
  activity_info: [goodsActivityShape],
}

const bindingSiteShape: Fields<BindingSite> = { site_code: 'text', site_name: 'text' }

export const ptGoodsShape: Fields<PtOrderGoodsItem> = {
  outer_id: 'text',
  outer_sku_id: 'text',
  goods_name: 'text',
  goods_img: 'text',
  goods_spec: 'text',
  goods_count: 'number',
  is_set_df: 'number',
  inventory_type: 'number',
  refundStatus: 'number',
  sub_out_order_sn: 'text',
  gl_info: {
    bind_status: 'number',
    gl_info: [boundGoodsShape],
    goods_site_info: having<BindingSite>('site_code', bindingSiteShape),
    bind_items: [boundGoodsShape],
  },
  gl_info_site_code: 'text',
}

export const ptOrderInfoShape: Fields<PtOrderInfo> = {
  order_sn: 'text',
  items: [ptGoodsShape],
  buyer_remark: 'text',
  remark: 'text',
  order_create_time: 'text',
  order_pay_time: 'text',
  pt_deliver_out_time: 'text',
  order_deliver_after_time: 'number',
  sub_platform_order_id: 'text',
  sub_platform_type_text: 'text',
  is_split: 'number',
}

export const ptOrderShape: Fields<PtOrderItem> = {
  key: 'text',
  s_name: 'text',
  one_order_sn: 'text',
  orders: ['text'],
  orders_info: [ptOrderInfoShape],
  is_gq: 'number',
  is_multiple_packages: 'number',
  convert_order_money: optional({ forexEnum: optional({}) }),
  receiver_name1: 'text',
  receiver_phone1: 'text',
  receiver_address1: 'text',
  province: 'text',
  city: 'text',
  district: 'text',
  df_config: optional(shopOrderConfigShape),
  is_temp_address: 'number',
}

export const dropShippingRowShape: Fields<DropShippingRow> = { ...ptOrderShape, ...bindingSiteShape }

export const linesOf = ({ orders_info }: Pick<PtOrderItem, 'orders_info'>): PtOrderGoodsItem[] =>
  orders_info.flatMap(({ items }) => items)

export const isMerged = ({ orders_info }: Pick<PtOrderItem, 'orders_info'>): boolean => orders_info.length > 1
