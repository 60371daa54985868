/** Hang tags of the seller's own; the fee of an application is in fen. */
import type { HangTag } from '../../records/addedGoods'
import type { Id, ListQuery, Loose, Page, WithId } from '../../records/common'
import { post, reads } from '../calls'

export const hangTags = {
  loadBrandList: (params: ListQuery) =>
    post<Page<HangTag>>('v1/erpOrderBrandLabel/getList', params).then(reads({ data: [{ num: 'number' }] })),
  recoveryBrand: (params: { id: Id; is_recovery: number } | { id: Id; status: number }) =>
    post('v1/erpOrderBrandLabel/edit', params),
  loadApplyBrandList: (params: ListQuery) => post<Page<Loose>>('v1/erpOrderBrandApply/getList', params),
  applyBrand: (params: object) => post<{ id: Id; pay_amount: number }>('v1/erpOrderBrandApply/add', params),
  payApplyBrand: (params: WithId) => post('v1/erpOrderBrandApply/doPay', params),
  cancelApplyBrand: (params: WithId) => post('v1/erpOrderBrandApply/cancel', params),
  deleteApplyBrand: (params: WithId) => post('v1/erpOrderBrandApply/del', params),
  editApplyBrand: (
    params: WithId & { image_url: string; courier_no: string; wp_name: string; remark: string },
  ) => post('v1/erpOrderBrandApply/edit', params),
}
