/** Used by several files of this folder. */
import type { Id } from '../../records/common'

export type OfShop = { pt_id: Id; shop_id: Id }

export type OfCategory = { shop_id: Id; cate_id: Id }

/** `kind` 1 means the user's own warehouse goods, which belong to a site. Any other means market goods. */
export const isOwnGoods = (kind?: number | string) => Number(kind) === 1
