/** What a goods item is made into on its way to a shop on an outside platform. */
import type { Id, Money } from './common'
import type { PropertyItem, PropertyList } from './uploadProperty'
import type { ProductSpecRule, UploadSku, UploadSpec } from './uploadSpec'

export * from './uploadGoods'
export * from './uploadProperty'
export * from './uploadShop'
export * from './uploadSpec'

/** `w` and `h` are pixels, 0 when unmeasured. */
export interface UploadPicture {
  image: string
  w: number
  h: number
}

export interface UploadVideo {
  video: string
  /** Its first frame, once that is drawn. Never sent. */
  poster: string
  w: number
  h: number
  duration: number
}

/** The product as the user edits it and as it is finally sent. */
export interface UploadDatas {
  /** The platform's category; 0 for none. */
  pt_c_id: Id
  pt_c_id_path: Id[]
  path: string
  ccc_code?: string
  goods_images: UploadPicture[]
  /** On a white ground. */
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
  /** The totals of the SKUs. */
  store_count: number
  min_price: number
  max_price: number
  between_price: string
  /** Follows from the highest price; a text once the user has typed over it. */
  sold_price: Money
  outer_product_id: string
}

export const pictureKind = { main: 1, detail: 2, spec: 3, vertical: 4, white: 5 } as const
export type PictureKind = (typeof pictureKind)[keyof typeof pictureKind]

export interface TextRule {
  /** As `getTextLength` counts. */
  input_max_num: number
}

export interface PictureRule {
  select_max_num: number
  /** Cropping is held to the first ratio of `scale_list` ("2:3"). */
  limit_scale: boolean
  scale_list?: string[]
}

export interface GoodsSkuRule {
  /** The goods' wholesale prices. */
  max_price: number
  min_price: number
  between_price: string
  /** The stock that each SKU starts with. */
  store_count: number
  /** From the wholesale price ("批发价") to the supply price. */
  lirun_formula: string
  /** From the supply price (here it is "批发价") to the sale price; empty when the two are one. */
  retail_lirun_formula: string
}

/** A platform's limits and formulas. */
export interface UploadRules {
  /** 0 switches templates off. */
  cate_template_rule: { max_num: number }
  goods_title_rule: TextRule
  /** A platform without one of these rules has no such text, and its page no row for it. */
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
  /** The formula is over "最高价", or empty. */
  sold_price_rule: { price_title: string; price_formula: string }
}

/** The user's defaults for a platform. */
export interface UploadConfig {
  id: Id
  /** The formula, "@@" and its parameters. */
  lirun_formula: string
  /** A profit in yuan, for want of a formula. */
  lirun: Money
  /** Stock per SKU. */
  store: number | string
}

/** One setting of a platform's services, chosen from `options`. */
export interface ServiceOption<Value = Id> {
  value: Value
  options: { title: string; value: Value }[]
}
