/** Refunds and returns. Some amounts are fen, others yuan: see each record. */
import { optional } from '@/common/shape'
import {
  platformRefundShape,
  refundPreviewShape,
  refundRecordShape,
  refundRowShape,
  refundShape,
  returnAddressShape,
} from '../../records/afterSalesShapes'
import type { Id, ListQuery, PagedRows } from '../../records/common'
import type {
  PlatformDecision,
  PlatformRefund,
  RefundBody,
  RefundChoice,
  RefundItem,
  RefundPreview,
  RefundRecord,
  RefundRow,
  ReturnParcel,
} from '../../records/refund'
import type { ReturnAddress } from '../../records/site'
import { ask, get, pagedRows, post, reads } from '../calls'
import type { OfOrder, OfShop } from './params'

/**
 * The loading calls share one path: the request is sent, `reads` matches the answer against a
 * shape, and the refund list also passes through `pagedRows`. The calls that change something
 * return what `post` gives and reload nothing, so the caller has to load the records again to show
 * the new state.
 */
export const afterSales = {
  calculationApplyRefundMoney: (params: RefundChoice) =>
    ask<RefundPreview>('v1/refund/calculateRefundAmount', params).then(reads(refundPreviewShape)),
  applyRefundOrder: (params: RefundBody) => post('v1/refund/save', params),
  /** The current request first, then the newest. */
  loadOrderRefundRecord: (params: OfOrder) =>
    get<RefundItem[]>('v1/refund/getAllRefundInfo', params).then(reads([refundShape])),
  // Needs the request's own `id` besides the order's, since one order can have several requests:
  // `loadOrderRefundRecord` answers with an array.
  loadOrderRefundDetails: (params: { order_id: Id; id: Id }) =>
    get<RefundRecord>('v1/refund/getInfoForId', params).then(reads(refundRecordShape, 'id')),
  // The empty object holds the place of the params, so that `site` lands in the third position.
  loadOrderRefundAddress: (site?: string) =>
    get<ReturnAddress>('v1/refund/getRefundAddress', {}, site).then(reads(returnAddressShape)),
  updateOrderRefundCourier: (params: OfOrder & ReturnParcel & { refund_type: number }) =>
    post('v1/refund/edit', params),
  cancelOrderRefund: (params: { order_id: Id; refund_service_id?: Id }) => post('v1/refund/cancel', params),
  loadRefundOrderList: (params: ListQuery) =>
    get<PagedRows<RefundRow>>('v1/refund/getList', params)
      .then(reads({ total: 'number', data: [refundRowShape] }))
      .then(pagedRows),
  // Callers have to handle undefined: both the declared type and the `optional` shape allow an
  // answer without a refund.
  loadPlatfromOrderRefundInfo: (params: OfShop & { pt_order_sn: string }) =>
    ask<PlatformRefund | undefined>('pt/ptRefund/getInfo', params).then(reads(optional(platformRefundShape))),
  // The path stays the same for whichever decision is taken; only `operateType` in the body tells
  // them apart.
  handlerPlatfromOrderRefund: (params: { operateType: PlatformDecision; order_id: Id; id: Id }) =>
    post('v1/refund/agreePlatformRefund', params),
}
