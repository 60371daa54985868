import { optional, type Fields } from '@/common/shape'
import { siteInfoShape, type Id, type SiteInfo } from './common'

/** A few of a stall's goods, shown on its card. */
export interface ShopGoods {
  goods_id: Id
  thumb_src?: string
  thumb_url?: string
  price: number | string
  goods_sn?: string
  remark?: string
}

/** A stall. In lists the server leaves out the fields that only the stall's own pages need. */
export interface ShopItem {
  id: Id
  shop_name: string
  image?: string
  /** 1: an exclusive stall (独家), not an ordinary one. */
  is_only?: number
  /** 1: new on the platform. */
  is_new?: number
  /** How the stall prints its orders. Any value gives it the label "快" (quick). */
  seller_print_type?: number
  /** Level: 1 青铜, 2 钻石, 3 王者, anything else 普通. */
  scope_lv: number
  /** Rank in the current season, 1 the best. */
  scope_sort: number
  /** Popularity, shown as 人气值. */
  scope?: number
  create_time?: string
  /** The stall's main categories, with the number of its goods in each. */
  main_cate?: { cate_id: Id; cate_name: string; num: number }[]
  goods?: ShopGoods[]
  goods_count?: number
  activity_info?: { seller_list_image_url: string }[]
  site_info?: SiteInfo
  /** How many users have it among their favourites. */
  col_shop_count?: number
  /** 1: among the user's favourites. */
  is_colSeller?: number
  seller_service?: SellerService
  /** The stall's fee for a return, if any. */
  refund_additional?: number | string
  address?: string
  announcement?: string
  /** 1: the user may see how to contact the stall. */
  is_show_seller_info?: number
}

/** What a stall offers to those who order. */
export interface SellerService {
  /** The percentage of an order that may be returned; 0 for no returns, 100 without a limit. */
  is_hold_refund_rate: number
  /** 0: no returns of clothes once their button holes are cut. */
  is_hold_open_eye?: number
  /** Set: the stall prints its orders itself. */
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

/** How to reach a stall. */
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

/** A stall among the user's favourites. */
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

/** `sort` of the stall lists: the server's own order, by level from the highest, or by rank from the best. */
export const shopSort = { standard: '', level: 'scope_lvBYdesc', rank: 'scope_sortBYasc' } as const

/** How many sample goods a stall's card shows. */
export const SHOP_SAMPLES = 4

/** The stall's rank in the current season; undefined without one, which the server may send as 0 or less. */
export const shopRank = ({ scope_sort }: Partial<Pick<ShopItem, 'scope_sort'>>): number | undefined =>
  scope_sort && scope_sort >= 1 ? scope_sort : undefined

const levelNames = ['普通', '青铜', '钻石', '王者']

/** The name of a stall level (`scope_lv`). */
export const shopLevelName = (level: number): string => levelNames[level] ?? levelNames[0]!

/** The picture of the level, shown after the stall's name; '' for a stall without one. */
export const shopLevelIcon = (level: number): string =>
  level > 0 ? `/static/common/shop_level_${level}.png` : ''

/** The popularity to show, never negative. */
export const shopPopularity = (scope: number | undefined): number => (scope && scope > 0 ? scope : 0)
