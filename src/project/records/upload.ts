/** Listing market goods in the user's shops on other platforms: the product that is made of them. */
import type { Id, Money } from './common'
import type { PropertyItem, PropertyList } from './uploadProperty'
import type { ProductSpecRule, UploadSku, UploadSpec } from './uploadSpec'

export * from './uploadGoods'
export * from './uploadProperty'
export * from './uploadShop'
export * from './uploadSpec'

/** Whose goods are listed: the market's, or the user's own ones in the cloud warehouse. */
export const goodsSource = { market: 0, own: 1 } as const

/** `w` and `h` are in pixels, 0 until the picture is measured. */
export interface UploadPicture {
  image: string
  w: number
  h: number
}

export interface UploadVideo {
  video: string
  /** The first frame, drawn on the phone to be shown. Never sent. */
  poster: string
  w: number
  h: number
  /** Seconds. */
  duration: number
}

/** The product as the user edits it. Each platform's payload is made of it. */
export interface UploadDatas {
  /** The platform's category; 0: none chosen yet. */
  pt_c_id: Id
  pt_c_id_path: Id[]
  path: string
  ccc_code?: string
  goods_images: UploadPicture[]
  /** A picture on a white background. */
  baidi_image: UploadPicture[]
  vertical_image: UploadPicture[]
  desc_content: string
  desc_images: UploadPicture[]
  goods_video?: UploadVideo
  goods_sn: string
  short_title: string
  recommend_title: string
  brand_property?: PropertyItem
  material_quality_property?: PropertyItem
  property_list: PropertyList
  spec_list: UploadSpec[]
  sku_list: UploadSku[]
  /** From the SKUs: their stock in all, and their lowest and highest price. */
  store_count: number
  min_price: number
  max_price: number
  between_price: string
  /** The reference price (参考价). Computed from the highest SKU price until the user types one, which is a text. */
  sold_price: Money
  outer_product_id: string
}

export const pictureKind = { main: 1, detail: 2, spec: 3, vertical: 4, white: 5 } as const
export type PictureKind = (typeof pictureKind)[keyof typeof pictureKind]

export interface TextRule {
  /** The greatest length, as `getTextLength` counts it. */
  input_max_num: number
}

export interface PictureRule {
  select_max_num: number
  /** Pictures are cropped to the first ratio of `scale_list`, such as "2:3". */
  limit_scale: boolean
  scale_list?: string[]
}

export interface GoodsSkuRule {
  /** The highest and the lowest wholesale price of the goods, and both as text. */
  max_price: number
  min_price: number
  between_price: string
  /** The stock with which each SKU starts. */
  store_count: number
  /** Computes the supply price from the wholesale price, which it names "批发价". */
  lirun_formula: string
  /** Computes the sale price from the supply price, here named "批发价". Empty if both are the same. */
  retail_lirun_formula: string
}

/** A platform's limits and formulas. */
export interface UploadRules {
  /** How many templates a category may have; 0: the platform has no templates. */
  cate_template_rule: { max_num: number }
  goods_title_rule: TextRule
  /** If one of these is missing, the platform has no such text, and its page no row for it. */
  goods_sn_rule?: TextRule
  short_title_rule?: TextRule
  recommend_title_rule?: TextRule
  desc_text_rule?: TextRule
  goods_images_rule: PictureRule
  desc_images_rule: PictureRule
  sku_images_rule: PictureRule
  baidi_image_rule: PictureRule
  vertical_image_rule: PictureRule
  goods_video_rule: { custom_upload: boolean }
  product_spec_rule: ProductSpecRule
  goods_sku_rule: GoodsSkuRule
  /** The reference price: its label, and its formula over "最高价" (the highest SKU price), '' without one. */
  sold_price_rule: { price_title: string; price_formula: string }
}

/** The user's settings for a platform. */
export interface UploadConfig {
  id: Id
  /** How prices are computed: the formula, then "@@" and its parameters. */
  lirun_formula: string
  /** The profit in yuan, where there is no formula. */
  lirun: Money
  /** Stock per SKU. */
  store: number | string
}

/** A setting of a platform's services, such as the time of delivery. */
export interface ServiceOption<Value = Id> {
  value: Value
  options: { title: string; value: Value }[]
}
