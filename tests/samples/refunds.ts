/*
 * Points the refund pages at existing records by id; the record page needs both the order number
 * and the record's own id.
 */
import type { Samples } from '../sweep/samples'

export default {
  'pages/order/applyRefund/applyRefund': { query: { id: '861204573920181031' } },
  'pages/order/refundDetails/refundDetails': { query: { id: '861204573920181051' } },
  'pages/order/refundDetails/record/record': { query: { order: '861204573920181055', id: 609 } },
  'pages/order/redress/details/details': { query: { id: 801 } },
  'pages/e-commerce/refundTask/details/details': { query: { id: 904 } },
} satisfies Samples
