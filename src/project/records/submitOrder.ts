import type { Fields } from '@/common/shape'
import type { Id, Money, SiteInfo } from './common'
import type { GoodsActivity } from './goods'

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
  /** These two come from the cart only. */
  refund_additional?: Money
  activity_info?: GoodsActivity[]
  is_col?: number
  sku: SubmitSku[]
}

export interface SubmitSku {
  /** The cart line; goods bought at once have none. */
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

export const submitSiteShape: Fields<SubmitSite> = {
  site_name: 'text',
  shop_list: [
    {
      goods_list: [
        { goods_type: 'number', goods_sn: 'text', activity_info: [{}], sku: [{ count: 'number' }] },
      ],
    },
  ],
}
