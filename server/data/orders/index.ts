import { orderStatus } from '../../../src/project/records/order'
import { byId } from '../lists'
import { counter, type Owner, ownList } from '../owner'
import { demoOrders } from './demo'
import type { SoldSku } from './order'

/** All orders of an account with the archived ones, newest first. */
export const ordersOf = ownList(demoOrders)

export const findOrder = (owner: Owner, id: string) => byId(ordersOf(owner), id, '订单不存在')

/** The market orders that were made for an order of an outside platform, without the cancelled ones. */
export const ordersFor = (owner: Owner, number: string) =>
  ordersOf(owner).filter(
    ({ source, status }) => status !== orderStatus.cancelled && source.numbers.includes(number),
  )

export const isDropShipped = (owner: Owner, { number, sku }: SoldSku) =>
  ordersFor(owner, number).some(
    ({ source: { sold } }) => !sold || sold.some((one) => one.number === number && one.sku === sku),
  )

/** Serial numbers for new orders and their lines. The demo orders have lower ones. */
export const nextSerial = counter(5000)
