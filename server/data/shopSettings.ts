/*
 * Holds the listing defaults that users keep per platform, and builds the settings of a shop from
 * them. In `settingsRecord` the platform's defaults are spread last, so they override equal fields
 * in the shop's own configuration, while `def_upload_mode` is only a fallback.
 */
import type { Owner } from './owner'
import { brands } from './listing/platform'

/** Defaults for listing goods: profit and stock. A user's shops on the same platform share them. */
export interface PlatformDefaults {
  lirun_formula: string
  lirun: string
  def_lirun_formula_type: number
  store: number
}

const makeDefaults = () => new Map<number, PlatformDefaults>()

/**
 * Creates the defaults on first use and stores them, so later calls return the same object and a
 * change made to it is seen by all the user's shops on that platform.
 */
export function platformDefaults(owner: Owner, platform: number): PlatformDefaults {
  const all = owner.state.part(makeDefaults, owner.user.id)
  const defaults = all.get(platform) ?? {
    lirun_formula: '',
    lirun: '20.00',
    def_lirun_formula_type: 0,
    store: 500,
  }
  all.set(platform, defaults)
  return defaults
}

export const sizeTemplates = [
  { template_id: 7101, template_name: '女装上衣尺码表', template_sub_type: 'clothing' },
  { template_id: 7102, template_name: '女装裤子尺码表', template_sub_type: 'clothing' },
  { template_id: 7103, template_name: '女鞋尺码表', template_sub_type: 'shoes' },
]

/**
 * Builds a new object on each call, so changing one result leaves others alone. `auto_start_time`
 * is nine hours in seconds, 32400.
 */
export const plainAutoUpload = () => ({
  is_auto_copy_goods: 0,
  auto_copy_goods_count: 20,
  auto_start_time: 9 * 3600,
  is_water_image: 0,
  is_set_price_range: 0,
  min_price: 0,
  max_price: 0,
  image_type: 0,
  auto_site_id: 1,
  select_seller_type: 0,
  screen_out_shop: '',
  selelct_goods_cate: '',
})

/** Additional fields in the list of shops for listing goods. */
export const settingsRecord = (
  owner: Owner,
  shop: { pt_id: number; brand: string; up_goods_config: object },
) => ({
  brand_id: brands.find(({ brand_name }) => brand_name === shop.brand)?.brand_id ?? 0,
  up_goods_config: { def_upload_mode: 1, ...shop.up_goods_config, ...platformDefaults(owner, shop.pt_id) },
})
