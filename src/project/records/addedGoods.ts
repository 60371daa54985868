/** What the platform itself sells: services such as hang tags that are ordered along with goods, and gifts. */
import type { Fields } from '@/common/shape'
import { siteInfoShape, type Id, type Money, type SiteInfo } from './common'

export interface AddedSku {
  sku_id: Id
  sku_code: string
  key_name: string
  /** Yuan a piece. */
  sku_price: Money
  goods_discount?: Money
  additional_price?: Money
  thumb_url: string
  sku_img: string
  /** Of a service: for how many pieces of goods one of it is enough. A hang tag has `num` of `HangTag`. */
  store_count: number
}

export interface AddedGoods {
  id: Id
  /** The same as `id`. */
  goods_id: Id
  title: string
  /** A `goodsType`. */
  goods_type: number
  sku_list: AddedSku[]
}

export interface GiftGoods extends AddedGoods {
  goods_sn: string
  thumb_url: string
  price: Money
  goods_site_info: SiteInfo
}

/** The added services or the gifts of one site. `site_info` has both `id` and `site_id`. */
export interface SiteGoods<Goods> {
  site_info: SiteInfo
  list: Goods[]
}

/** How many of a hang tag the warehouse has for the user. */
export interface HangTag {
  sku_id: Id
  num: number
}

const addedGoodsShape: Fields<AddedGoods> = {
  title: 'text',
  goods_type: 'number',
  sku_list: [
    { sku_code: 'text', key_name: 'text', thumb_url: 'text', sku_img: 'text', store_count: 'number' },
  ],
}

export const siteGoodsShape: Fields<SiteGoods<AddedGoods>> = {
  site_info: siteInfoShape,
  list: [addedGoodsShape],
}

export const siteGiftsShape: Fields<SiteGoods<GiftGoods>> = {
  site_info: siteInfoShape,
  list: [{ ...addedGoodsShape, goods_sn: 'text', thumb_url: 'text', goods_site_info: siteInfoShape }],
}
