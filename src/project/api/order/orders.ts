/** Market orders: lists, details and changes. */
import type { Count, Id, ListQuery } from '../../records/common'
import type { DestinationType, EarlyCourierNo, OrderItem, OrderLog, OrderRow } from '../../records/order'
import { orderRowShape, orderShape } from '../../records/orderShapes'
import type { Receiver } from '../../records/receiver'
import { allRows, countedRows, get, post, reads } from '../calls'
import type { OfOrder } from './params'

/**
 * Lists end in `countedRows` or `allRows`, while a single order is read straight from its shape.
 * The changes are separate requests for address, goods, courier, gift and remark, so a form that
 * alters several of them sends several requests, and one can fail after another has succeeded.
 */
export const orders = {
  loadOrderList: (params: ListQuery) =>
    get<OrderRow[], Count>('v1/mrvOrder/getList', params)
      .then(reads([orderRowShape]))
      .then(countedRows),
  // Uses the same row shape and steps as `loadOrderList`, so one table can show both; only the
  // path differs.
  loadHistoryOrderList: (params: ListQuery) =>
    get<OrderRow[], Count>('v1/mrvOrderHistory/getList', params)
      .then(reads([orderRowShape]))
      .then(countedRows),
  loadOrderDetails: (params: OfOrder) =>
    get<OrderItem>('v1/mrvOrder/getInfo', params).then(reads(orderShape, 'id')),
  // The answer is an array, so callers must be ready for several numbers for one order, or none.
  getOrderCourierNo: (params: OfOrder) =>
    get<EarlyCourierNo[]>('v1/mrvOrder/getShippingSn', params).then(
      reads([{ id: 'text', shippingSn: 'text', shippingCompName: 'text' }]),
    ),
  updateOrderAddress: (params: OfOrder & Receiver) => post('v1/mrvOrder/editOrderInfo', params),
  updateOrderGoods: (params: { order_id: Id; detail_id: Id; goods_id: Id; sku_id: Id }) =>
    post('v1/mrvOrder/editOrderDetail', params),
  updateOrderCourier: (params: { order_id: Id; wp_id: Id }) => post('v1/mrvOrder/editOrderwp', params),
  updateOrderToGift: (params: { order_id: Id; sku_id: Id }) => post('v1/mrvOrder/editOrderToGift', params),
  updateOrderRemark: (params: { order_id: Id; remark: string }) =>
    post('v1/mrvOrder/editOrderRemark', params),
  // The answer goes to the caller without a shape or a declared type, so its fields have to be
  // checked where they're used.
  loadOrderLogistics: (params: OfOrder) => get('v1/mrvOrder/getOrderTrace', params),
  // The receiver's fields are all optional to the compiler, whatever `destination_type` is. A
  // caller that picks a destination needing an address has to see to it that the address is
  // complete.
  updateOrderLogistics: (
    params: OfOrder & { destination_type: DestinationType; user_password: string } & Partial<Receiver>,
  ) => post('v1/mrvOrder/courierInterceptOrder', params),
  loadOrderLogs: (params: OfOrder) =>
    get<OrderLog[]>('v1/mrvOrder/getOrderLog', params)
      .then(reads([{ action: 'text', content: 'text', create_time: 'text' }]))
      .then(allRows),
}
