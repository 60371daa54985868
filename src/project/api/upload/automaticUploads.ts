/** Uploads that the server carries out by itself. */
import type { Id, ListQuery, Loose, Page } from '../../records/common'
import { get, post } from '../calls'

export const automaticUploads = {
  loadUploadTaskDatas: (params: ListQuery) => get<Page<Loose>>('pt/autoUpGoods/upGoodsLog', params),
  addAutoUploadTask: (params: {
    goods_id: Id
    shop_list: { pt_id: Id; shop_id: Id; shop_name: string }[]
    is_more: number
  }) => post('pt/autoUpGoods/addAutoUpGoodsTask', params),
}
