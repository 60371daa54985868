import { optional, type Fields } from '@/common/shape'
import { siteInfoShape, type Id, type Money, type SiteInfo } from './common'
import { goodsActivityShape, readWords, type GoodsActivity } from './goods'

/** What is to be ordered at one site. The cart, and the goods page's "buy now", hand these to the manual order form. */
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
  /** A `returnPolicy`. */
  refund_type: number
  /** This and `activity_info` come only from the cart. */
  refund_additional?: Money
  activity_info?: GoodsActivity[]
  is_col?: number
  sku: SubmitSku[]
}

export interface SubmitSku {
  /** The cart line; none for goods bought without the cart. */
  id?: Id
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

export const submitSkuShape: Fields<SubmitSku> = {
  key: 'text',
  key_name: 'text',
  store_count: 'number',
  today_lack: readWords,
  count: 'number',
}

export const submitGoodsShape: Fields<SubmitGoods> = {
  goods_type: 'number',
  goods_is_onsale: 'number',
  title: 'text',
  remark: 'text',
  goods_sn: 'text',
  goods_img: 'text',
  refund_type: 'number',
  activity_info: [goodsActivityShape],
  is_col: 'number',
  sku: [submitSkuShape],
}

export const submitSiteShape: Fields<SubmitSite> = {
  site_name: 'text',
  site_code: 'text',
  shop_list: [{ shop_name: 'text', site_info: optional(siteInfoShape), goods_list: [submitGoodsShape] }],
}
