/*
 * Loads two sets of numbers side by side into shared refs and uses the login token to keep
 * accounts apart. `reloadCounts` notes the token, empties the refs if it differs from the last
 * one, and hands it to both loads. Each load compares it with the present token once its answer is
 * there, and drops the answer if they differ.
 */
import { ref } from 'vue'
import { $api } from '@/project/api'
import { orderStatus } from '@/project/records/order'
import { $user } from '@/project/user'

export type Counts = Partial<
  Record<'waitPay' | 'waitDelivery' | 'reflist' | 'saletask' | 'lanckinfo' | 'exception', number>
>
type GoodsStates = Awaited<ReturnType<typeof $api.user.loadOrderNoticeCount>>['data']['deliver_num_data']

/** The numbers on the badges, and the unshipped orders by the state of their goods. A failure keeps the last ones. */
export function useCounts() {
  const counts = ref<Counts>({})
  const goodsStates = ref<GoodsStates>([])
  /** The login that the numbers belong to. */
  let owner = ''

  async function loadOrders(token: string): Promise<void> {
    const { data } = await $api.user.loadOrderNoticeCount()
    if (token !== $user.getToken()) return
    for (const { status, order_num } of data.order_num_data) {
      if (status === orderStatus.unpaid) counts.value.waitPay = order_num
      if (status === orderStatus.unshipped) counts.value.waitDelivery = order_num
    }
    goodsStates.value = data.deliver_num_data
    $user.saveOrderMenus(data.deliver_num_data)
  }

  async function loadAfterSales(token: string): Promise<void> {
    const { reflist, saletask, lanckinfo, exception } = (await $api.user.loadRefundNoticeCount()).data
    if (token === $user.getToken()) Object.assign(counts.value, { reflist, saletask, lanckinfo, exception })
  }

  function reloadCounts(): void {
    const token = $user.loginStatus() ? $user.getToken() : ''
    // A logout is a change as well: the token is then '', so the old numbers go and nothing is
    // loaded.
    if (token !== owner) {
      owner = token
      counts.value = {}
      goodsStates.value = []
    }
    // Each load swallows its own failure, so the other can still fill in its numbers.
    if (token) for (const load of [loadOrders, loadAfterSales]) load(token).catch(() => {})
  }

  return { counts, goodsStates, reloadCounts }
}
