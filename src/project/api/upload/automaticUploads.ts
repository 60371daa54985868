/** Goods that the server lists by itself. */
import type { Id, ListQuery, PagedRows } from '../../records/common'
import { autoUploadTaskShape, type AutoUploadTaskItem } from '../../records/uploadRecord'
import { get, pagedRows, post, reads } from '../calls'

/**
 * Reads the paged log of automatic uploads and adds new tasks to it. The log goes through `reads`,
 * then `pagedRows`. `index.ts` spreads this object last, so its names win over equal ones.
 */
export const automaticUploads = {
  loadUploadTaskDatas: (params: ListQuery) =>
    get<PagedRows<AutoUploadTaskItem>>('pt/autoUpGoods/upGoodsLog', params)
      .then(reads({ total: 'number', data: [autoUploadTaskShape] }))
      .then(pagedRows),
  // Each entry of `shop_list` names its own platform, so one task can cover shops on several
  // platforms.
  addAutoUploadTask: (params: {
    goods_id: Id
    shop_list: { pt_id: Id; shop_id: Id; shop_name: string }[]
    is_more: number
  }) => post('pt/autoUpGoods/addAutoUpGoodsTask', params),
}
