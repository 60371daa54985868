/** Goods that the stall could not supply. */
import type { Count, ListQuery, Loose, WithId } from '../../records/common'
import { get, post } from '../calls'

export const shortages = {
  loadBackOrderList: (params: ListQuery) => get<Loose[], Count>('v1/mrvOrder/getLackInfoList', params),
  loadBackOrderDetails: (params: WithId) => get<Loose[]>('v1/mrvOrder/getLackDetailInfo', params),
  loadLackGoodsList: (params: { is_group: 1 }) =>
    post<Loose[]>('v1/mrvOrder/getEditDetailBatchOrderGroup', params),
  loadLackGoodsOrderList: (params: ListQuery) =>
    post<{ data: Loose[] }>('/v1/mrvOrder/getEditDetailBatchOrder', params),
}
