/** Putting goods on sale and taking them off. */
import type { Id, Loose } from '../../records/common'
import { post } from '../calls'
import { isOwnGoods } from './params'

export const submission = {
  uploadGoods: (params: object, kind?: number | string, site?: string) =>
    isOwnGoods(kind) ? post('pt/upGoods/upGoodsUser', params, site) : post('/pt/upGoodsV2/upGoods', params),
  downshelfGoods: (params: { pt_id: Id; user_password: string; ids: string }, site?: string) =>
    post<{ failDataList: Loose[] }>('pt/upGoodsV2/downGoods', params, site),
}
