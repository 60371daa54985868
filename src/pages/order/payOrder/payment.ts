import { askUntilKnown } from '@/common/askUntilKnown'
import { config } from '@/common/config'
import { outcomeOf } from '@/common/errors'
import { showError } from '@/common/feedback'
import { pageState } from '@/common/pageState'
import { ARRIVAL_PAUSES_MS, pay, payType, type PaymentFailure } from '@/common/pay'
import { type Page } from '@/composables/usePage'
import { $api } from '@/project/api'
import type { Id } from '@/project/records/common'
import { isPaid } from '@/project/records/order'

/** `unknown`: the user may have paid, but the server doesn't know of it yet. */
export type PaymentResult = 'paid' | 'failed' | 'unknown'

/** Looks at the order itself. After a refusal too, since the server also refuses what has been paid before. */
async function findResult(order_id: Id, kind: 'refused' | 'unknown'): Promise<PaymentResult> {
  const wasPaid = await askUntilKnown(
    async () => isPaid((await $api.order.loadOrderDetails({ order_id })).data.order_status) || undefined,
    kind === 'unknown' ? ARRIVAL_PAUSES_MS : [0],
  )
  if (wasPaid) return 'paid'
  return kind === 'unknown' ? 'unknown' : 'failed'
}

export const findResults = (ids: Id[], kind: 'refused' | 'unknown') =>
  Promise.all(ids.map((id) => findResult(id, kind)))

const count = (results: PaymentResult[], result: PaymentResult): number =>
  results.filter((one) => one === result).length

export function paidText(results: PaymentResult[]): string {
  const paid = count(results, 'paid')
  return paid === results.length
    ? '当前所有订单全部支付成功！'
    : `当前订单支付成功 ${paid}单  支付失败 ${results.length - paid}单`
}

export function unknownText(results: PaymentResult[]): string {
  const paid = count(results, 'paid')
  const others = paid ? `当前订单支付成功 ${paid}单，另` : ''
  return `${others}有${count(results, 'unknown')}单的支付结果仍在确认中，请稍后查看订单，不要重复支付！`
}

/** Sends one request for each order, all at the same time. Rejects when the login has expired. */
export async function payByWallet(ids: Id[]): Promise<PaymentResult[]> {
  const type = config.projectPlatform()
  const outcomes = await Promise.all(
    ids.map((order_id) =>
      outcomeOf(() => $api.order.payOrderByWallet({ type, order_id, is_set_df_remark: '' })),
    ),
  )
  for (const outcome of outcomes)
    if (outcome.kind === 'refused' && outcome.error.status === pageState.noLogin) throw outcome.error
  return Promise.all(outcomes.map(({ kind }, at) => (kind === 'done' ? 'paid' : findResult(ids[at], kind))))
}

const CANCELLED: PaymentFailure['status'] = -101
/** `status` of an error of the app itself, such as a reply that it can't read. */
const UNREADABLE = -101

/** Pays all orders together. Returns undefined when the user has cancelled or left, or when Alipay couldn't be opened. */
export async function payByAlipay(
  ids: Id[],
  page: Pick<Page, 'isOpen'>,
): Promise<PaymentResult[] | undefined> {
  const return_url = config.getMobileWeb('/pages/order/payOrder/payOrder?isPay=1')
  const order = await outcomeOf(() =>
    $api.order.payOrderByAlipay({ order_ids: ids, type: config.projectPlatform(), return_url }),
  )
  if (order.kind !== 'done') {
    if (order.error.status === pageState.noLogin) throw order.error
    if (order.error.status !== UNREADABLE) return findResults(ids, 'refused')
    showError(`支付宝调用失败${order.error.msg}`)
    return
  }
  // Don't open Alipay for a user who has left the page.
  if (!page.isOpen) return
  const outcome = await outcomeOf(() => pay.paymentWay(payType.alipay, order.reply.data))
  if (outcome.kind === 'done') return ids.map(() => 'paid')
  if (outcome.kind === 'refused') showError(outcome.error.msg)
  return outcome.error.status === CANCELLED ? undefined : findResults(ids, outcome.kind)
}
