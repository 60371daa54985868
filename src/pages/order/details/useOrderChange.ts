/** What the pages that change an order share: the difference in price, and the question before it is settled. */
import { showMessage } from '@/common/feedback'
import { reloadIfUnanswered } from '@/components/order/useOrderActions'
import { useAction } from '@/composables/useAction'
import type { Page } from '@/composables/usePage'
import { appEvents } from '@/platform'
import type { Id } from '@/project/records/common'

/** What the wallet is in for, as a further line of the question; nothing when the price stays. */
export function differenceNote(difference = 0): string {
  if (difference < 0) return `\n注意：替换成功后将退差价 ${-difference}元到账户余额中！`
  return difference > 0
    ? `\n注意：替换商品需从账户余额中扣除${difference}元差价，请先确保账户余额是否充足！`
    : ''
}

export interface OrderChange {
  title: string
  question: string
  /** Yuan to pay; below 0, to get back. */
  difference?: number
  send: () => Promise<unknown>
  /** The toast after it. */
  done: string
}

/** Asks, sends, goes back and tells the pages beneath. A text in place of the change is what the form still lacks. */
export function useOrderChange(page: Pick<Page, 'closeThen'>, orderId: Id) {
  const { busy, runAction } = useAction()
  const leave = () => page.closeThen(() => appEvents.emit('updateOrderContentNotification', orderId))

  return async (change: OrderChange | string): Promise<void> => {
    if (busy.value) return
    if (typeof change === 'string') return showMessage(change)
    const content = change.question + differenceNote(change.difference)
    await runAction({
      confirm: { title: change.title, content },
      send: change.send,
      successText: change.done,
      onSuccess: leave,
      // The wallet may have paid the difference.
      whereToCheck: { text: '查看订单', open: leave },
      onError: reloadIfUnanswered(orderId),
    })
  }
}
