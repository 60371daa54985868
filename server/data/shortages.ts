import { orderStatus } from '../../src/project/records/order'
import type { BackOrderLineItem } from '../../src/project/records/shortage'
import { dayText } from './clock'
import { skuCodeOf } from './goodsRecords'
import { grouped } from './lists'
import { ordersOf } from './orders'
import { demoOrders } from './orders/demo'
import { isShort, type Order, type OrderLine } from './orders/order'
import { type Owner, ownList } from './owner'
import { siteInfo } from './sites'

/** A line of an order that its stall can't deliver at present. */
export interface Shortage {
  order: Order
  line: OrderLine
  /** Pieces without those that were refunded. */
  pieces: number
}

const shortagesIn = (orders: Order[]): Shortage[] =>
  orders
    .filter(({ status }) => status === orderStatus.unshipped)
    .flatMap((order) =>
      order.lines.filter(isShort).map((line) => ({ order, line, pieces: line.count - line.refunded })),
    )

/** The present shortages. A line that was exchanged or refunded is no longer among them. */
export const shortagesOf = (owner: Owner) => shortagesIn(ordersOf(owner))

export const byGoods = (shortages: Shortage[]) => grouped(shortages, ({ line }) => line.goods.id)

const dayOf = ({ order }: Shortage) => dayText(order.createdAt)

/** Notices about shortages, one per day, newest first. They don't change when the orders do. */
export const backOrdersOf = ownList(() =>
  grouped(shortagesIn(demoOrders()), dayOf).map((shortages, at) => ({
    id: 301 + at,
    day: dayOf(shortages[0]),
    isRead: at > 1,
    lines: shortages.map(({ order, line, pieces }): BackOrderLineItem => ({
      order_id: order.id,
      site_info: siteInfo(order.site),
      courier_no: order.waybill,
      goods_sn: line.goods.number,
      key_name: line.sku.key_name,
      lack_num: pieces,
      sku_code: skuCodeOf(line.goods, line.sku),
    })),
  })),
)
