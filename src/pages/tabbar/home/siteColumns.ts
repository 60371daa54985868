import type { SiteItem } from '@/project/records/site'

// Columns of the home tab that only some sites have.

/** Values of `site_id`. */
const siteIds = { guangzhou: 1, xintang: 4, shahe: 5, wenzhou: 6 } as const

/** The id of the activity "退货无忧". Its column and menu entry don't come from the server's configuration. */
export const REFUND_GUARANTEE = 7

export const hasRefundGuarantee = ({ site_id }: SiteItem): boolean => Number(site_id) === siteIds.shahe

export interface SpotGoods {
  title: string
  subtitle: string
  filter: { is_recommend: number; is_hot?: number }
  /** The `type` of the page that lists all of them. */
  listType: number
}

const selected: SpotGoods = {
  title: '精选商品',
  subtitle: '档口精选商品',
  filter: { is_recommend: 0, is_hot: 1 },
  listType: 2,
}
const inStock: SpotGoods = {
  title: '精选现货',
  subtitle: '精选库存现货',
  filter: { is_recommend: 1 },
  listType: 3,
}
const spotGoods: Record<number, SpotGoods> = {
  [siteIds.guangzhou]: selected,
  [siteIds.xintang]: inStock,
  [siteIds.shahe]: inStock,
  [siteIds.wenzhou]: inStock,
}

/** The column of featured goods. Undefined for a site without one. */
export const spotGoodsOf = ({ site_id }: SiteItem): SpotGoods | undefined => spotGoods[site_id]
