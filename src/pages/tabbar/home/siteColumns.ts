import { goodsListKind, type GoodsListKind } from '@/project/pageLinks'
import { markets } from '@/project/records/markets'
import type { SiteItem } from '@/project/records/site'

// Columns of the home tab that only some sites have.

/** The id of the activity "退货无忧". Its column and menu entry don't come from the server's configuration. */
export const REFUND_GUARANTEE = 7

export const hasRefundGuarantee = ({ site_id }: SiteItem): boolean => Number(site_id) === markets.shahe.id

export interface SpotGoods {
  title: string
  subtitle: string
  filter: { is_recommend: number; is_hot?: number }
  /** The list that has all of them. */
  listKind: GoodsListKind
}

const featured: SpotGoods = {
  title: '精选商品',
  subtitle: '档口精选商品',
  filter: { is_recommend: 0, is_hot: 1 },
  listKind: goodsListKind.featured,
}
const inStock: SpotGoods = {
  title: '精选现货',
  subtitle: '精选库存现货',
  filter: { is_recommend: 1 },
  listKind: goodsListKind.inStock,
}
/** By site id. The menu entries of the same names have their own sites (menus.ts). */
const spotGoods: Record<number, SpotGoods> = {
  [markets.guangzhou.id]: featured,
  [markets.xintang.id]: inStock,
  [markets.shahe.id]: inStock,
  [markets.wenzhou.id]: inStock,
}

/** The column "精选商品" or "精选现货". Undefined for a site without one. */
export const spotGoodsOf = ({ site_id }: SiteItem): SpotGoods | undefined => spotGoods[site_id]
