/** Putting goods on sale and taking them off. */
import type { Id } from '../../records/common'
import { listing, post, reads } from '../calls'
import { isOwnGoods, type OfShop } from './params'

export interface GoodsUpload extends OfShop {
  goods_id: Id
  /** The product, in the platform's own form. */
  up_data: unknown
  /** Some platforms also want the properties' values by their names. */
  attr_list?: Record<string, unknown>
  upGoods_version?: number
}

export const submission = {
  uploadGoods: (params: GoodsUpload, kind?: number | string, site?: string) =>
    isOwnGoods(kind)
      ? listing.post('pt/upGoods/upGoodsUser', params, site)
      : listing.post('/pt/upGoodsV2/upGoods', params),
  downshelfGoods: (params: { pt_id: Id; user_password: string; ids: string }, site?: string) =>
    post<{ failDataList: string[] }>('pt/upGoodsV2/downGoods', params, site).then(
      reads({ failDataList: ['text'] }),
    ),
}
