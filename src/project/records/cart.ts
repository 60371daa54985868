/** The cart as the server lists it: stalls, the goods from each, and a line for each SKU. */
import type { Fields } from '@/common/shape'
import { siteInfoShape, type Id, type SiteInfo } from './common'
import {
  submitGoodsShape,
  submitSkuShape,
  type SubmitGoods,
  type SubmitShop,
  type SubmitSku,
} from './submitOrder'

export interface CartLine extends SubmitSku {
  /** Sent as `c_id`. */
  id: Id
  /** 1: this SKU is on sale. The same for all of the goods is `goods_is_onsale`. */
  is_onsale: number
}

export interface CartGoods extends SubmitGoods {
  /** Below 0: the stall hasn't finished the goods' information, so they can't be ordered. */
  is_xiugai?: number
  sku: CartLine[]
}

export interface CartShop extends SubmitShop {
  seller_id: Id
  site_info: SiteInfo
  goods_list: CartGoods[]
}

export const cartShopShape: Fields<CartShop> = {
  shop_name: 'text',
  site_info: siteInfoShape,
  goods_list: [
    { ...submitGoodsShape, is_xiugai: 'number', sku: [{ ...submitSkuShape, is_onsale: 'number' }] },
  ],
}
