import { destinationType, type EarlyCourierNo } from '../../src/project/records/order'
import { findOrder } from '../data/orders'
import {
  changeAddress,
  changeCourier,
  changeGoods,
  changeRemark,
  changeToGift,
  fetchWaybill,
  recallParcel,
} from '../data/orders/changes'
import type { Order } from '../data/orders/order'
import { cancelOrder } from '../data/orders/payment'
import { ok, refuse } from '../reply'
import type { Group, MemberCall } from '../router'
import { receiverOf } from './receiver'

export const orderChanges: Group = ({ member }) => {
  const change = (path: string, apply: (order: Order, call: MemberCall) => void) =>
    member('POST', path, (call) => {
      apply(findOrder(call, call.text('order_id')), call)
      return ok()
    })

  change('v1/mrvOrder/cancelOrder', (order, call) => cancelOrder(call, order))
  change('v1/mrvOrder/editOrderRemark', (order, { text }) => changeRemark(order, text('remark')))
  change('v1/mrvOrder/editOrderInfo', (order, call) => changeAddress(order, receiverOf(call)))
  change('v1/mrvOrder/editOrderwp', (order, call) => changeCourier(call, order, call.number('wp_id')))
  change('v1/mrvOrder/editOrderToGift', (order, call) => changeToGift(call, order, call.number('sku_id')))
  change('v1/mrvOrder/editOrderDetail', (order, call) =>
    changeGoods(call, order, call.number('detail_id'), call.number('goods_id'), call.number('sku_id')),
  )
  change('v1/mrvOrder/courierInterceptOrder', (order, call) => {
    if (call.params.user_password !== call.user.password) refuse('账号密码不正确')
    recallParcel(
      order,
      call.number('destination_type') === destinationType.redirect ? receiverOf(call) : undefined,
    )
  })

  member('GET', 'v1/mrvOrder/getShippingSn', (call) => {
    const order = findOrder(call, call.text('order_id'))
    fetchWaybill(order)
    return ok([
      {
        id: order.id,
        shippingSn: order.waybill,
        shippingCompName: order.courier.name,
      } satisfies EarlyCourierNo,
    ])
  })
}
