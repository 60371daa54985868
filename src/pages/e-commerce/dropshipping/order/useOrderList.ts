import { computed, reactive, shallowRef, toRefs, watch } from 'vue'
import { pageState } from '@/common/pageState'
import { useLoad } from '@/composables/useLoad'
import { type Page } from '@/composables/usePage'
import { usePagedList, type PagedList } from '@/composables/usePagedList'
import { useRowSelection } from '@/composables/useRowSelection'
import { isBeingOrdered } from '@/pages/shopCart/ordering'
import { onAppEvent, onShow } from '@/platform'
import { $api } from '@/project/api'
import { isSameId } from '@/project/records/common'
import { linesOf, type PtOrderGoodsItem, type PtOrderItem } from '@/project/records/platformOrder'
import type { OrderShop } from '@/project/records/platformShop'
import { $user } from '@/project/user'
import { noShopsDialog } from '../noShops'
import { bindingSiteCode, prepare, takeBinding } from './rows'
import {
  forget,
  halfOrdered,
  layOver,
  markOrdered,
  markUnanswered,
  type SellerChanges,
} from './sellerChanges'
import { useOrderFilter } from './useOrderFilter'

const PAGE_SIZE = 30

/** `sync` tells how pulling its orders has ended, until the next list of shops comes. */
export type ListedShop = OrderShop & { sync?: { error?: string } }

export type OrderList = ReturnType<typeof useOrderList>

