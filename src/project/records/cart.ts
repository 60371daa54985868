/** The drop-shipping cart as the server lists it: stalls, their goods, and a line for each SKU. */
import type { Fields } from '@/common/shape'
import type { Id, SiteInfo } from './common'
import type { SubmitGoods, SubmitShop, SubmitSku } from './submitOrder'

export interface CartLine extends SubmitSku {
  /** Sent as `c_id`. */
  id: Id
  /** Of this SKU; the goods as a whole have `goods_is_onsale`. */
  is_onsale: number
}

export interface CartGoods extends SubmitGoods {
  /** Below 0: the stall has not finished the goods' information. */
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
  site_info: {},
  goods_list: [
    {
      goods_type: 'number',
      goods_is_onsale: 'number',
      is_xiugai: 'number',
      refund_type: 'number',
      sku: [{ key_name: 'text', count: 'number', is_onsale: 'number', store_count: 'number' }],
    },
  ],
}
