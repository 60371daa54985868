/** The user's settings for listing goods in one of his shops. The server sends some numbers as texts. */
import { optional, read, type Fields } from '@/common/shape'
import type { Id, Money } from './common'
import { sourceShopShape, type SourceShop, type WaterImageConfig } from './uploadShop'

export interface UpGoodsConfig extends WaterImageConfig {
  water_image_position?: Id
  water_image_proportion?: Id
  /** Where uploaded goods go. 1: on sale at once, 2: into the shop's store room. */
  def_upload_mode?: Id
  /** Stock per SKU. */
  store?: Id
  def_lirun_formula_type?: Id
  /** How prices are computed: the formula, then "@@" and its parameters as JSON. */
  lirun_formula?: string | null
  /** The profit in yuan, of shops that have no formula yet. */
  lirun?: Money
}

/** The server can pick goods and list them in the shop every day. */
interface AutoUploadSettings {
  is_auto_copy_goods?: Id
  auto_copy_goods_count?: Id
  /** Seconds after midnight. */
  auto_start_time?: Id | null
  is_set_price_range?: Id
  min_price?: Money
  max_price?: Money
  image_type?: Id
  is_water_image?: Id
  auto_site_id?: Id
  select_seller_type?: Id
  /** The stalls to pick from or to leave out, and the categories to pick from: ids joined by ",". */
  screen_out_shop?: Id | null
  selelct_goods_cate?: Id | null
  inventory_count?: Id
  /** When and why the server has stopped the daily upload. */
  auto_copy_goods_error_time?: Id | null
  auto_copy_goods_error_msg?: string
}

export interface ManagedShop extends SourceShop, AutoUploadSettings {
  server_mobile?: string
  /** When the shop's authorisation ends, and the time left, negative afterwards. */
  expires_at?: string
  expires_in?: Id
  /** The same for the authorisation to list goods. */
  sh_expires_at?: string
  sh_expires_in?: Id
  size_info_template_id?: Id
  size_info_template_name?: string
  up_goods_config?: UpGoodsConfig | null
}

const upGoodsConfigShape: Fields<UpGoodsConfig> = {
  def_water_image: 'text',
  lirun_formula: 'text',
}

export const managedShopShape: Fields<ManagedShop> = {
  ...sourceShopShape,
  auto_copy_goods_error_msg: 'text',
  server_mobile: 'text',
  expires_at: 'text',
  sh_expires_at: 'text',
  size_info_template_name: 'text',
  up_goods_config: optional(upGoodsConfigShape),
}

/** What is saved: the settings for uploads by hand, or those of the daily upload. */
export interface ShopSettingsBody
  extends
    AutoUploadSettings,
    Partial<Pick<ManagedShop, 'template_id' | 'template_name' | 'brand' | 'size_info_template_id'>>,
    Pick<UpGoodsConfig, 'store' | 'def_lirun_formula_type' | 'lirun_formula'> {
  upload_mode?: Id
}

/** A category from which the daily upload can pick goods. */
export interface ShownCategory {
  id: Id
  name?: string
  cate_name: string
  is_last?: Id
  children?: ShownCategory[]
}

export const shownCategoryShape: Fields<ShownCategory> = {
  name: 'text',
  cate_name: 'text',
  children: optional((nodes) => read<ShownCategory[]>(nodes, [shownCategoryShape])),
}

/** A size chart that the shop has defined on its platform. */
export interface SizeTemplate {
  template_id: Id
  template_name: string
  template_sub_type: Id
}

/** Sets the shop's size chart, or removes it. */
export function setSizeChart(
  shop: Pick<ManagedShop, 'size_info_template_id' | 'size_info_template_name'>,
  chart?: SizeTemplate,
): void {
  shop.size_info_template_id = chart?.template_id ?? ''
  shop.size_info_template_name = chart?.template_name ?? ''
}
