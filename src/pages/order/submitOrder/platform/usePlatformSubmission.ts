/*
 * Joins the state of `useSubmission` with the sending of `useCreation` for orders made from
 * platform orders. `showOrders` has to fill the page first, because `submit` sends what is in its
 * `dataList`. The page passes its own steps for preparing, validating and building the request,
 * and the shared checks of region and courier are wrapped around them. The outcome of each order
 * is announced through `appEvents`.
 */
import { ref } from 'vue'
import { requestError } from '@/common/errors'
import type { Page } from '@/composables/usePage'
import { appEvents } from '@/platform'
import { $api } from '@/project/api'
import { whileOrdering } from '@/project/beingOrdered'
import { ORDERED_BEFORE, type PlatformOrderBody } from '@/project/records/newOrder'
import type { Offer } from '../core/offer'
import { hasRegion, type SubmissionKind, type SubmissionOrder } from '../core/submission'
import { useCreation } from '../core/useCreation'
import { useSubmission } from '../core/useSubmission'
import type { PlatformDraft } from './platformOrders'
import { matchRegions, NO_MATCH } from './regions'

export interface PlatformSteps<Order> {
  /**
   * Runs after the regions and prices have been loaded. Its result becomes that of the whole
   * preparation, and a page without this step counts as true.
   */
  prepare?: (orders: Order[]) => Promise<boolean>
  /** What the order lacks apart from its courier, '' when nothing. */
  validate?: (order: Order) => string
  /**
   * Called only for an order that has its region, so it needn't check that again.
   */
  body: (order: Order) => PlatformOrderBody
}

/** What the drop-shipping page and the gift page have in common. */
export function usePlatformSubmission<Draft extends PlatformDraft>(
  page: Page,
  kind: SubmissionKind,
  steps: PlatformSteps<Draft & SubmissionOrder>,
) {
  type Order = Draft & SubmissionOrder

  const submission = useSubmission<Draft>(page, kind)
  const isLoadOver = ref(false)

  /** The cards appear when the couriers' prices have been loaded. */
  async function showOrders(offer: Offer, drafts: Draft[]): Promise<void> {
    // Hides the cards of an earlier call while the new prices load. After a failure it stays
    // false.
    isLoadOver.value = false
    submission.setOrders(offer, drafts, (draft) => draft.df_config ?? {})
    // Must follow `setOrders`, since it loads prices for the orders that are on the page by then.
    const failure = await submission.loadCourierInfoByArea()
    if (failure) return void (page.pageStatus = failure.status)
    isLoadOver.value = true
  }

  async function prepare(orders: Order[]): Promise<boolean> {
    // The region comes before the prices, which depend on it. An order that still has no match
    // doesn't stop the others here; `body` refuses it.
    if (!orders.every(hasRegion)) {
      page.showLoading()
      await matchRegions(orders)
    }
    await submission.loadCourierInfoByArea()
    return steps.prepare?.(orders) ?? true
  }

  const create = useCreation<Order, PlatformOrderBody>(page, {
    prepare,
    validate: (order) =>
      order.config_info.courierItem ? (steps.validate?.(order) ?? '') : '当前有订单未选择快递公司！',
    nameOf: (order) => `\`${order.one_order_sn || order.orders.join(',')}\``,
    partialDialog: {
      title: '下单提示',
      content: '检测到部分订单无法下单，请问是否先继续操作可下单订单进行下单？',
      cancelText: '修改订单',
      confirmText: '继续下单',
    },
    body(order) {
      if (!hasRegion(order)) throw requestError(NO_MATCH)
      return steps.body(order)
    },
    send: (body) => $api.order.createDropShippingOrder(body),
    onCreated: (order) => appEvents.emit('platformOrderSubmitted', order),
    onUnanswered: (order) => appEvents.emit('platformOrderUncertain', order),
    // None is sent again. The list loads anew, to show what is left of those that were ordered elsewhere.
    async ordersToRetry(refusals) {
      // The message may hold more than this text, so it is searched for it.
      const repeated = refusals.filter(({ error }) => error.msg.includes(ORDERED_BEFORE))
      for (const { order } of repeated) appEvents.emit('platformOrderUncertain', order)
      // Sent once, after the events of the single orders.
      if (repeated.length) appEvents.emit('ordersCreated')
      return []
    },
  })

  function submit(): Promise<void> {
    const orders = submission.dataList.value
    // A merged order brings in the numbers of all its platform orders, so each of them is marked
    // as being ordered.
    const numbers = orders.flatMap((order) => order.orders)
    return whileOrdering(numbers, () => create(orders, 'payment'))
  }

  return { submission, isLoadOver, showOrders, submit }
}
