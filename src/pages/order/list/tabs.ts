import { setCourierNo } from '@/components/order/useOrderActions'
import type { PagedList } from '@/composables/usePagedList'
import { onAppEvent } from '@/platform'
import { isSameId, type Id } from '@/project/records/common'
import { orderStatus, type OrderRow } from '@/project/records/order'

/** In the order of `orderTab`. `params` are added to the tab's requests. */
export const tabs = [
  { kind: 'all', name: '全部', params: {} },
  { kind: 'unpaid', name: '待付款', params: { order_status: orderStatus.unpaid } },
  { kind: 'unshipped', name: '待发货', params: { order_status: orderStatus.unshipped } },
  { kind: 'shipped', name: '已发货', params: { order_status: orderStatus.shipped } },
  // In a request, `re_status` 0 means any after-sales; in an order it means that none are open.
  { kind: 'afterSales', name: '退款/售后', params: { re_status: 0 } },
] as const

export type OrderTab = (typeof tabs)[number]

/** Updates a tab's list when an order is changed on another page, if possible without a request. */
export function followOrders({ kind }: OrderTab, list: PagedList<OrderRow>, wasShown: () => boolean): void {
  const find = (id: Id | undefined) => list.rows.find((order) => isSameId(order.id, id))

  function remove(id: Id | undefined): void {
    list.drop((order) => isSameId(order.id, id))
    // A reply that is under way may still contain the order.
    if (list.loading) list.refresh()
  }

  onAppEvent('updateOrderStatusNotification', ({ order_ids, old_status, new_status }) => {
    if (!wasShown()) return
    if (kind === 'all') return list.refresh()
    if (kind !== 'unpaid' || old_status !== orderStatus.unpaid) return
    if (new_status === orderStatus.cancelled) remove(order_ids[0])
    if (new_status === orderStatus.unshipped) list.reload({ mask: false })
  })

  onAppEvent('ordersCreated', () => {
    if (wasShown() && (kind === 'all' || kind === 'unpaid')) list.refresh()
  })

  onAppEvent('getOrderCourierNoNotification', (early) => {
    const order = find(early.id)
    if (order && (kind === 'all' || kind === 'unshipped')) setCourierNo(order, early)
  })

  onAppEvent('updateRefundOrderStatusNotification', ({ order_id, new_re_status }) => {
    if (!wasShown() || kind === 'unpaid') return
    if (kind === 'afterSales') return list.refresh()
    const order = find(order_id)
    if (!order) return
    // After a withdrawal, another request for the order may still be open.
    if (new_re_status === 0) list.refresh()
    else order.re_status = new_re_status
  })

  onAppEvent('updateOrderContentNotification', () => list.refresh())
}
