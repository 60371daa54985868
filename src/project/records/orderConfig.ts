/** What a new order gets unless the user changes it there. */
import { keyed, optional, type Fields } from '@/common/shape'
import type { Id, Money } from './common'

/** An inspection or a return service. */
export interface ServiceOption {
  /** Inspection: 0 is none. Return services: 1 is the refund insurance. */
  type: number
  name: string
  /** Yuan a piece. */
  price: Money
  /** HTML. */
  text_desc?: string
  disabled_site_id?: Id[]
  /** By site id; `note` goes behind `text_desc`. */
  site_config?: Record<string, { name?: string; price: Money; note?: string }>
}

export interface SkuRef {
  goods_id: Id
  sku_id: Id
  sku_code: string
}

const skuRefShape: Fields<SkuRef> = { sku_code: 'text' }

export interface OvertimeHours {
  /** An order is shipped this long after the buyer paid; 0: off. */
  overtime_shipment_hour: number
  /** Always 0. */
  overtime_scan_time_hour: number
  /** It then becomes a gift order: stored as shipment + 24, edited as 24; 0: off. */
  overtime_gift_time_hour: number
}

/** What the user's configuration and a platform shop's have in common. */
export interface OrderDefaults extends OvertimeHours {
  /** The courier's `id`; 0: none. */
  def_wp_id: Id
  /** The inspection's `type`. */
  is_def_check_goods: number
  check_goods_price_arr?: ServiceOption[]
  refund_insurance_arr?: ServiceOption[]
  is_refund_insurance?: number
  is_out_stock_refund: number
  /** The review card. */
  is_hpk: number
  def_lp_list?: SkuRef[]
  /** By site code. */
  def_gift_list?: Record<string, SkuRef>
}

/** The user's own. */
export interface ConfigInfo extends OrderDefaults {
  /** Platform code of a manual order's source; 0 means the market. */
  def_order_type: number
  def_pt_shop_name: string
  def_pt_shop_id: Id
  def_df_remark: string
  is_sys_set_sku_gl?: number
}

/** A platform shop's, also attached to its orders as `df_config`. */
export interface ShopOrderConfig extends OrderDefaults {
  pt_remark?: string
}

/** What a save of either kind sends. */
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
  hpk_type: 0 | 3
  def_brand_label_id: 0
  pt_remark: string
}

/** A platform that a manual order can come from. */
export interface OrderSource {
  paitai: number
  name: string
}

const serviceShape: Fields<ServiceOption> = {
  type: 'number',
  name: 'text',
  text_desc: 'text',
  disabled_site_id: [],
  site_config: optional(keyed({ name: 'text', note: 'text' })),
}

export const orderDefaultsShape: Fields<OrderDefaults> = {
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
