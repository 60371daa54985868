/** The attributes of a category in WeChat shops, and a product as it is sent there, with WeChat's own field names. */
import type { Fields } from '@/common/shape'
import type { Id } from './common'

export interface SphAttribute {
  id: Id
  name: string
  _required?: boolean
  /** "string", "select_one", "select_many", "integer" or "decimal4"; the last two also with "_unit" at the end. */
  type_v2: string
  /** The values to choose from, or the units, joined by ";". */
  value: string
}

export type SphSaleAttribute = Pick<SphAttribute, 'name' | 'value'>

export interface SphCategory {
  product_attr_list: SphAttribute[]
  sale_attr_list: SphSaleAttribute[]
  /** Sellers have to take products of the category back within seven days. */
  seven_day_return?: boolean
}

export const sphCategoryShape: Fields<SphCategory> = {
  product_attr_list: [{ name: 'text', _required: 'flag', type_v2: 'text', value: 'text' }],
  sale_attr_list: [{ name: 'text', value: 'text' }],
  seven_day_return: 'flag',
}

export interface SphAttributeValue {
  attr_key: string
  attr_value: string
}

interface SphSku {
  thumb_img: string
  /** Fen, not rounded. */
  sale_price: number
  stock_num: number
  sku_code: string
  sku_attrs: SphAttributeValue[]
  sku_deliver_info: { stock_type: number }
}

export interface SphProduct {
  mrvGoodsId: Id
  platform_shop_id: Id
  title: string
  sub_title: string
  brand_id?: Id
  express_info: { template_id?: Id }
  /** The category with its parents, from the top. */
  cats: { cat_id: Id }[]
  attrs: SphAttributeValue[]
  out_product_id: string
  head_imgs: string[]
  desc_info: { desc: string; imgs: string[] }
  skus: SphSku[]
  /** 1: on sale at once. */
  listing: number
  extra_service: { freight_insurance: number; seven_day_return: number }
}
