/** Used by several files of this folder. */
import type { Id } from '../../records/common'

export type OfOrder = { order_id: Id }

/** `shop_id` is the `id` of the shop's record. Only `syncDropShoppingOrder` needs its `shop_id`. */
export type OfShop = { pt_id: Id; shop_id: Id }
