import { orderStatus } from '../../../src/project/records/order'
import { byId } from '../lists'
import { counter, type Owner, ownList } from '../owner'
import { demoOrders } from './demo'

/** All orders of an account, the latest first, the archived ones included. */
export const ordersOf = ownList(demoOrders)

export const findOrder = (owner: Owner, id: string) => byId(ordersOf(owner), id, '订单不存在')

/** The orders that stand for an order of an outside platform. A cancelled one no longer does. */
export const ordersFor = (owner: Owner, number: string) =>
  ordersOf(owner).filter(
    ({ source, status }) => status !== orderStatus.cancelled && source.numbers.includes(number),
  )

/** Orders and their lines are numbered across all accounts, after those of the demo account. */
export const nextSerial = counter(5000)
