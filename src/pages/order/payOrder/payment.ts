import { config } from '@/common/config'
import { outcomeOf } from '@/common/errors'
import { showError } from '@/common/feedback'
import { lookUp } from '@/common/lookUp'
import { pageState } from '@/common/pageState'
import { pay, payType, type PaymentFailure } from '@/common/pay'
import { type Page } from '@/composables/usePage'
import { $api } from '@/project/api'
import type { Id } from '@/project/records/common'
import { orderStatus } from '@/project/records/order'

/** What became of each order. `unknown`: its money may have been taken, or is still on its way. */
export type End = 'paid' | 'failed' | 'unknown'

/** The server may still be at work on a payment when the phone has stopped waiting, and Alipay takes some seconds. */
const LOOKS_AFTER_MS = [0, 2000, 3000]

/** The order itself knows whether it is paid: after a refusal too, which may only say that it was paid before. */
async function findEnd(order_id: Id, kind: 'refused' | 'unknown'): Promise<End> {
  const isPaid = await lookUp(
    async () =>
      (await $api.order.loadOrderDetails({ order_id })).data.order_status > orderStatus.unpaid || undefined,
    kind === 'unknown' ? LOOKS_AFTER_MS : [0],
  )
  if (isPaid) return 'paid'
  return kind === 'unknown' ? 'unknown' : 'failed'
}

export const findEnds = (ids: Id[], kind: 'refused' | 'unknown') =>
  Promise.all(ids.map((id) => findEnd(id, kind)))

const count = (ends: End[], end: End): number => ends.filter((one) => one === end).length

export function paidText(ends: End[]): string {
  const paid = count(ends, 'paid')
  return paid === ends.length
    ? '当前所有订单全部支付成功！'
    : `当前订单支付成功 ${paid}单  支付失败 ${ends.length - paid}单`
}

export function unknownText(ends: End[]): string {
  const paid = count(ends, 'paid')
  const others = paid ? `当前订单支付成功 ${paid}单，另` : ''
  return `${others}有${count(ends, 'unknown')}单的支付结果仍在确认中，请稍后查看订单，不要重复支付！`
}

/** One call an order, all at once. Rejects when the login has expired. */
export async function payByWallet(ids: Id[]): Promise<End[]> {
  const type = config.projectPlatform()
  const outcomes = await Promise.all(
    ids.map((order_id) =>
      outcomeOf(() => $api.order.payOrderByWallet({ type, order_id, is_set_df_remark: '' })),
    ),
  )
  for (const outcome of outcomes)
    if (outcome.kind === 'refused' && outcome.error.status === pageState.noLogin) throw outcome.error
  return Promise.all(outcomes.map(({ kind }, at) => (kind === 'done' ? 'paid' : findEnd(ids[at], kind))))
}

const CANCELLED: PaymentFailure['status'] = -101
/** `status` of a failure of the app's own, or of a reply that it can't read. */
const UNREADABLE = -101

/** All orders at once. Nothing when the user has given it up, who needs no question then. */
export async function payByAlipay(ids: Id[], page: Pick<Page, 'isOpen'>): Promise<End[] | undefined> {
  const return_url = config.getMobileWeb('/pages/order/payOrder/payOrder?isPay=1')
  const order = await outcomeOf(() =>
    $api.order.payOrderByAlipay({ order_ids: ids, type: config.projectPlatform(), return_url }),
  )
  if (order.kind !== 'done') {
    if (order.error.status === pageState.noLogin) throw order.error
    if (order.error.status !== UNREADABLE) return findEnds(ids, 'refused')
    showError(`支付宝调用失败${order.error.msg}`)
    return
  }
  // Whoever has left meanwhile is not sent to Alipay.
  if (!page.isOpen) return
  const outcome = await outcomeOf(() => pay.paymentWay(payType.alipay, order.reply.data))
  if (outcome.kind === 'done') return ids.map(() => 'paid')
  if (outcome.kind === 'refused') showError(outcome.error.msg)
  return outcome.error.status === CANCELLED ? undefined : findEnds(ids, outcome.kind)
}
