/** The user's own hang tags. `pay_amount`, the fee for storing them, is in fen. */
import type { Id, ListQuery, PagedRows, WithId } from '../../records/common'
import {
  brandApplyShape,
  brandLabelShape,
  type BrandApplyBody,
  type BrandApplyItem,
  type BrandLabelItem,
  type BrandPosting,
} from '../../records/hangTag'
import { ask, confirmedBy, pagedRows, post, reads } from '../calls'
import { changesFirst } from '../changesFirst'

const applications = changesFirst()

export const hangTags = {
  loadBrandList: (params: ListQuery) =>
    ask<PagedRows<BrandLabelItem>>('v1/erpOrderBrandLabel/getList', params)
      .then(reads({ total: 'number', data: [brandLabelShape] }))
      .then(pagedRows),
  recoveryBrand: (params: { id: Id; is_recovery: number } | { id: Id; status: number }) =>
    post('v1/erpOrderBrandLabel/edit', params),
  loadApplyBrandList: (params: ListQuery) =>
    applications
      .load(() => ask<PagedRows<BrandApplyItem>>('v1/erpOrderBrandApply/getList', params))
      .then(reads({ total: 'number', data: [brandApplyShape] }))
      .then(pagedRows),
  applyBrand: (params: BrandApplyBody) =>
    post<{ id: Id; pay_amount: number }>('v1/erpOrderBrandApply/add', params)
      .then(confirmedBy('id'))
      .then(reads({ pay_amount: 'number' })),
  payApplyBrand: (params: WithId) => post('v1/erpOrderBrandApply/doPay', params),
  cancelApplyBrand: (params: WithId) => post('v1/erpOrderBrandApply/cancel', params),
  deleteApplyBrand: (params: WithId) => post('v1/erpOrderBrandApply/del', params),
  editApplyBrand: (params: WithId & BrandPosting) =>
    applications.change(post('v1/erpOrderBrandApply/edit', params)),
}
