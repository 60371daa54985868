import { orderStatus } from '../../../src/project/records/order'
import { refuse } from '../../reply'
import { type Owner, ownList } from '../owner'
import { demoOrders } from './demo'

/** All orders of an account, the latest first, the archived ones included. */
export const ordersOf = ownList(demoOrders)

export const findOrder = (owner: Owner, id: string) =>
  ordersOf(owner).find((order) => order.id === id) ?? refuse('订单不存在')

/** The orders that stand for an order of an outside platform. A cancelled one no longer does. */
export const ordersFor = (owner: Owner, number: string) =>
  ordersOf(owner).filter(
    ({ source, status }) => status !== orderStatus.cancelled && source.numbers.includes(number),
  )

/** Orders and their lines are numbered across all accounts, after those of the demo account. */
const makeCounter = () => ({ last: 5000 })
export const nextSerial = ({ state }: Owner) => (state.part(makeCounter).last += 1)
