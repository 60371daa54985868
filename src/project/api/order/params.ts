/** What the calls of several features share. */
import type { Id } from '../../records/common'

export type OfOrder = { order_id: Id }

/** `shop_id` is the `id` of the user's shop record, except for pulling orders. */
export type OfShop = { pt_id: Id; shop_id: Id }
