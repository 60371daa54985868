/** The options that a new order starts with. */
import { keyed, optional, type Fields } from '@/common/shape'
import type { Id, Money } from './common'

/** An inspection or a return service that can be ordered. */
export interface OfferedService {
  /** Of an inspection: 0 means none. Of a return service: 1 is the refund insurance, the only one used. */
  type: number
  name: string
  /** Yuan a piece. */
  price: Money
  /** The explanation, as HTML. */
  text_desc?: string
  disabled_site_id?: Id[]
  /** What differs at some sites, by site id. `note` is shown after `text_desc`. */
  site_config?: Record<string, { name?: string; price: Money; note?: string }>
}

/** An added service or a gift that a new order gets. */
export interface SkuRef {
  goods_id: Id
  sku_id: Id
  sku_code: string
}

const skuRefShape: Fields<SkuRef> = { sku_code: 'text' }

export interface OvertimeHours {
  /** Hours after the buyer's payment when the platform is told that the order has shipped, ready or not; 0: never. */
  overtime_shipment_hour: number
  /** Always 0: the app doesn't offer this option. */
  overtime_scan_time_hour: number
  /**
   * When an order that still isn't ready becomes a gift order; 0: never. Forms count the hours from
   * `overtime_shipment_hour`, the server from the buyer's payment.
   */
  overtime_gift_time_hour: number
}

/** The options that the user sets for all orders, or for the orders of one shop. */
export interface OrderDefaults extends OvertimeHours {
  /** `id` of the courier; 0: none. */
  def_wp_id: Id
  /** `type` of the inspection. */
  is_def_check_goods: number
  check_goods_price_arr?: OfferedService[]
  refund_insurance_arr?: OfferedService[]
  is_refund_insurance?: number
  /** 1: ship what is in stock, refund the rest. */
  is_out_stock_refund: number
  /** Not 0: put a card into the parcel that asks the buyer for a review. */
  is_hpk: number
  /** Added services and hang tags. */
  def_lp_list?: SkuRef[]
  /** The gift for gift orders, by site code. */
  def_gift_list?: Record<string, SkuRef>
}

/** The user's options for all orders. */
export interface ConfigInfo extends OrderDefaults {
  /** Code of the platform from which manual orders come; 0 means our own market. */
  def_order_type: number
  def_pt_shop_name: string
  def_pt_shop_id: Id
  /** A remark that goes onto the platform order once its goods are ordered here. */
  def_df_remark: string
  /** 1: the order list binds platform goods to market goods by itself. */
  is_sys_set_sku_gl?: number
}

/** The options for the orders of one shop, which also come with its orders, as `df_config`. */
export interface ShopOrderConfig extends OrderDefaults {
  pt_remark?: string
}

/** The fields that saving either kind of options sends. */
export interface SavedDefaults extends OvertimeHours {
  is_def_check_goods: number
  is_hpk: number
  is_out_stock_refund: number
  def_lp_list: SkuRef[]
  def_gift_list: Record<string, SkuRef>
}

export interface SaveConfigBody extends SavedDefaults {
  def_kd_id: Id
  def_order_type: number
  def_pt_shop_name: string
  def_pt_shop_id: ''
  def_df_remark: string
}

export interface SaveShopConfigBody extends SavedDefaults {
  paitai: Id
  shop_id: Id
  def_wp_id: Id
  /** 3: put a card into the parcel that asks the buyer for a review. */
  hpk_type: 0 | 3
  def_brand_label_id: 0
  pt_remark: string
}

/** A platform from which manual orders can come. */
export interface OrderSource {
  paitai: number
  name: string
}

const serviceShape: Fields<OfferedService> = {
  type: 'number',
  name: 'text',
  text_desc: 'text',
  disabled_site_id: [],
  site_config: optional(keyed({ name: 'text', note: 'text' })),
}

const orderDefaultsShape: Fields<OrderDefaults> = {
  is_def_check_goods: 'number',
  check_goods_price_arr: [serviceShape],
  refund_insurance_arr: [serviceShape],
  is_refund_insurance: 'number',
  is_out_stock_refund: 'number',
  is_hpk: 'number',
  overtime_shipment_hour: 'number',
  overtime_scan_time_hour: 'number',
  overtime_gift_time_hour: 'number',
  def_lp_list: [skuRefShape],
  def_gift_list: keyed(skuRefShape),
}

export const shopOrderConfigShape: Fields<ShopOrderConfig> = { ...orderDefaultsShape, pt_remark: 'text' }

export const configInfoShape: Fields<ConfigInfo> = {
  ...orderDefaultsShape,
  def_order_type: 'number',
  def_pt_shop_name: 'text',
  def_df_remark: 'text',
  is_sys_set_sku_gl: 'number',
}
