import { askUntilKnown } from '@/common/askUntilKnown'
import { outcomeOf, type RequestError } from '@/common/errors'
import { showMessage } from '@/common/feedback'
import { fenToYuan, isNumber, toAmount, type Amount } from '@/common/money'
import { pageState } from '@/common/pageState'
import { type Page } from '@/composables/usePage'
import { onUnload } from '@/platform'
import type { Id } from '@/project/records/common'
import type { NewOrder } from '@/project/records/newOrder'
import { store } from '@/project/store'
import { $user } from '@/project/user'
import { isCreated, mayBeCreated, type SubmissionOrder } from './submission'
import { findCreatedOrders, newestUnpaidId, type SentOrder } from './unanswered'

const COURIER_REFUSED = 500301
const UNKNOWN_RESULT = '未收到服务器回复，可能已下单成功，请先到待付款订单核对！'

export interface Refusal<Order> {
  order: Order
  error: RequestError
}

export interface SendingSteps<Order, Body extends SentOrder> {
  /** The request's body. May throw the error with which this order fails. */
  body: (order: Order) => Body
  send: (body: Body) => Promise<{ data: NewOrder }>
  /** Called even if the page has closed. */
  onCreated?: (order: Order) => void
  /** Called when the reply was lost: the server may have created the order. */
  onUnanswered?: (order: Order) => void
  /** Which of the refused orders to send once more. */
  ordersToRetry?: (refusals: Refusal<Order>[]) => Promise<Order[]>
}

function refusalText(order: SubmissionOrder, { code, msg }: RequestError): string {
  if (Number(code) !== COURIER_REFUSED) return msg
  const { courierItem, courier_list } = order.config_info
  const hasSpare = !courierItem?.is_spare && courier_list.some((courier) => courier.is_spare)
  const hint = hasSpare ? '请切换其他快递或者备选快递下单！' : ''
  return `’${courierItem?.logistics_company}’不可用。\n${msg.replace('系统:', '')}${hint}`
}

/**
 * Sends one request for each order, all at the same time, and writes the result into the order. An order that has its
 * `order_id` is never sent again; one whose reply was lost only if the user confirms it.
 */
export function useSending<Order extends SubmissionOrder, Body extends SentOrder>(
  page: Page,
  steps: SendingSteps<Order, Body>,
) {
  const loadNewest = () => askUntilKnown(async () => ({ id: await newestUnpaidId() }), [0])
  /** The newest unpaid order before this page creates any. While it isn't known, lost orders can't be looked for. */
  let newestBefore = loadNewest()

  let sending: Order[] = []
  onUnload(() => {
    if (sending.length) showMessage('订单仍在提交，请留意下单结果，不要重复下单！')
  })

  function markCreated(order: Order, order_id: Id, yuan: Amount): void {
    // A slow look-up can find the order after a faster one has.
    if (isCreated(order)) return
    store.addCreatedOrder(order_id)
    order.order_id = order_id
    order.order_payment_money = isNumber(yuan) ? toAmount(yuan) : undefined
    order.order_error_msg = ''
    steps.onCreated?.(order)
  }

  function markUnanswered(order: Order): void {
    order.unanswered = [...(order.unanswered ?? []), JSON.stringify(steps.body(order))]
    order.order_error_msg = UNKNOWN_RESULT
    steps.onUnanswered?.(order)
  }

  function markRefused(order: Order, error: RequestError): void {
    if (Number(error.code) === COURIER_REFUSED) order.config_info.allow_courier_spare = true
    order.order_error_msg =
      refusalText(order, error) + (order.unanswered ? `\n上次提交${UNKNOWN_RESULT}` : '')
  }

  /** Returns the refusal, if any. */
  async function createOrder(order: Order): Promise<Refusal<Order> | undefined> {
    const outcome = await outcomeOf(async () => steps.send(steps.body(order)))
    if (outcome.kind === 'done') {
      const { order_id, payment_money: fen } = outcome.reply.data
      markCreated(order, order_id, fenToYuan(fen))
    } else if (outcome.kind === 'unknown') {
      markUnanswered(order)
    } else {
      markRefused(order, outcome.error)
      return { order, error: outcome.error }
    }
  }

  /** Whether the card shows all that was sent for it. Otherwise a created order could be that of another version. */
  function isUnchanged(order: Order): boolean {
    const shown = JSON.stringify(steps.body(order))
    return (order.unanswered ?? []).every((sent) => sent === shown)
  }

  /** Looks for the orders without a reply among the unpaid ones, and marks those it finds as created. */
  async function findCreated(orders: Order[], pauses?: number[]): Promise<void> {
    const before = await newestBefore
    const missing = () => orders.filter((order) => mayBeCreated(order) && isUnchanged(order))
    if (!before || !missing().length) return
    await askUntilKnown(async () => {
      const lost = missing()
      const found = await findCreatedOrders(lost.map(steps.body), before.id, store.state.createdOrders)
      lost.forEach((order, at) => found[at] && markCreated(order, found[at].id, found[at].payment_money))
      return found.every(Boolean) || undefined
    }, pauses)
  }

  async function send(orders: Order[]): Promise<void> {
    const batch = orders.filter((order) => !isCreated(order))
    if (!batch.length || !page.isOpen) return
    page.showLoading()
    sending = batch
    for (const order of batch) order.isSending = true
    // The page may have opened in a dead spot.
    newestBefore = newestBefore.then((newest) => newest ?? loadNewest())
    await newestBefore
    const refusals = (await Promise.all(batch.map(createOrder))).flatMap((refusal) => refusal ?? [])
    await findCreated(batch)
    for (const order of batch) order.isSending = false
    sending = []
    page.hideLoading()
    const refused = refusals.filter(({ order }) => !isCreated(order))
    // The login page opens above the form, which stays as it was filled in.
    if (page.isTop && refused.some(({ error }) => error.status === pageState.noLogin)) $user.goLogin()
    await send((await steps.ordersToRetry?.(refused)) ?? [])
  }

  /**
   * Asks before orders whose reply was lost are sent again. Returns the orders to send; undefined when the user dismisses
   * the dialog.
   */
  async function confirmResending(orders: Order[]): Promise<Order[] | undefined> {
    if (!orders.some(mayBeCreated)) return orders
    page.showLoading()
    await findCreated(orders, [0])
    page.hideLoading()
    const count = orders.filter(mayBeCreated).length
    if (!count) return orders
    const answer = await page.confirm({
      title: '温馨提示',
      content: `有${count}单上次提交未收到服务器回复，可能已下单成功。确定要再次提交吗？`,
      cancelText: '跳过',
      confirmText: '再次提交',
    })
    if (answer === 'dismissed') return
    return answer === 'confirm' ? orders : orders.filter((order) => !mayBeCreated(order))
  }

  return { send, confirmResending }
}
