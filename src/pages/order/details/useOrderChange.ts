/** For the pages that change an order: the confirmation with the difference in price, and the request. */
import { showMessage } from '@/common/feedback'
import { reloadIfUnanswered } from '@/components/order/useOrderActions'
import { useAction } from '@/composables/useAction'
import type { Page } from '@/composables/usePage'
import { appEvents } from '@/platform'
import type { Id } from '@/project/records/common'
import { router } from '@/project/router'

/** A line for the confirmation that tells what the wallet is charged or refunded; '' when the price stays the same. */
export function differenceNote(difference = 0): string {
  if (difference < 0) return `\n注意：替换成功后将退差价 ${-difference}元到账户余额中！`
  return difference > 0
    ? `\n注意：替换商品需从账户余额中扣除${difference}元差价，请先确保账户余额是否充足！`
    : ''
}

export interface OrderChange<Body> {
  title: string
  question: string
  /** Yuan to pay; negative when the user gets money back. */
  difference?: number
  body: Body
  send: (body: Body) => Promise<unknown>
  successText: string
}

/**
 * Returns a function that asks for a confirmation, sends the change, and goes back to the order. If it is called with a
 * text (what the form still lacks), it only shows that.
 */
export function useOrderChange(page: Pick<Page, 'closeThen' | 'navigateTo'>, orderId: Id) {
  const { runAction } = useAction()

  return async <Body>(change: OrderChange<Body> | string): Promise<void> => {
    if (typeof change === 'string') return showMessage(change)
    const content = change.question + differenceNote(change.difference)
    await runAction({
      confirm: { title: change.title, content },
      content: () => change.body,
      send: change.send,
      successText: change.successText,
      onSuccess: () => page.closeThen(() => appEvents.emit('updateOrderContentNotification', orderId)),
      // Without a reply, the wallet may have been charged.
      whereToCheck: {
        subject: page,
        text: '查看订单',
        open: () => page.navigateTo(router.ZROrderDetailPage, { id: orderId }),
      },
      onError: reloadIfUnanswered(orderId),
    })
  }
}
