/** Listing goods in a shop, and removing them from sale. */
import type { Id } from '../../records/common'
import { listing, post, reads } from '../calls'
import { isOwnGoods, type OfShop } from './params'

export interface GoodsUpload extends OfShop {
  goods_id: Id
  /** The product, in the format of the platform. */
  up_data: unknown
  /** Only for some platforms: the values of the properties by name. */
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
