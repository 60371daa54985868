/** Goods that were uploaded, and the notices about them. */
import type { Id, ListQuery, Loose, Page } from '../../records/common'
import { uploadRecordShape, type UploadRecordItem } from '../../records/uploadRecord'
import { get, post, reads } from '../calls'
import type { OfShop } from './params'

export const uploadRecords = {
  loadUploadRecordDatas: (params: ListQuery) =>
    get<Page<UploadRecordItem>>('pt/upGoodsV2/getUpList', params).then(
      reads({ total: 'number', data: [uploadRecordShape] }),
    ),
  loadUploadRecordDetail: (params: { id: Id; pt_id: Id }) => post<Loose>('pt/upGoodsV2/getInfo', params),
  setUploadRecordRemark: (params: OfShop & { id: Id; remark: string }) =>
    post('pt/upGoodsV2/setRemark', params),
  readUploadRecordNotice: (params: OfShop & { id: Id }) => post('pt/upGoods/delNotification', params),
  /** 1 ignores the notices, 2 takes the goods off sale. */
  dealActionRecordNotice: (params: { pt_id: Id; id: string; action: 1 | 2 }) =>
    post('pt/upGoodsV2/dealAction', params),
}
