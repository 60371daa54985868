/** Applications to get back parcels and returned goods. Amounts are fen. */
import type { ListQuery, PagedRows, WithId } from '../../records/common'
import {
  checkedParcelShape,
  returnStockShape,
  sendBackShape,
  type CheckedParcel,
  type ReturnStockGoodsItem,
  type SendBackBody,
  type SendBackFee,
  type SendBackItem,
} from '../../records/sendBack'
import { allRows, ask, get, pagedRows, post, reads } from '../calls'
import { changesFirst } from '../changesFirst'

/**
 * Shared by the list and the edits: the list is loaded through `load` and an edit is handed to
 * `change`. Both must use this same object, or the loading side wouldn't learn of the edit.
 */
const applications = changesFirst()

export const sendBack = {
  loadReturnSendBackList: (params: ListQuery) =>
    applications
      .load(() => get<PagedRows<SendBackItem>>('v1/courierReturnOrder/getList', params))
      .then(reads({ total: 'number', data: [sendBackShape] }))
      .then(pagedRows),
  checkReturnCourierNo: (params: { courier_no: string }) =>
    get<CheckedParcel>('v1/courierReturnOrder/checkWpCode', params).then(
      reads(checkedParcelShape, 'courier_no'),
    ),
  // Takes the same body type as `addReturnSendBack`, so a form can price exactly the record it's
  // going to submit. The shape is empty and only the key `payment_money` is named, so the other
  // fields of the fee aren't described here.
  calculateSendBackAmount: (params: SendBackBody, site?: string) =>
    ask<SendBackFee>('v1/courierReturnOrder/calculateAmount', params, site).then(reads({}, 'payment_money')),
  addReturnSendBack: (params: SendBackBody, site?: string) =>
    post('v1/courierReturnOrder/save', params, site),
  updateReturnSendBack: (params: WithId & SendBackBody) =>
    applications.change(post('v1/courierReturnOrder/edit', params)),
  cancelReturnSendBack: (params: WithId) => post('v1/courierReturnOrder/cancel', params),
  // Both search keys are required by the type, even when the user has filled in just one.
  loadReturnsGoodsList: (params: { goods_no: string; sku_code: string }, site?: string) =>
    ask<ReturnStockGoodsItem[]>('v1/refundPickingGoods/getListGroup', params, site)
      .then(reads([returnStockShape]))
      .then(allRows),
}
