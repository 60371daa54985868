/** What the calls of several features share. */
import type { Id } from '../../records/common'

export type OfShop = { pt_id: Id; shop_id: Id }

export type OfCategory = { shop_id: Id; cate_id: Id }

/** Goods kind 1 is the user's own warehouse goods, bound to their site; any other is market goods. */
export const isOwnGoods = (kind?: number | string) => Number(kind) === 1
