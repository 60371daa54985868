import { config } from '@/common/config'
import { showError } from '@/common/feedback'
import type { Page } from '@/common/mixin'
import { pay, payType, type PaymentFailure } from '@/common/pay'
import { $api } from '@/project/api'
import type { Id } from '@/project/records/common'

/** Paid (some or all, with what to tell), failed, or given up by the user, who needs no question then. */
export type Outcome = { kind: 'paid'; text?: string } | { kind: 'failed' } | { kind: 'stopped' }

/** One call an order, all at once. */
export async function payByWallet(ids: Id[]): Promise<Outcome> {
  const type = config.projectPlatform()
  const replies = await Promise.allSettled(
    ids.map((order_id) => $api.order.payOrderByWallet({ type, order_id, is_set_df_remark: '' })),
  )
  const paid = replies.filter(({ status }) => status === 'fulfilled').length
  if (!paid) return { kind: 'failed' }
  const failed = ids.length - paid
  const text = failed ? `当前订单支付成功 ${paid}单  支付失败 ${failed}单` : '当前所有订单全部支付成功！'
  return { kind: 'paid', text }
}

const CANCELLED: PaymentFailure['status'] = -101

export async function payByAlipay(ids: Id[], page: Pick<Page, 'isOpen'>): Promise<Outcome> {
  let order: { form_data: string }
  try {
    const return_url = config.getMobileWeb('/pages/order/payOrder/payOrder?isPay=1')
    order = (
      await $api.order.payOrderByAlipay({ order_ids: ids, type: config.projectPlatform(), return_url })
    ).data
  } catch (thrown) {
    if (!(thrown instanceof Error)) return { kind: 'failed' }
    showError(`支付宝调用失败${thrown.message}`)
    return { kind: 'stopped' }
  }
  // Whoever has left meanwhile is not sent to Alipay.
  if (!page.isOpen) return { kind: 'stopped' }
  return pay.paymentWay(payType.alipay, order).then(
    (): Outcome => ({ kind: 'paid' }),
    ({ msg, status }: PaymentFailure): Outcome => {
      showError(msg)
      return { kind: status === CANCELLED ? 'stopped' : 'failed' }
    },
  )
}
