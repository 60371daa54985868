/** Goods that have been listed in the user's shops, and the notices about them. */
import type { Id, ListQuery, PagedRows } from '../../records/common'
import {
  uploadRecordDetailsShape,
  uploadRecordShape,
  type DealAction,
  type UploadRecordDetails,
  type UploadRecordItem,
} from '../../records/uploadRecord'
import { ask, get, pagedRows, post, reads } from '../calls'
import type { OfShop } from './params'

/**
 * Lists the upload records, opens one, sets its remark and answers its notices. The list passes
 * through `reads` before `pagedRows`, as the automatic upload log does.
 */
export const uploadRecords = {
  loadUploadRecordDatas: (params: ListQuery) =>
    get<PagedRows<UploadRecordItem>>('pt/upGoodsV2/getUpList', params)
      .then(reads({ total: 'number', data: [uploadRecordShape] }))
      .then(pagedRows),
  // `id` is required in the reply, so an empty answer fails instead of opening a blank record.
  loadUploadRecordDetail: (params: { id: Id; pt_id: Id }) =>
    ask<UploadRecordDetails>('pt/upGoodsV2/getInfo', params).then(reads(uploadRecordDetailsShape, 'id')),
  setUploadRecordRemark: (params: OfShop & { id: Id; remark: string }) =>
    post('pt/upGoodsV2/setRemark', params),
  readUploadRecordNotice: (params: OfShop & { id: Id }) => ask('pt/upGoods/delNotification', params),
  // Unlike the calls above, `id` must be a string here, and no shop is passed.
  dealActionRecordNotice: (params: { pt_id: Id; id: string; action: DealAction }) =>
    post('pt/upGoodsV2/dealAction', params),
}
