import type { SiteItem } from '@/project/records/site'

/** What the homes of single markets have beyond the common parts. */
const market = { guangzhou: 1, xintang: 4, shahe: 5, wenzhou: 6 } as const

/** The activity of the goods that can go back. Its column and its menu entry are the app's own. */
export const REFUND_GUARANTEE = 7

export const hasRefundGuarantee = ({ site_id }: SiteItem): boolean => Number(site_id) === market.shahe

export interface SpotGoods {
  title: string
  subtitle: string
  filter: { is_recommend: number; is_hot?: number }
  /** `type` of the goods list that shows them all. */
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
  [market.guangzhou]: selected,
  [market.xintang]: inStock,
  [market.shahe]: inStock,
  [market.wenzhou]: inStock,
}

/** The column of hand-picked goods, where a market has one. */
export const spotGoodsOf = ({ site_id }: SiteItem): SpotGoods | undefined => spotGoods[site_id]
