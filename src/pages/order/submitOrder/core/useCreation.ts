import { toRequestError } from '@/common/errors'
import { showError, showMessage } from '@/common/feedback'
import { addKnown } from '@/common/money'
import type { Page } from '@/composables/usePage'
import { appEvents, openPage } from '@/platform'
import { orderTab } from '@/project/pageLinks'
import { delivers } from '@/project/records/courierRules'
import { $user } from '@/project/user'
import { holidayWarning } from './holiday'
import { siteMark } from './siteNames'
import { courierProblem, isCreated, mayBeCreated, type OrderSite, type SubmissionOrder } from './submission'
import { summaryOf } from './summary'
import type { SentOrder } from './unanswered'
import { useSending, type SendingSteps } from './useSending'

const FAILED = { title: '下单失败', content: '非常抱歉，当前下单失败，请根据提示修改内容后再重新下单！' }

const ORDER_LIST = '/pages/order/list/list'
const UNPAID = { query: { type: orderTab.unpaid } }

/** What differs between the pages that create orders. */
export interface CreationSteps<Order, Body extends SentOrder> extends SendingSteps<Order, Body> {
  /** Runs before the orders are checked, with those not created yet. May ask the user; false cancels the submission. */
  prepare: (orders: Order[]) => Promise<boolean>
  /** What the order lacks, '' when nothing. A text cancels the submission of all orders. */
  validate: (order: Order, all: Order[]) => string
  /** Names the order in a message about its courier. By default its site. */
  nameOf?: (order: Order) => string
  /** Asks whether to send the others when some couriers don't deliver. By default the dialog of a failure. */
  partialDialog?: { title: string; content: string; cancelText: string; confirmText: string }
}

/** Warns of sites on holiday; true when the user wants to order all the same. */
export async function confirmHolidays(page: Page, orders: OrderSite[]): Promise<boolean> {
  const siteIds = orders.map((order) => order.site_id)
  const content = holidayWarning(siteIds, $user.getSites() ?? [], Date.now())
  if (!content) return true
  const question = { title: '下单提示', content, cancelText: '取消下单', confirmText: '继续下单' }
  return (await page.confirm(question)) === 'confirm'
}

/** Everything between a tap on "立即支付" or "生成订单" and the next page: the checks, the requests and the result. */
export function useCreation<Order extends SubmissionOrder, Body extends SentOrder>(
  page: Page,
  steps: CreationSteps<Order, Body>,
) {
  const { send, confirmResending } = useSending(page, steps)
  let isSubmitting = false

  const showFailure = (lines: string) => page.alert({ ...FAILED, content: `${FAILED.content}\n\n${lines}` })

  /** Stops at the first order that lacks something. `ready` includes the orders that are created already. */
  function checkOrders(orders: Order[]): { fault: string; ready: Order[]; courierProblems: string } {
    const { validate, nameOf = siteMark } = steps
    const ready: Order[] = []
    let courierProblems = ''
    for (const order of orders) {
      const fault = isCreated(order) ? '' : validate(order, orders)
      if (fault) return { fault, ready, courierProblems }
      const courier = order.config_info.courierItem
      if (isCreated(order) || (courier && delivers(courier))) ready.push(order)
      else courierProblems += `${nameOf(order)}订单快递异常：${courier ? courierProblem(courier) : ''}\n`
    }
    return { fault: '', ready, courierProblems }
  }

  /** The orders that can be sent, if the user agrees to leave out the others; undefined cancels the submission. */
  async function selectReady(orders: Order[]): Promise<Order[] | undefined> {
    const { fault, ready, courierProblems } = checkOrders(orders)
    if (fault) showMessage(fault)
    if (!courierProblems) return fault ? undefined : ready
    if (fault || !ready.length) return void (await showFailure(courierProblems))
    const { partialDialog = FAILED } = steps
    const content = `${partialDialog.content}\n\n${courierProblems}`
    return (await page.confirm({ ...partialDialog, content })) === 'confirm' ? ready : undefined
  }

  const openOrderList = () => page.replace(ORDER_LIST, UNPAID)

  /** Pays the amounts that the server has returned, not the total that the page shows. */
  async function openPayment(created: Order[]): Promise<void> {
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

  async function showOutcome(orders: Order[], next: 'list' | 'payment'): Promise<unknown> {
    const { created, unknown, lines, counts, toast } = summaryOf(orders)
    if (!page.isOpen) return showMessage(toast)
    if (created.length === orders.length) return next === 'payment' ? openPayment(created) : openOrderList()
    if (!created.length && !unknown)
      // If the login has expired, its page is open. A dialog would only come up after the new login.
      return $user.loginStatus() === 1 ? showFailure(lines) : undefined

    const answer = await page.confirm({
      title: '温馨提示',
      content: `${counts}\n\n${lines}`,
      ...(created.length
        ? { cancelText: '查看订单', confirmText: '支付订单' }
        : { cancelText: '返回', confirmText: '查看订单' }),
    })
    if (answer === 'dismissed') return
    if (answer === 'confirm' && created.length) return openPayment(created)
    if (created.length) return openOrderList()
    // The form stays below the list, since the orders may be missing there.
    if (answer === 'confirm') openPage(ORDER_LIST, UNPAID)
  }

  /** `next` is the page that opens when all orders have been created. */
  return async function submit(orders: Order[], next: 'list' | 'payment'): Promise<void> {
    // The loading mask ends after 25 seconds, so a second tap can come while the orders are still being sent.
    if (isSubmitting) return showMessage('订单正在提交，请稍候！')
    isSubmitting = true
    try {
      const notCreated = orders.filter((order) => !isCreated(order))
      if (notCreated.length && !(await steps.prepare(notCreated))) return
      const ready = await selectReady(orders)
      const sent = ready && (await confirmResending(ready))
      if (!sent || !page.isOpen) return
      await send(sent)
      if (sent.some((order) => isCreated(order) || mayBeCreated(order))) appEvents.emit('ordersCreated')
      await showOutcome(ready, next)
    } finally {
      isSubmitting = false
    }
  }
}
