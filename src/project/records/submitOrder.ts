import type { Id, Money, SiteInfo } from './common'

/** What the cart, or goods bought at once, hand to the manual order page: one record a site. */
export interface SubmitSite {
  site_id?: Id
  site_name?: string
  site_code: string
  shop_list: SubmitShop[]
}

export interface SubmitShop {
  shop_id: Id
  shop_name: string
  site_info?: SiteInfo
  goods_list: SubmitGoods[]
}

export interface SubmitGoods {
  id: Id
  /** The same as `id`. */
  goods_id: Id
  goods_type: number
  goods_is_onsale: number
  title: string
  remark?: string
  goods_sn: string
  goods_img: string
  price: Money
  refund_type: number
  is_col: number
  sku: SubmitSku[]
}

export interface SubmitSku {
  sku_id: Id
  key: string
  key_name: string
  sku_price: Money
  goods_discount?: Money
  additional_price?: Money
  store_count: number
  today_lack?: string
  count: number
}
