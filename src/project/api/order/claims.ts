/** Quality claims and order notices. */
import type { Id, ListQuery, Loose, Page, WithId } from '../../records/common'
import { get, post } from '../calls'

export const claims = {
  loadOrderRedressList: (params: ListQuery) => get<Page<Loose>>('v1/orderQualityService/getList', params),
  loadOrderRedressDetails: (params: WithId) => get<Loose>('v1/orderQualityService/getInfo', params),
  loadOrderNotice: (params: ListQuery) => post<Page<Loose>>('v1/orderNotice/getList', params),
  confirmOrderNotice: (params: { id: Id[]; check_status: 2 }) =>
    post('v1/orderNotice/setCheckStatus', params),
}
