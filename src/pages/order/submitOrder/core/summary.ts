/** Describes the result after orders were sent. */
import { siteMark } from './siteNames'
import { isCreated, mayBeCreated, type SubmissionOrder } from './submission'

export interface Summary<Order> {
  created: Order[]
  /** The number of orders whose reply was lost: the server may have created them. */
  unknown: number
  /** A line for each order that isn't known to be created. */
  lines: string
  /** "当前下单成功:2  下单失败:1" */
  counts: string
  /** Shown instead of a dialog when the user has left the page. */
  toast: string
}

export function summaryOf<Order extends SubmissionOrder>(orders: Order[]): Summary<Order> {
  const created = orders.filter(isCreated)
  const others = orders.filter((order) => !isCreated(order))
  const unknown = others.filter(mayBeCreated).length
  const failed = others.length - unknown

  const line = (order: Order) =>
    `${siteMark(order)}${mayBeCreated(order) ? '结果未知' : '下单失败'}：${order.order_error_msg}\n`
  const ends = [
    created.length && `已生成${created.length}单`,
    failed && `下单失败${failed}单`,
    unknown && `结果未知${unknown}单`,
  ].filter(Boolean)
  return {
    created,
    unknown,
    lines: others.map(line).join(''),
    counts: `当前下单成功:${created.length}  下单失败:${failed}${unknown ? `  结果未知:${unknown}` : ''}`,
    toast: `${ends.join('，')}，${failed === orders.length ? '请重新下单' : '请到待付款查看'}`,
  }
}
