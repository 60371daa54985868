import { optional, type Fields } from '@/common/shape'
import { siteInfoShape, type Id, type SiteInfo } from './common'

/** Sample goods that come with a stall. */
export interface ShopGoods {
  goods_id: Id
  thumb_src?: string
  thumb_url?: string
  price: number | string
  goods_sn?: string
  remark?: string
}

/** A stall. Lists send it without the fields that only its own pages read. */
export interface ShopItem {
  id: Id
  shop_name: string
  image?: string
  is_only?: number
  is_new?: number
  seller_print_type?: number
  /** Level: 1 青铜, 2 钻石, 3 王者, anything else 普通. */
  scope_lv: number
  /** Rank in the current season, 1 the best. */
  scope_sort: number
  /** Popularity. */
  scope?: number
  create_time?: string
  main_cate?: { cate_id: Id; cate_name: string; num: number }[]
  goods?: ShopGoods[]
  goods_count?: number
  activity_info?: { seller_list_image_url: string }[]
  site_info?: SiteInfo
  col_shop_count?: number
  is_colSeller?: number
  seller_service?: SellerService
  refund_additional?: number | string
  address?: string
  announcement?: string
  is_show_seller_info?: number
}

export interface SellerService {
  /** 0 no returns, 100 returns, between them the percentage that may be returned. */
  is_hold_refund_rate: number
  /** 0: goods with opened button holes can't be returned. */
  is_hold_open_eye?: number
  /** Set: the stall prints its own orders. */
  print_type?: number
}

export const sellerServiceShape: Fields<SellerService> = {
  is_hold_refund_rate: 'number',
  is_hold_open_eye: 'number',
  print_type: 'number',
}

export const shopShape: Fields<ShopItem> = {
  shop_name: 'text',
  image: 'text',
  is_only: 'number',
  is_new: 'number',
  seller_print_type: 'number',
  scope_lv: 'number',
  scope_sort: 'number',
  scope: 'number',
  create_time: 'text',
  main_cate: [{ cate_name: 'text', num: 'number' }],
  goods: [{ thumb_src: 'text', thumb_url: 'text', goods_sn: 'text', remark: 'text' }],
  goods_count: 'number',
  activity_info: [{ seller_list_image_url: 'text' }],
  site_info: optional(siteInfoShape),
  col_shop_count: 'number',
  is_colSeller: 'number',
  seller_service: optional(sellerServiceShape),
  address: 'text',
  announcement: 'text',
  is_show_seller_info: 'number',
}

export interface ShopContact {
  id: Id
  shop_name?: string
  mobile?: string
  qq?: string
  qq_image?: string
  weixin?: string
  weixinimage?: string
  address?: string
  lng?: number | string
  lat?: number | string
}

export const shopContactShape: Fields<ShopContact> = {
  shop_name: 'text',
  mobile: 'text',
  qq: 'text',
  qq_image: 'text',
  weixin: 'text',
  weixinimage: 'text',
  address: 'text',
}

export interface ShopTag {
  id: Id
  tag_name: string
}

export interface ShopCategory {
  id: Id
  cate_name: string
  children?: ShopCategory[]
}

export const shopCategoryShape: Fields<ShopCategory> = {
  cate_name: 'text',
  children: [{ cate_name: 'text', children: 'asIs' }],
}

export interface CollectShopItem {
  id: Id
  shop_name: string
  image: string
  /** JSON text of a list of records with `cate_name`. */
  main_cate: string
  new_goods_count: number
  is_top: number
  seller_site_info: SiteInfo
}

export const collectShopShape: Fields<CollectShopItem> = {
  shop_name: 'text',
  image: 'text',
  main_cate: 'text',
  new_goods_count: 'number',
  is_top: 'number',
  seller_site_info: siteInfoShape,
}

/** `sort` of the stall lists: the server's own order, the highest level first, the best rank of the season first. */
export const shopSort = { standard: '', level: 'scope_lvBYdesc', rank: 'scope_sortBYasc' } as const

/** So many sample goods stand on a stall's card. */
export const SHOP_SAMPLES = 4

/** A stall's place in the season. One that is missing or below 1 is none. */
export const shopRank = ({ scope_sort }: Partial<Pick<ShopItem, 'scope_sort'>>): number | undefined =>
  scope_sort && scope_sort >= 1 ? scope_sort : undefined

const levelNames = ['普通', '青铜', '钻石', '王者']

/** The name of a stall level (`scope_lv`). */
export const shopLevelName = (level: number): string => levelNames[level] ?? levelNames[0]!

/** The picture after the name of a stall with a level; nothing for the others. */
export const shopLevelIcon = (level: number): string =>
  level > 0 ? `/static/common/shop_level_${level}.png` : ''

/** The popularity to show of a stall's `scope`. */
export const shopPopularity = (scope: number | undefined): number => (scope && scope > 0 ? scope : 0)
