import { now } from '../data/clock'
import { sumOf } from '../data/lists'
import { findOrder } from '../data/orders'
import { amountsOf } from '../data/orders/order'
import { checkUnpaid, isUnpaid, payOrder } from '../data/orders/payment'
import { makePayments } from '../data/payments'
import { walletChange } from '../data/wallet'
import { ok, refuse } from '../reply'
import type { Group } from '../router'

export const orderPayment: Group = ({ member }) => {
  member('POST', 'v1/mrvOrder/mrvPay', (call) => {
    payOrder(call, findOrder(call, call.text('order_id')))
    return ok()
  })

  member('POST', 'pay/orderPay', (call) => {
    const orders = [...new Set(call.list('order_ids').map(String))].map((id) => findOrder(call, id))
    if (!orders.length) refuse('请选择要支付的订单')
    orders.forEach(checkUnpaid)
    const amount = sumOf(orders, (order) => amountsOf(order).total)
    // Book the money into the wallet, then pay from it. What was meant for an order that is paid or cancelled by then
    // stays in the wallet.
    const onPaid = () => {
      call.user.wallet.book(walletChange.recharge, amount, `C${now()}`)
      for (const order of orders.filter(isUnpaid)) payOrder(call, order, '支付宝')
    }
    return ok({ form_data: call.state.part(makePayments).create('订单付款', amount, call.origin, onPaid) })
  })
}
