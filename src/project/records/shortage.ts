/** Goods of market orders that the stalls couldn't supply. Prices are yuan. */
import type { Fields } from '@/common/shape'
import { siteInfoShape, type Id, type Money, type SiteInfo } from './common'

export interface LackSkuItem {
  sku_id: Id
  sku_code: string
  spec: string
  /** Missing pieces. */
  product_count: number
  product_price: Money
  goods_img: string
  thumb_url: string
}

interface ShortGoods {
  goods_id: Id
  goods_sn: string
  sku_list: LackSkuItem[]
}

const shortGoodsShape: Fields<ShortGoods> = {
  goods_sn: 'text',
  sku_list: [
    { sku_code: 'text', spec: 'text', product_count: 'number', goods_img: 'text', thumb_url: 'text' },
  ],
}

/** Missing goods as a list shows them, with their stall. */
export interface LackGoodsItem extends ShortGoods {
  lack_num: number
  shop_name: string
  site_info: SiteInfo
  goods_img?: string
}

export const lackGoodsShape: Fields<LackGoodsItem> = {
  ...shortGoodsShape,
  lack_num: 'number',
  shop_name: 'text',
  site_info: siteInfoShape,
  goods_img: 'text',
}

/** The goods that one stall couldn't supply. The site's name is in `name`. */
export interface LackGroupItem<Goods = ShortGoods> {
  seller_name: string
  site_info: SiteInfo
  goods_list: Goods[]
}

export const lackGroupShape: Fields<LackGroupItem> = {
  seller_name: 'text',
  site_info: siteInfoShape,
  goods_list: [shortGoodsShape],
}

/** A line of an order with missing goods. */
export interface LackOrderItem {
  order_id: Id
  order_detail_id: Id
  sku_id: Id
  sku_code: string
  spec: string
  product_price: Money
  additional_price: Money
  product_count: number
  deliver_status_text: string
}

export const lackOrderShape: Fields<LackOrderItem> = {
  sku_code: 'text',
  spec: 'text',
  product_count: 'number',
  deliver_status_text: 'text',
}

/** The notice about the goods that were missing on one day. */
export interface BackOrderItem {
  id: Id
  lack_time: string
  lack_order_num: number
  lack_goods_num: number
  is_read: number
}

export const backOrderShape: Fields<BackOrderItem> = {
  lack_time: 'text',
  lack_order_num: 'number',
  lack_goods_num: 'number',
  is_read: 'number',
}

/** A missing SKU in such a notice, with its order. */
export interface BackOrderLineItem {
  order_id: Id
  site_info: SiteInfo
  courier_no: string
  goods_sn: string
  key_name: string
  lack_num: number
  sku_code: string
}

export const backOrderLineShape: Fields<BackOrderLineItem> = {
  site_info: siteInfoShape,
  courier_no: 'text',
  goods_sn: 'text',
  key_name: 'text',
  lack_num: 'number',
  sku_code: 'text',
}
