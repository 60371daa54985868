/** A product as it is sent to Pinduoduo. Prices are yuan. */
import type { Id, Money } from './common'

export interface PddProductProperty {
  ref_name: string
  ref_pid: Id
  value: string | number
  value_unit: string
  /** The id of a chosen value; '' for a typed one. */
  vid: Id
}

interface PddProductSku {
  /** The price for buyers who order in a group. */
  multi_price: Money
  /** The price for a buyer alone. */
  price: Money
  sku_img: string
  spec_id_list: Id[]
  store_count: number
  out_sku_sn: string
}

export interface PddProduct {
  goods_id: Id
  goods_name: string
  goods_desc: string
  shop_id: Id
  shop_name: string
  /** Both are the freight template. */
  cost_template_id: Id | undefined
  cost_template_id_2: Id | undefined
  two_pieces_discount?: number
  cat_id: Id
  goods_properties: PddProductProperty[]
  carousel_video: { file_id: Id; video_url: string }[]
  carousel_gallery: string[]
  detail_gallery: string[]
  items: PddProductSku[]
  out_goods_id: string
  market_price: Money
  is_folt: number
  is_refundable: number
  shipment_limit_second: number
  upload_mode: number
  /** Grams. */
  weight: number
  order_limit: number
  buy_limit: number
  customer_num: number
}