/** The shops of one platform and their orders. `pt_id` is its code as the query gave it. */
export function useOrderList(page: Page<'/pages/e-commerce/dropshipping/order/order'>, pt_id: string) {
  const platform = Number(pt_id)
  const sites = $user.getSites() ?? []
  const { filter, params } = useOrderFilter(platform, reload)

  /** An empty list means all shops; missing until the shops have come. */
  const chosenShops = shallowRef<OrderShop[]>()
  const shops = useLoad<ListedShop[]>(
    null,
    async () =>
      (await $api.order.loadDropShippingPlatformShoprList({ pt_id, is_order_num: 1, sq_type: 2 })).data,
    {
      immediate: false,
      onSuccess: (arrived) => (chosenShops.value ? keepChoice(arrived, chosenShops.value) : begin(arrived)),
      // A later failure leaves the seller his orders.
      onError({ status }) {
        if (!shops.data) page.pageStatus = status
      },
    },
  )
  const isLoadOver = computed(() => shops.data !== undefined)

  function begin(arrived: ListedShop[]): void {
    chosenShops.value = arrived.filter((shop) => shop.is_default_order === 1)
    page.pageStatus = 1
    if (arrived.length) received.reload()
    else void page.alert(noShopsDialog(pt_id)).then(() => page.close())
  }

  function keepChoice(arrived: ListedShop[], chosen: OrderShop[]): void {
    const wereAllChosen = arrived.length <= chosen.length
    chosenShops.value = arrived.filter(
      (shop) => wereAllChosen || chosen.some(({ id }) => isSameId(id, shop.id)),
    )
  }

  const changes = shallowRef<SellerChanges>({})
  /** What the seller had changed and ticked when he asked for the server's rows. They replace it once they come. */
  let replaced: { changes: SellerChanges; ticks: (string | number)[] } | undefined
  let lastTotal = 0

  const received = usePagedList(
    page,
    async ({ pageNo }): Promise<{ data: PtOrderItem[]; count: number }> => {
      if (received.loading === 'reload' || received.loading === 'pull')
        replaced = { changes: changes.value, ticks: selection.keys }
      const shop_id = chosenShops.value?.map(({ id }) => id).join(',')
      const { data, count } = await $api.order.loadDropShippingOrderList({
        page: pageNo,
        limit: PAGE_SIZE,
        pt_id,
        ...params.value,
        ...(shop_id && { shop_id }),
      })
      return { data: data.map((row) => prepare(row, platform)), count }
    },
    {
      pageSize: PAGE_SIZE,
      onSuccess({ rows, total, pageNo }) {
        if (replaced) forgetReplaced(rows, replaced)
        // Rows have left the server's list, and as many have moved up into the pages shown.
        if (pageNo > 1 && total < lastTotal) received.refresh()
        lastTotal = total
        if (Number(page.query.skugl) !== 1) return
        for (const row of reactive(rows)) for (const line of linesOf(row)) void bindAutomatically(row, line)
      },
      onError: () => (replaced = undefined),
    },
  )

  const showsSuspended = computed(() => Number(params.value.daifa_status) !== 0)
  const isShopShown = ({ s_id }: PtOrderItem): boolean =>
    !chosenShops.value?.length || chosenShops.value.some(({ id }) => isSameId(id, s_id))
  /** The rows without the seller's changes. */
  const plainRows = computed(() => [
    ...(showsSuspended.value ? [] : halfOrdered(changes.value, received.rows).filter(isShopShown)),
    ...received.rows,
  ])
  /** The list as the seller has arranged it. */
  const list = reactive({
    ...toRefs(received),
    rows: computed(() => layOver(plainRows.value, changes.value)),
  }) as PagedList<PtOrderItem>
  const selection = useRowSelection(list, (row) => row.key)
  watch(() => list.rows, selection.dropGone)

  function forgetReplaced(rows: PtOrderItem[], former: NonNullable<typeof replaced>): void {
    replaced = undefined
    changes.value = forget(changes.value, former.changes, rows, isBeingOrdered)
    selection.drop(former.ticks)
  }

  /** The rows that come out of a ticked one are ticked too. */
  function change(row: PtOrderItem, edit: (changes: SellerChanges) => SellerChanges): void {
    const isTicked = selection.has(row)
    const former = new Set(list.rows.map(({ key }) => key))
    changes.value = edit(changes.value)
    if (isTicked) list.rows.filter(({ key }) => !former.has(key)).forEach(selection.toggle)
  }

  /** A failure leaves the line for the user to bind. */
  async function bindAutomatically({ s_id }: PtOrderItem, line: PtOrderGoodsItem): Promise<void> {
    const isUnbound = () => line.gl_info.bind_status === 0
    if (!isUnbound()) return
    const code = bindingSiteCode(line, sites) ?? $user.currentSite()?.site_code
    const body = {
      gl_type: 'gl_info',
      pt_id,
      shop_id: s_id,
      goods_id: line.goods_id,
      sku_id: line.sku_id,
    } as const
    const reply = await $api.order.systemMateDropShippingOrderGoodsBind(body, code).catch(() => undefined)
    if (!reply || !isUnbound()) return
    takeBinding(line, reply.data.gl_info)
    if (reply.data.gl_info.length)
      line.gl_info.goods_site_info ??= sites.find(({ site_code }) => site_code === code)
  }

  /** The server's records of the lines that sell the same SKU in the same shop. */
  const linesLike = ({ s_id }: PtOrderItem, { goods_id, sku_id }: PtOrderGoodsItem): PtOrderGoodsItem[] =>
    plainRows.value
      .filter((row) => isSameId(row.s_id, s_id))
      .flatMap(linesOf)
      .filter((line) => isSameId(line.goods_id, goods_id) && isSameId(line.sku_id, sku_id))

  function reload(): void {
    if (!pt_id) return void (page.pageStatus = pageState.dataError)
    if (!isLoadOver.value) return void shops.reload()
    void shops.refresh()
    received.reload()
  }

  function chooseShops(chosen: OrderShop[]): void {
    chosenShops.value = chosen
    reload()
  }

  reload()
  onShow(() => void (isLoadOver.value && shops.refresh()))
  onAppEvent('platformOrderSubmitted', (row) => void (changes.value = markOrdered(changes.value, row)))
  onAppEvent('platformOrderUnanswered', (row) => void (changes.value = markUnanswered(changes.value, row)))
  onAppEvent('ordersCreated', () => received.started && received.refresh())

  return {
    list,
    selection,
    shops,
    filter,
    isLoadOver,
    chosenShops,
    showsSuspended,
    /** In the order of the list. */
    selected: () => list.rows.filter((row) => selection.has(row) && !row.is_gq),
    change,
    linesLike,
    reload,
    /** A reply that is still under way may not know yet what the server has just been told. */
    dropLateReply: () => received.loading && received.refresh(),
    chooseShops,
  }
}
