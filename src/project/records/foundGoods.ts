/** The search for market goods that replace those of an order, or that are bound to a platform's goods. */
import type { Fields } from '@/common/shape'
import type { Id, Money } from './common'
import { goodsActivityShape, skuShape, type GoodsActivity, type SkuItem } from './goods'
import type { goodsType } from './goodsRules'

export const searchMode = { number: 0, picture: 1, history: 2, outerCode: 3, gift: 4, ids: 5 } as const

/** What to search for. Each `searchMode` sends some of these. */
export type SearchFields = {
  /** The stall, and the stall's number for the goods. */
  shop_id?: Id
  key?: string
  /** The picture, and how the server compares pictures: "3" is its newest way. */
  base64?: string
  crop?: string
  /** The code that the user's shop gives the goods. */
  outer_goods_id?: string
  /** Ids of market goods, as the user typed them. */
  goods_ids?: string
  goods_type?: typeof goodsType.gift
  is_order?: 1
  is_perfect?: 1
}

export interface FoundGoods {
  goods_id: Id
  goods_img: string
  thumb_url?: string
  goods_type?: number
  seller_id?: Id
  shop_name: string
  goods_sn: string
  price: Money
  activity_info?: GoodsActivity[]
  is_order?: number
  /** 1: the goods' information is complete. */
  is_perfect?: number
  /** When the goods went off the shelf, if they did. */
  xj_time?: number | string
  /** A `returnPolicy`. */
  refund_type: number
  refund_additional?: Money
  /** Mostly empty: the SKUs are loaded when the user is to choose one. */
  sku_list: SkuItem[]
}

export const foundGoodsShape: Fields<FoundGoods> = {
  goods_img: 'text',
  thumb_url: 'text',
  goods_type: 'number',
  shop_name: 'text',
  goods_sn: 'text',
  activity_info: [goodsActivityShape],
  is_order: 'number',
  is_perfect: 'number',
  refund_type: 'number',
  xj_time: 'number',
  sku_list: [skuShape],
}
