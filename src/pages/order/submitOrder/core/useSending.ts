import { outcomeOf, type RequestError } from '@/common/errors'
import { showMessage } from '@/common/feedback'
import { lookUp } from '@/common/lookUp'
import { fenToYuan, isNumber, toAmount, type Amount } from '@/common/money'
import { pageState } from '@/common/pageState'
import { type Page } from '@/composables/usePage'
import { onUnload } from '@/platform'
import type { Id } from '@/project/records/common'
import type { NewOrder } from '@/project/records/newOrder'
import { store } from '@/project/store'
import { $user } from '@/project/user'
import { isCreated, mayBeCreated, type SubmissionOrder } from './submission'
import { findMade, newestUnpaid, type SentOrder } from './unanswered'

const COURIER_REFUSED = 500301
const UNKNOWN_RESULT = '未收到服务器回复，可能已下单成功，请先到待付款订单核对！'

/** The server can still be at work on an order when the phone has stopped waiting. */
const LOOKS_AFTER_MS = [0, 3000]

export interface Refusal<Order> {
  order: Order
  error: RequestError
}

export interface SendingSteps<Order, Body extends SentOrder> {
  /** What it throws is why this one fails. */
  body: (order: Order) => Body
  send: (body: Body) => Promise<{ data: NewOrder }>
  /** Runs also when the page has been left meanwhile. */
  created?: (order: Order) => void
  /** The order may have been created: its reply was lost. */
  unanswered?: (order: Order) => void
  /** After each pass: which of its refused orders are sent once more. */
  sendAgain?: (refusals: Refusal<Order>[]) => Promise<Order[]>
}

function refusalText(order: SubmissionOrder, { code, msg }: RequestError): string {
  if (Number(code) !== COURIER_REFUSED) return msg
  const { courierItem, courier_list } = order.config_info
  const hasSpare = !courierItem?.is_spare && courier_list.some((courier) => courier.is_spare)
  const hint = hasSpare ? '请切换其他快递或者备选快递下单！' : ''
  return `’${courierItem?.logistics_company}’不可用。\n${msg.replace('系统:', '')}${hint}`
}

/**
 * One request for each order, all at once, and on each order what became of it. An order that has its `order_id` is never
 * sent again, and one that may have been created only when the user says so.
 */
export function useSending<Order extends SubmissionOrder, Body extends SentOrder>(
  page: Page,
  steps: SendingSteps<Order, Body>,
) {
  /** Whatever this page creates is newer. Without an answer nothing can be found again. */
  const newestBefore = newestUnpaid().then(
    (id) => ({ id }),
    () => undefined,
  )

  let current: Order[] = []
  onUnload(() => {
    if (current.length) showMessage('订单仍在提交，请留意下单结果，不要重复下单！')
  })

  function accept(order: Order, order_id: Id, yuan: Amount): void {
    // A slow look-up can find it after a quicker one.
    if (isCreated(order)) return
    store.addCreatedOrder(order_id)
    order.order_id = order_id
    order.order_payment_money = isNumber(yuan) ? toAmount(yuan) : undefined
    order.order_error_msg = ''
    steps.created?.(order)
  }

  async function create(order: Order): Promise<Refusal<Order>[]> {
    const outcome = await outcomeOf(async () => steps.send(steps.body(order)))
    if (outcome.kind === 'done') {
      const { order_id, payment_money: fen } = outcome.reply.data
      accept(order, order_id, fenToYuan(fen))
      return []
    }
    const { kind, error } = outcome
    if (kind === 'unknown') {
      order.unanswered = steps.body(order)
      order.order_error_msg = UNKNOWN_RESULT
      steps.unanswered?.(order)
      return []
    }
    if (Number(error.code) === COURIER_REFUSED) order.config_info.allow_courier_spare = true
    order.order_error_msg =
      refusalText(order, error) + (order.unanswered ? `\n上次提交${UNKNOWN_RESULT}` : '')
    return [{ order, error }]
  }

  /** Its card can be changed after a missing reply. An order that was made from the former one is not what it shows. */
  const isUnchanged = (order: Order) => JSON.stringify(order.unanswered) === JSON.stringify(steps.body(order))

  /** The orders that got no reply, but that the server has made all the same, count as created. */
  async function findCreated(orders: Order[], pauses: number[]): Promise<void> {
    const before = await newestBefore
    const missing = () => orders.filter((order) => mayBeCreated(order) && isUnchanged(order))
    if (!before || !missing().length) return
    await lookUp(async () => {
      const open = missing()
      const sent = open.flatMap(({ unanswered }) => unanswered ?? [])
      const made = await findMade(sent, before.id, store.state.createdOrders)
      open.forEach((order, at) => made[at] && accept(order, made[at].id, made[at].payment_money))
      return made.every(Boolean) || undefined
    }, pauses)
  }

  async function send(orders: Order[]): Promise<void> {
    const pass = orders.filter((order) => !isCreated(order))
    if (!pass.length || !page.isOpen) return
    page.showLoading()
    current = pass
    for (const order of pass) order.isSending = true
    const refusals = (await Promise.all(pass.map((order) => create(order)))).flat()
    await findCreated(pass, LOOKS_AFTER_MS)
    for (const order of pass) order.isSending = false
    current = []
    page.hideLoading()
    const refused = refusals.filter(({ order }) => !isCreated(order))
    // It opens over the form, which stays as it was filled in.
    if (page.isTop && refused.some(({ error }) => error.status === pageState.noLogin)) $user.goLogin()
    await send((await steps.sendAgain?.(refused)) ?? [])
  }

  /** Asks before orders that may have been created are sent again; nothing when the user backs out. */
  async function confirmUnanswered(orders: Order[]): Promise<Order[] | undefined> {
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

  return { send, confirmUnanswered }
}
