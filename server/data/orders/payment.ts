import { orderStatus } from '../../../src/project/records/order'
import { refuse } from '../../reply'
import { now } from '../clock'
import type { Owner } from '../owner'
import { walletChange, yuan } from '../wallet'
import { amountsOf, log, type Order } from './order'
import { release } from './stock'

export const isUnpaid = ({ status }: Order) => status === orderStatus.unpaid

export function checkUnpaid(order: Order) {
  if (order.status === orderStatus.cancelled) refuse('订单已取消')
  if (!isUnpaid(order)) refuse('订单已支付，请勿重复操作')
}

/** Pays the order from the wallet. `method` is the way of payment that the order's log names. */
export function payOrder({ user }: Owner, order: Order, method = '余额') {
  checkUnpaid(order)
  const { total } = amountsOf(order)
  user.wallet.book(walletChange.payment, -total, order.id)
  order.status = orderStatus.unshipped
  order.paidAt = now()
  log(order, '支付订单', `${method}支付${yuan(total)}元`)
}

export function cancelOrder(owner: Owner, order: Order) {
  checkUnpaid(order)
  order.status = orderStatus.cancelled
  release(owner, order)
  log(order, '取消订单', '用户取消了订单')
}

/**
 * Changes a paid order and books the price difference in the wallet. With too low a balance it refuses and changes
 * nothing. `action` and `what` go into the order's log.
 */
export function changePaidOrder(
  { user }: Owner,
  order: Order,
  change: Partial<Order>,
  action: string,
  what: string,
) {
  const more = amountsOf({ ...order, ...change }).total - amountsOf(order).total
  if (more) user.wallet.book(more > 0 ? walletChange.payment : walletChange.refund, -more, order.id)
  Object.assign(order, change)
  log(order, action, more ? `${what}，${more > 0 ? '补' : '退'}差价${yuan(Math.abs(more))}元` : what)
}
