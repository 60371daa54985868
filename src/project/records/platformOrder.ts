/**
 * Orders that the server has fetched from the user's shops on other platforms. Amounts are yuan. "Local" fields are the
 * app's own: the server never sends them.
 */
import { having, optional, type Fields } from '@/common/shape'
import type { Id, Money } from './common'
import { goodsActivityShape, readWords, type GoodsActivity } from './goods'
import { shopOrderConfigShape, type ShopOrderConfig } from './orderConfig'
import { platformReceiverShape, type PlatformReceiver } from './receiver'

/** The market goods that are shipped for a SKU of the user's shop. */
export interface BoundGoodsItem {
  goods_id: Id
  sku_id: Id
  sku_code: string
  seller_id: Id
  shop_name: string
  goods_sn: string
  key_name: string
  /** Pieces to ship for each piece sold. */
  product_count: number
  /** Local: pieces to ship for the whole line. */
  total_count: number
  thumb_url: string
  goods_img: string
  sku_price: Money
  goods_discount?: Money
  additional_price?: Money
  store_count?: number
  /** When the goods went off the shelf, if they did. */
  xj_time?: number | string
  today_lack?: string
  goods_type?: number
  is_order?: number
  is_perfect?: number
  /** A `returnPolicy`. */
  refund_type?: number
  refund_additional?: Money
  activity_info?: GoodsActivity[]
}

export interface BindingSite {
  site_id: Id
  site_code: string
  site_name: string
}

/** Which market goods are shipped for a line of a platform order. */
export interface Binding {
  /** 0: none yet. */
  bind_status: number
  /** The goods that the server has saved for this SKU of the shop. */
  gl_info: BoundGoodsItem[]
  goods_site_info?: BindingSite
  /** Local: the goods that will be shipped for this line. */
  bind_items: BoundGoodsItem[]
}

/** `inventory_type` of distribution goods (经销商品), which are never drop-shipped. */
export const DISTRIBUTION_GOODS = 2

/** A line of a platform order. */
export interface PtOrderGoodsItem {
  id: Id
  /** Ids and codes of goods and SKU in the user's shop. */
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
  /** 1: the user has this SKU drop-shipped (代发). */
  is_set_df: number
  inventory_type?: number
  /** 1: the buyer has applied for after-sales. */
  refundStatus?: number
  sub_out_order_sn?: string
  gl_info: Binding
  /** The site on which goods are looked for automatically, unless the outer code names one. */
  gl_info_site_code?: string
}

/** An order on the platform. */
export interface PtOrderInfo {
  order_sn: string
  items: PtOrderGoodsItem[]
  buyer_remark?: string
  remark?: string
  order_create_time: string
  order_pay_time?: string
  pt_deliver_out_time?: string
  /** Hours until that deadline, negative after it. */
  order_deliver_after_time?: number
  seller_discount?: Money
  platform_discount?: Money
  post_insurance_amount?: Money
  post_amount?: Money
  pay_amount?: Money
  /** Only on 1688: the order on another platform that this one supplies. */
  sub_platform_order_id?: string
  sub_platform_type?: Id
  sub_platform_type_text?: string
  /** Local: 1 if its lines were divided among several rows of the list. */
  is_split?: number
}

/** A row of the platform order list: an order, or several of one buyer that the server has merged into one parcel. */
export interface PtOrderItem extends PlatformReceiver {
  /** Local: identifies the row, also after a reload. The parts of a split order have the same order number. */
  key: string
  /** `id` of the shop. */
  s_id: Id
  s_name: string
  pt_id: Id
  one_order_sn?: string
  orders: string[]
  orders_info: PtOrderInfo[]
  /** Not 0: the user has suspended the order. */
  is_gq: number
  /** This and the next one only on TikTok. */
  is_multiple_packages?: number
  convert_order_money?: { forexEnum?: { oneMyToRmb?: Money } }
  /** The shop's options for its orders. */
  df_config?: ShopOrderConfig
  /** Local. 1: the user has changed the receiver. */
  is_temp_address?: number
}

/** What the list hands to the drop-shipping form: a row with only its drop-shipped lines, and its goods' site. */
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
  ...platformReceiverShape,
  df_config: optional(shopOrderConfigShape),
  is_temp_address: 'number',
}

export const dropShippingRowShape: Fields<DropShippingRow> = { ...ptOrderShape, ...bindingSiteShape }

export const linesOf = ({ orders_info }: Pick<PtOrderItem, 'orders_info'>): PtOrderGoodsItem[] =>
  orders_info.flatMap(({ items }) => items)

export const isMerged = ({ orders_info }: Pick<PtOrderItem, 'orders_info'>): boolean => orders_info.length > 1
