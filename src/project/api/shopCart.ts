/** The cart (代发车). Orders of the user's own shops don't pass through it. */
import { cartShopShape, type CartShop } from '../records/cart'
import type { Id, PagedRows } from '../records/common'
import { get, pagedRows, post, reads } from './calls'

/** `sku_id` is the `id` of the `SkuItem`, not its `sku_id`. */
interface NewLines {
  goods_id: Id
  sku_arr: { sku_id: Id; key_name: string; count: number }[]
}

export const shopCart = {
  addNew: (params: NewLines, site?: string) => post('v1/cart/addNew', params, site),
  deleteNew: (params: { c_id: Id[] }) => post('v1/cart/delNew', params),
  loadShopCart: (params: { page: number }) =>
    get<PagedRows<CartShop>>('v1/cart/getList', params)
      .then(reads({ total: 'number', data: [cartShopShape] }))
      .then(pagedRows),
  updateSkuCount: (params: { c_id: Id; count: number }) => post('v1/cart/editNew', params),
}
