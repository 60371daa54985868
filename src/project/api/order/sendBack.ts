/** Returned parcels and stock on their way back to the seller; amounts in fen. */
import type { Id, ListQuery, Loose, Page, SiteInfo, WithId } from '../../records/common'
import { get, post } from '../calls'

export const sendBack = {
  loadReturnSendBackList: (params: ListQuery) => get<Page<Loose>>('v1/courierReturnOrder/getList', params),
  checkReturnCourierNo: (params: { courier_no: string }) =>
    get<{ site_info: SiteInfo; courier_no: string; courier_type_arr: Loose[] }>(
      'v1/courierReturnOrder/checkWpCode',
      params,
    ),
  calculateSendBackAmount: (params: object, site?: string) =>
    post<{ payment_money: number; service_price: number; courier_price: number; rent_price: number }>(
      'v1/courierReturnOrder/calculateAmount',
      params,
      site,
    ),
  addReturnSendBack: (params: object, site?: string) => post('v1/courierReturnOrder/save', params, site),
  updateReturnSendBack: (params: WithId & Loose) => post('v1/courierReturnOrder/edit', params),
  cancelReturnSendBack: (params: WithId) => post('v1/courierReturnOrder/cancel', params),
  loadReturnsGoodsList: (params: { goods_no: string; sku_code: string }, site?: string) =>
    post<{ sku_id: Id; sku_code: string; goods_no: string; goods_count: number }[]>(
      'v1/refundPickingGoods/getListGroup',
      params,
      site,
    ),
}
