import { toRequestError } from '@/common/errors'
import { showError, showMessage } from '@/common/feedback'
import type { Page } from '@/common/mixin'
import { add, fenToYuan } from '@/common/money'
import type { RequestError } from '@/project/api/http'
import { delivers } from '@/project/records/courierRules'
import type { NewOrder } from '@/project/records/newOrder'
import { $user } from '@/project/user'
import { holidayWarning } from './holiday'
import { siteMark } from './siteNames'
import { isCreated, type OrderSite, type SubmissionOrder } from './submission'

const COURIER_REFUSED = 500301
const FAILED = { title: '下单失败', content: '非常抱歉，当前下单失败，请根据提示修改内容后再重新下单！' }
const UNKNOWN_RESULT = '未收到订单号，请先到订单列表核对是否已下单'

export interface Refusal<Order> {
  order: Order
  error: RequestError
}

/** What differs between the pages. */
export interface CreationSteps<Order> {
  /** The page's own checks and questions; false ends the submission. Gets the orders that are not created yet. */
  mayStart: (orders: Order[]) => Promise<boolean>
  /** What the order lacks, as a message that stops the whole submission; empty when nothing. */
  lacks: (order: Order, all: Order[]) => string
  /** Stands before the order's courier problem. By default its site. */
  nameOf?: (order: Order) => string
  /** The question when only some couriers deliver. By default the dialog of a failure, with two buttons. */
  someReady?: { title: string; content: string; cancelText: string; confirmText: string }
  /** `pass` holds all orders that are being sent together with this one. */
  send: (order: Order, pass: Order[]) => Promise<{ data?: NewOrder }>
  /** Runs also when the page has been left meanwhile. */
  created?: (order: Order) => void
  /** After each pass: which of its refused orders are sent once more. */
  sendAgain?: (refusals: Refusal<Order>[]) => Promise<Order[]>
}

/** Warns of sites on holiday; answers whether the user goes on. */
export async function confirmHolidays(page: Page, orders: OrderSite[]): Promise<boolean> {
  const siteIds = orders.map((order) => order.site_id)
  const content = holidayWarning(siteIds, $user.getSites() ?? [], Date.now())
  if (!content) return true
  const question = { title: '下单提示', content, cancelText: '取消下单', confirmText: '继续下单' }
  return (await page.confirm(question)) === 'confirm'
}

function courierRefusalText({ config_info: config }: SubmissionOrder, msg: string): string {
  const hasSpare = !config.courierItem?.is_spare && config.courier_list.some((courier) => courier.is_spare)
  const hint = hasSpare ? '请切换其他快递或者备选快递下单！' : ''
  return `’${config.courierItem?.logistics_company}’不可用。\n${msg.replace('系统:', '')}${hint}`
}

/**
 * From the tap on a page's button to the payment page: the checks, one request for each order, and the summary.
 * One submission runs at a time, and an order that has its `order_id` is never sent again.
 */
export function useCreation<Order extends SubmissionOrder>(page: Page, steps: CreationSteps<Order>) {
  let allowSubmit = true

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
      else problems += `${nameOf(order)}订单快递异常：${courier?.error_msg ?? ''}\n`
    }

    if (lack) showMessage(lack)
    if (!problems) return lack ? undefined : ready
    if (lack || !ready.length) return void (await tellFailure(problems))
    const answer = await page.confirm({ ...someReady, content: `${someReady.content}\n\n${problems}` })
    return answer === 'confirm' ? ready : undefined
  }

  const tellFailure = (lines: string) => page.alert({ ...FAILED, content: `${FAILED.content}\n\n${lines}` })

  async function create(order: Order, pass: Order[]): Promise<Refusal<Order>[]> {
    try {
      const { data } = await steps.send(order, pass)
      if (!data?.order_id) {
        order.order_error_msg = UNKNOWN_RESULT
        return []
      }
      order.order_id = data.order_id
      order.order_payment_money = fenToYuan(data.payment_money)
      order.order_error_msg = ''
    } catch (thrown) {
      const error = toRequestError(thrown)
      const isCourier = Number(error.code) === COURIER_REFUSED
      if (isCourier) order.config_info.allow_courier_spare = true
      order.order_error_msg = isCourier ? courierRefusalText(order, error.msg) : error.msg
      return [{ order, error }]
    }
    steps.created?.(order)
    return []
  }

  async function runPass(orders: Order[]): Promise<void> {
    const pass = orders.filter((order) => !isCreated(order))
    if (!pass.length || !page.isOpen) return
    page.showLoading()
    for (const order of pass) order.isSending = true
    const refusals = (await Promise.all(pass.map((order) => create(order, pass)))).flat()
    for (const order of pass) order.isSending = false
    page.hideLoading()
    await runPass((await steps.sendAgain?.(refusals)) ?? [])
  }

  const openOrderList = () => page.replace('/pages/order/list/list', { query: { type: 1 } })

  /** Payment takes the server's amounts, never the page's own total. */
  async function pay(created: Order[]): Promise<void> {
    const ids = created.flatMap((order) => order.order_id ?? [])
    try {
      await $user.savePaymentOrderContent(ids, add(...created.map((order) => order.order_payment_money)))
    } catch (error) {
      return showError(toRequestError(error).msg)
    }
    page.replace('/pages/order/payOrder/payOrder')
  }

  async function sumUp(orders: Order[], next: 'list' | 'payment'): Promise<unknown> {
    const created = orders.filter(isCreated)
    const failed = orders.filter((order) => !isCreated(order))
    const lines = failed.map((order) => `${siteMark(order)}下单失败：${order.order_error_msg}\n`).join('')
    if (!created.length) return tellFailure(lines)
    if (!failed.length) return next === 'payment' ? pay(created) : openOrderList()

    const answer = await page.confirm({
      title: '温馨提示',
      content: `当前下单成功:${created.length}  下单失败:${failed.length}\n\n${lines}`,
      cancelText: '查看订单',
      confirmText: '支付订单',
    })
    if (answer === 'confirm') return pay(created)
    if (answer === 'cancel') return openOrderList()
  }

  /** `next`: where the user goes when every order has been created. */
  return async function submit(orders: Order[], next: 'list' | 'payment'): Promise<void> {
    if (!allowSubmit || !orders.length) return
    allowSubmit = false
    try {
      const open = orders.filter((order) => !isCreated(order))
      if (open.length && !(await steps.mayStart(open))) return
      const submission = await examine(orders)
      if (!submission) return
      await runPass(submission)
      if (page.isOpen) await sumUp(submission, next)
    } finally {
      allowSubmit = true
    }
  }
}
