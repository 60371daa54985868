import { showMessage } from '@/common/feedback'
import type { Page } from '@/composables/usePage'
import { appEvents } from '@/platform'
import { $api } from '@/project/api'
import { isBeingOrdered, whileOrdering } from '@/project/beingOrdered'
import { ORDERED_BEFORE, type ManualOrderBody } from '@/project/records/newOrder'
import { platformCode } from '@/project/records/platforms'
import { store, type SentAttempt } from '@/project/store'
import { $user } from '@/project/user'
import { siteMark } from './core/siteNames'
import { mayBeCreated } from './core/submission'
import { contentSent } from './core/unanswered'
import { confirmHolidays, useCreation } from './core/useCreation'
import type { Refusal } from './core/useSending'
import type { useSubmission } from './core/useSubmission'
import {
  cartLineIds,
  manualOrderBody,
  sharedNumbers,
  type ManualDraft,
  type ManualOrder,
} from './manualOrder'

/** The same for an order that the user fills in anew on another page, even with other options. */
const subjectOf = (order: ManualOrder): string =>
  `${$user.accountId()} order ${contentSent(manualOrderBody(order))}`

function isAbout(order: ManualOrder): (attempt: SentAttempt) => boolean {
  const subject = subjectOf(order)
  return (attempt) => attempt.subject === subject
}

/** Creates manual orders, and deletes their lines from the cart. */
export function useManualCreation(
  page: Page,
  { dataList: orders, loadCourierInfoByArea }: ReturnType<typeof useSubmission<ManualDraft>>,
) {
  async function prepare(notCreated: ManualOrder[]): Promise<boolean> {
    if (!notCreated.every((order) => order.province_id)) {
      showMessage('请设置收货地址！')
      return false
    }
    await loadCourierInfoByArea()
    // An earlier page has sent this order without a reply, so the user is asked first.
    for (const order of notCreated) {
      const sent = store.state.unanswered.filter(isAbout(order)).flatMap(({ text }) => text ?? [])
      if (sent.length) order.unanswered ??= sent
    }
    return confirmHolidays(page, notCreated)
  }

  function validate(order: ManualOrder, all: ManualOrder[]): string {
    if (order.paitai === platformCode.douyin && !order.one_order_sn.trim())
      return `\`${order.site_name}\`订单来源为”抖音“，需填写正确的来源单号！`
    if (order.config_info.courierItem) return ''
    return `${all.length > 1 ? siteMark(order) : ''}请选择快递公司！`
  }

  /** If this fails, the lines stay in the cart, which then asks before they are ordered again. */
  async function deleteCartLines(order: ManualOrder): Promise<void> {
    const c_id = cartLineIds(order)
    if (!c_id.length) return
    await $api.shopCart.deleteNew({ c_id }).catch(() => store.addOrderedLines(c_id))
    appEvents.emit('cartLinesOrdered', c_id)
  }

  /** Asks whether to send the orders again whose source number has been used before. */
  async function confirmRepeatedNumbers(refusals: Refusal<ManualOrder>[]): Promise<ManualOrder[]> {
    const repeated = refusals
      .filter(({ error }) => error.msg.includes(ORDERED_BEFORE))
      .map(({ order }) => order)
    if (!repeated.length) return []
    for (const order of repeated)
      order.order_error_msg = `来源单号: ${order.one_order_sn} 已有生成待处理的订单，请确认是否忽略下单，避免重复下单的情况。`

    const answer = await page.confirm({
      title: '下单异常',
      content:
        '检测到当前要下单填写的来源订单已经设置过代发，请检查是否单号正确避免重复下单！\n 如：需进行补单或者其他特殊情况需要下单, 请点击’继续下单‘',
      cancelText: '跳过',
      confirmText: '继续下单',
    })
    if (answer !== 'confirm') return []
    for (const order of repeated) order.repeated_sn = order.one_order_sn
    return repeated
  }

  const deletions: Promise<void>[] = []
  const create = useCreation<ManualOrder, ManualOrderBody>(page, {
    prepare,
    validate,
    body: manualOrderBody,
    send: (body) =>
      $api.order.createOrder({ ...body, no_check_order_sn_list: sharedNumbers(body, orders.value) }),
    onCreated(order) {
      store.forgetUnanswered(isAbout(order))
      deletions.push(deleteCartLines(order))
    },
    onUnanswered(order) {
      // Before cart lines are ordered again, the cart asks.
      if (!cartLineIds(order).length)
        store.addUnanswered({ subject: subjectOf(order), text: order.unanswered?.at(-1) })
    },
    ordersToRetry: confirmRepeatedNumbers,
  })
  return async (next: 'list' | 'payment'): Promise<void> => {
    const subjects = orders.value.filter((order) => !cartLineIds(order).length).map(subjectOf)
    // A page that the user has left may still be sending the same order. For cart lines, the cart has checked it.
    if (subjects.some(isBeingOrdered)) return showMessage('订单正在提交，请稍候！')
    await whileOrdering([...orders.value.flatMap(cartLineIds), ...subjects], async () => {
      await create(orders.value, next)
      await Promise.all(deletions)
      store.addOrderedLines(orders.value.filter(mayBeCreated).flatMap(cartLineIds))
    })
  }
}
