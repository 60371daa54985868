/*
 * Fills shared refs from two independent requests, one for orders and one for after-sales.
 * `reloadCounts` starts both if the user is logged in. Each load draws its own `isLatest` check
 * before it sends and asks it once the answer is there; an answer that fails the check changes
 * nothing. A logout event empties both refs.
 */
import { ref } from 'vue'
import { onAppEvent } from '@/platform'
import { $api } from '@/project/api'
import { orderStatus } from '@/project/records/order'
import { $user } from '@/project/user'

export type Counts = Partial<
  Record<'waitPay' | 'waitDelivery' | 'reflist' | 'saletask' | 'lanckinfo' | 'exception', number>
>
type GoodsStates = Awaited<ReturnType<typeof $api.user.loadOrderNoticeCount>>['data']['deliver_num_data']

/** The numbers on the badges, and how many unshipped orders have goods in which state. A failed load keeps the last ones. */
export function useCounts() {
  const counts = ref<Counts>({})
  const goodsStates = ref<GoodsStates>([])
  const orderAnswers = $user.latestAnswers()
  const afterSalesAnswers = $user.latestAnswers()

  async function loadOrders(): Promise<void> {
    const isLatest = orderAnswers()
    const { data } = await $api.user.loadOrderNoticeCount()
    if (!isLatest()) return
    for (const { status, order_num } of data.order_num_data) {
      if (status === orderStatus.unpaid) counts.value.waitPay = order_num
      if (status === orderStatus.unshipped) counts.value.waitDelivery = order_num
    }
    goodsStates.value = data.deliver_num_data
    $user.saveOrderMenus(data.deliver_num_data)
  }

  async function loadAfterSales(): Promise<void> {
    const isLatest = afterSalesAnswers()
    const { reflist, saletask, lanckinfo, exception } = (await $api.user.loadRefundNoticeCount()).data
    // Writes only its own four keys, so the two loads can finish in either order without touching
    // each other's numbers.
    if (isLatest()) Object.assign(counts.value, { reflist, saletask, lanckinfo, exception })
  }

  function reloadCounts(): void {
    if ($user.loginStatus()) for (const load of [loadOrders, loadAfterSales]) load().catch(() => {})
  }

  // Needed because `reloadCounts` does nothing without a login and so would leave the old numbers
  // standing.
  onAppEvent('loginStatusUpdate_logout', () => {
    counts.value = {}
    goodsStates.value = []
  })

  return { counts, goodsStates, reloadCounts }
}
