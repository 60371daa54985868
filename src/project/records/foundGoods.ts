/** Market goods that are looked for to replace an order's line, or to be bound to a platform's goods. */
import type { Fields } from '@/common/shape'
import type { Id, Money } from './common'
import { goodsActivityShape, skuShape, type GoodsActivity, type SkuItem } from './goods'

export const searchMode = { number: 0, picture: 1, history: 2, outerCode: 3, gift: 4, ids: 5 } as const

/** What a search goes by; each mode sends its own. */
export type SearchFields = {
  /** The stall, and the goods number. */
  shop_id?: Id
  key?: string
  /** The picture, and how the server crops it. */
  base64?: string
  crop?: string
  outer_goods_id?: string
  /** As the user typed them. */
  goods_ids?: string
  /** 2: gifts. */
  goods_type?: 2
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
  /** Set once the goods are off the shelf. */
  xj_time?: number | string
  refund_type: number
  refund_additional?: Money
  /** As a rule empty: the SKUs are loaded when one is to be chosen. */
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
