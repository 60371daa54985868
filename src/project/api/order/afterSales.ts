/** Refunds and returns. Amounts in fen, but `apply_refund_money` is sent in yuan. */
import type { Id, ListQuery, Loose, Page } from '../../records/common'
import { get, post } from '../calls'
import type { OfOrder, OfShop } from './params'

export const afterSales = {
  calculationApplyRefundMoney: (params: object) => post<Loose>('v1/refund/calculateRefundAmount', params),
  applyRefundOrder: (params: object) => post('v1/refund/save', params),
  loadOrderRefundRecord: (params: OfOrder) => get<Loose[]>('v1/refund/getAllRefundInfo', params),
  loadOrderRefundDetails: (params: { order_id: Id; id: Id }) => get<Loose>('v1/refund/getInfoForId', params),
  loadOrderRefundAddress: (site?: string) => get<Loose>('v1/refund/getRefundAddress', {}, site),
  updateOrderRefundCourier: (params: object) => post('v1/refund/edit', params),
  cancelOrderRefund: (params: { order_id: Id; refund_service_id?: Id }) => post('v1/refund/cancel', params),
  loadRefundOrderList: (params: ListQuery) => get<Page<Loose>>('v1/refund/getList', params),
  loadPlatfromOrderRefundInfo: (params: OfShop & { pt_order_sn: string }) =>
    post<Loose>('pt/ptRefund/getInfo', params),
  /** 1 agrees, 2 refuses. */
  handlerPlatfromOrderRefund: (params: { operateType: 1 | 2; order_id: Id; id: Id }) =>
    post('v1/refund/agreePlatformRefund', params),
}
