/** Used by several files of this folder. */
import type { Id } from '../../records/common'
import { goodsSource } from '../../records/upload'

export type OfShop = { pt_id: Id; shop_id: Id }

export type OfCategory = { shop_id: Id; cate_id: Id }

/** `kind` is a `goodsSource`. The user's own goods belong to a site. */
export const isOwnGoods = (kind?: number | string) => Number(kind) === goodsSource.own
