import { orderStatus } from '../../src/project/records/order'
import { DAY, HOUR, now } from './clock'
import { sumOf } from './lists'
import { demoOrders } from './orders/demo'
import { amountsOf, type Order } from './orders/order'
import { Wallet, walletChange } from './wallet'

const BALANCE = 1286_50
const CLOUD = 320_00
const RECHARGE = 2000_00

function refundOf(order: Order) {
  if (order.status === orderStatus.afterSales) return amountsOf(order).total
  return sumOf(order.lines, ({ price, refunded }) => price * refunded)
}

function changesOf(order: Order) {
  const { id: oid, paidAt, receivedAt, claim } = order
  const later = (receivedAt || paidAt) + 20 * HOUR
  return [
    { oid, type: walletChange.payment, amount: -amountsOf(order).total, time: paidAt },
    { oid, type: walletChange.refund, amount: refundOf(order), time: later },
    { oid, type: walletChange.refund, amount: claim?.pay_price ?? 0, time: later },
  ].filter(({ amount }) => amount)
}

/** The demo account's wallet, with the payments and refunds of its orders. `BALANCE` and `CLOUD` are left. */
export function demoWallet() {
  const paid = demoOrders().filter(({ paidAt }) => paidAt)
  const toCloud = { oid: 'Y0001', type: walletChange.cloud, amount: -CLOUD, time: now() - 21 * DAY }
  const moves = [...paid.flatMap(changesOf), toCloud].sort((one, other) => one.time - other.time)

  const wallet = new Wallet()
  const recharge = (amount: number, time: number) =>
    wallet.book(walletChange.recharge, amount, `C${time}`, time)
  // A recharge whenever the balance is too low. The first one has the odd amount that leads to `BALANCE` in the end.
  const needed = moves.reduce((total, { amount }) => total - amount, BALANCE)
  recharge(needed % RECHARGE, moves[0].time - DAY)
  for (const { oid, type, amount, time } of moves) {
    if (wallet.balance + amount < 0) recharge(RECHARGE, time - 30)
    wallet.book(type, amount, oid, time)
  }
  wallet.cloud = CLOUD
  return wallet
}
