import type { RequestError } from '@/common/errors'
import { showMessage } from '@/common/feedback'
import { useAction } from '@/composables/useAction'
import { useHandOver } from '@/composables/useHandOver'
import type { Page } from '@/composables/usePage'
import { appEvents, openPage } from '@/platform'
import { $api } from '@/project/api'
import type { Id } from '@/project/records/common'
import { orderStatus, type EarlyCourierNo, type OrderRow } from '@/project/records/order'
import { totalToPay, type CardButton } from '@/project/records/orderRules'
import { router } from '@/project/router'
import { $user } from '@/project/user'

const EARLY_NUMBER_RISK =
  '提前获取单号不代表发货成功，可能存在缺货等情况，实际以货物状态为准，获取单号后将在3个小时左右自动揽收，揽收后申请退货将仅退商品货款。，请根据自家需求谨慎操作！'

/** Writes the courier number into an order that is shown already. */
export function setCourierNo(order: OrderRow, early: Omit<EarlyCourierNo, 'id'>): void {
  order.shipping_sn = early.shippingSn
  order.shipping_comp_name = early.shippingCompName
}

/** `onError` of actions that change an order: without a reply it may have changed, so the pages that show it reload it. */
export const reloadIfUnanswered =
  (orderId: Id) =>
  ({ isUnanswered }: RequestError): void => {
    if (isUnanswered) appEvents.emit('updateOrderContentNotification', orderId)
  }

/** What the buttons do that an order's card and its details page have in common. */
export function useOrderActions(
  page: Pick<Page, 'navigateTo'>,
  onCourierNo?: (early: EarlyCourierNo) => void,
) {
  const { runAction, refuseIfBusy } = useAction()
  const handOver = useHandOver()

  async function openPayment(orders: readonly OrderRow[]): Promise<void> {
    const ids = orders.map(({ id }) => id)
    const amount = totalToPay(orders)
    if (amount === undefined) {
      showMessage('订单金额获取失败，已重新加载，请稍后再试！')
      return appEvents.emit('updateOrderContentNotification', ids[0])
    }
    await handOver($user.savePaymentOrderContent(ids, amount), () =>
      openPage('/pages/order/payOrder/payOrder'),
    )
  }

  const cancelOrder = ({ id }: OrderRow) =>
    runAction({
      confirm: { title: '温馨提示', content: '您确定要取消当前订单么？' },
      send: () => $api.order.cancelOrder({ order_id: id }),
      successText: '订单已取消',
      onError: reloadIfUnanswered(id),
      onSuccess() {
        appEvents.emit('updateOrderStatusNotification', {
          order_ids: [id],
          old_status: orderStatus.unpaid,
          new_status: orderStatus.cancelled,
        })
      },
    })

  const fetchCourierNo = (order: OrderRow) =>
    runAction({
      confirm: { title: '风险提示', content: EARLY_NUMBER_RISK },
      send: () => $api.order.getOrderCourierNo({ order_id: order.id }),
      successText: '订单已提前获取快递单号！',
      onSuccess({ data: [early] }) {
        if (!early) return
        setCourierNo(order, early)
        onCourierNo?.({ ...early, id: order.id })
      },
    })

  const actions: Record<CardButton | 'logs', (order: OrderRow) => unknown> = {
    cancel: cancelOrder,
    pay: (order) => openPayment([order]),
    courierNo: fetchCourierNo,
    applyRefund: ({ id }) => page.navigateTo(router.ZRApplyOrderRefundPage, { id }),
    refundDetails: ({ id }) => page.navigateTo(router.ZROrderRefundDetailsPage, { id }),
    logs: ({ id }) => page.navigateTo(router.ZROrderLogsPage, { id }),
  }

  function onOrderButton(button: keyof typeof actions, order: OrderRow): void {
    if (!refuseIfBusy()) actions[button](order)
  }

  return { runAction, refuseIfBusy, handOver, openPayment, onOrderButton }
}
