import { toRequestError } from '@/common/errors'
import { showError, showMessage } from '@/common/feedback'
import { addKnown } from '@/common/money'
import type { Page } from '@/composables/usePage'
import { appEvents } from '@/platform'
import { delivers } from '@/project/records/courierRules'
import { $user } from '@/project/user'
import { holidayWarning } from './holiday'
import { siteMark } from './siteNames'
import { courierProblem, isCreated, mayBeCreated, type OrderSite, type SubmissionOrder } from './submission'
import { summaryOf } from './summary'
import type { SentOrder } from './unanswered'
import { useSending, type SendingSteps } from './useSending'

const FAILED = { title: '下单失败', content: '非常抱歉，当前下单失败，请根据提示修改内容后再重新下单！' }

/** What differs between the pages. */
export interface CreationSteps<Order, Body extends SentOrder> extends SendingSteps<Order, Body> {
  /** The page's own checks and questions; false ends the submission. Gets the orders that are not created yet. */
  mayStart: (orders: Order[]) => Promise<boolean>
  /** What the order lacks, as a message that stops the whole submission; empty when nothing. */
  lacks: (order: Order, all: Order[]) => string
  /** Stands before the order's courier problem. By default its site. */
  nameOf?: (order: Order) => string
  /** The question when only some couriers deliver. By default the dialog of a failure, with two buttons. */
  someReady?: { title: string; content: string; cancelText: string; confirmText: string }
}

/** Warns of sites on holiday; answers whether the user goes on. */
export async function confirmHolidays(page: Page, orders: OrderSite[]): Promise<boolean> {
  const siteIds = orders.map((order) => order.site_id)
  const content = holidayWarning(siteIds, $user.getSites() ?? [], Date.now())
  if (!content) return true
  const question = { title: '下单提示', content, cancelText: '取消下单', confirmText: '继续下单' }
  return (await page.confirm(question)) === 'confirm'
}

/** From the tap on a page's button to the payment page: the checks, the requests and the summary. One at a time. */
export function useCreation<Order extends SubmissionOrder, Body extends SentOrder>(
  page: Page,
  steps: CreationSteps<Order, Body>,
) {
  const { send, confirmUnanswered } = useSending(page, steps)
  let isSubmitting = false

  /** The orders of the submission, with those created before; nothing when it ends here. */
  async function examine(orders: Order[]): Promise<Order[] | undefined> {
    const { nameOf = siteMark, someReady = FAILED } = steps
    const ready: Order[] = []
    let problems = ''
    let lack = ''
    for (const order of orders) {
      lack = isCreated(order) ? '' : steps.lacks(order, orders)
      if (lack) break
      const courier = order.config_info.courierItem
      if (isCreated(order) || (courier && delivers(courier))) ready.push(order)
      else problems += `${nameOf(order)}订单快递异常：${courier ? courierProblem(courier) : ''}\n`
    }

    if (lack) showMessage(lack)
    if (!problems) return lack ? undefined : ready
    if (lack || !ready.length) return void (await tellFailure(problems))
    const answer = await page.confirm({ ...someReady, content: `${someReady.content}\n\n${problems}` })
    return answer === 'confirm' ? ready : undefined
  }

  const tellFailure = (lines: string) => page.alert({ ...FAILED, content: `${FAILED.content}\n\n${lines}` })

  const openOrderList = () => page.replace('/pages/order/list/list', { query: { type: 1 } })

  /** Payment takes the server's amounts, never the page's own total. */
  async function pay(created: Order[]): Promise<void> {
    const amount = addKnown(...created.map((order) => order.order_payment_money))
    if (amount === undefined) {
      showMessage('订单金额获取失败，请到待付款订单支付！')
      return openOrderList()
    }
    const ids = created.flatMap((order) => order.order_id ?? [])
    try {
      await $user.savePaymentOrderContent(ids, amount)
    } catch (error) {
      return showError(toRequestError(error).msg)
    }
    page.replace('/pages/order/payOrder/payOrder')
  }

  async function sumUp(orders: Order[], next: 'list' | 'payment'): Promise<unknown> {
    const { created, unknown, lines, counts, toast } = summaryOf(orders)
    if (!page.isOpen) return showMessage(toast)
    if (created.length === orders.length) return next === 'payment' ? pay(created) : openOrderList()
    if (!created.length && !unknown) return tellFailure(lines)

    const answer = await page.confirm({
      title: '温馨提示',
      content: `${counts}\n\n${lines}`,
      ...(created.length
        ? { cancelText: '查看订单', confirmText: '支付订单' }
        : { cancelText: '返回', confirmText: '查看订单' }),
    })
    if (answer === 'dismissed') return
    if (answer === 'confirm' && created.length) return pay(created)
    if (answer === 'confirm' || created.length) return openOrderList()
  }

  /** `next`: where the user goes when every order has been created. */
  return async function submit(orders: Order[], next: 'list' | 'payment'): Promise<void> {
    // That can last longer than the mask.
    if (isSubmitting) return showMessage('订单正在提交，请稍候！')
    isSubmitting = true
    try {
      const open = orders.filter((order) => !isCreated(order))
      if (open.length && !(await steps.mayStart(open))) return
      const submission = await examine(orders)
      const wanted = submission && (await confirmUnanswered(submission))
      if (!wanted || !page.isOpen) return
      await send(wanted)
      if (wanted.some((order) => isCreated(order) || mayBeCreated(order))) appEvents.emit('ordersCreated')
      await sumUp(submission, next)
    } finally {
      isSubmitting = false
    }
  }
}
