/** Claims for faults that an inspection has missed, and notices about orders. */
import { redressRowShape, redressShape } from '../../records/afterSalesShapes'
import type { Id, ListQuery, PagedRows, WithId } from '../../records/common'
import { orderNoticeShape, type checkStatus, type OrderNoticeItem } from '../../records/notice'
import type { RedressItem, RedressRow } from '../../records/redress'
import { ask, get, pagedRows, post, reads } from '../calls'

/**
 * Both lists arrive as a page, so the shape covers `total` and the rows in `data` together and is
 * applied before `pagedRows` takes the page over.
 */
export const claims = {
  loadOrderRedressList: (params: ListQuery) =>
    get<PagedRows<RedressRow>>('v1/orderQualityService/getList', params)
      .then(reads({ total: 'number', data: [redressRowShape] }))
      .then(pagedRows),
  loadOrderRedressDetails: (params: WithId) =>
    get<RedressItem>('v1/orderQualityService/getInfo', params).then(reads(redressShape, 'id')),
  loadOrderNotice: (params: ListQuery) =>
    ask<PagedRows<OrderNoticeItem>>('v1/orderNotice/getList', params)
      .then(reads({ total: 'number', data: [orderNoticeShape] }))
      .then(pagedRows),
  // `id` is an array, so one request can confirm several notices. The type admits the handled
  // status alone, which keeps a caller from setting a notice back to another status through this
  // method.
  confirmOrderNotice: (params: { id: Id[]; check_status: typeof checkStatus.handled }) =>
    post('v1/orderNotice/setCheckStatus', params),
}
