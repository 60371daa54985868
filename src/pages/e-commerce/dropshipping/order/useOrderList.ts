import { computed, reactive, shallowRef, toRefs, watch } from 'vue'
import { pageState } from '@/common/pageState'
import type { Page } from '@/composables/usePage'
import { usePagedList, type PagedList } from '@/composables/usePagedList'
import { useRowSelection } from '@/composables/useRowSelection'
import { onAppEvent, onShow } from '@/platform'
import { $api } from '@/project/api'
import { isSameId } from '@/project/records/common'
import { orderStatus } from '@/project/records/order'
import { linesOf, type PtOrderGoodsItem, type PtOrderItem } from '@/project/records/platformOrder'
import type { OrderShop } from '@/project/records/platformShop'
import { bindAutomatically } from './bindAutomatically'
import { orderKey, prepareRow } from './rows'
import { applyChanges, changesAfter, markSent, partlyOrderedRows, type SellerChanges } from './sellerChanges'
import { usePlatformOrderFilter } from './usePlatformOrderFilter'
import { useOrderShops } from './useOrderShops'

const PAGE_SIZE = 30
/** Orders are made at the prices of the rows, which change from day to day. */
const FRESH_MS = 60 * 60 * 1000

const linesIn = (rows: PtOrderItem[]): number => rows.flatMap(linesOf).length

export type OrderList = ReturnType<typeof useOrderList>

/** The orders of the user's shops on one platform, with the seller's changes. `pt_id` is the platform's code. */
export function useOrderList(page: Page<'/pages/e-commerce/dropshipping/order/order'>, pt_id: string) {
  const platform = Number(pt_id)
  const { filter, params } = usePlatformOrderFilter(platform, reload)
  const { shops, chosenShops, isLoadOver, isChosen } = useOrderShops(page, pt_id, () => serverList.reload())

  const changes = shallowRef<SellerChanges>([])
  /** The latest row of each order, by `orderKey`. */
  const lastListed = new Map<string, PtOrderItem>()
  let loadedAt = 0

  const serverList = usePagedList(
    page,
    async ({ pageNo }) => {
      const isReload = serverList.loading === 'reload' || serverList.loading === 'pull'
      const before = changes.value
      const ticks = selection.keys
      const shop_id = chosenShops.value?.map(({ id }) => id).join(',')
      const reply = await $api.order.loadDropShippingOrderList({
        page: pageNo,
        limit: PAGE_SIZE,
        pt_id,
        ...params.value,
        ...(shop_id && { shop_id }),
      })
      const rows = reply.rows.map((row) => prepareRow(row, platform))
      changes.value = changesAfter({ rows, before, isReload }, changes.value)
      if (isReload) selection.drop(ticks)
      return { rows, total: reply.total }
    },
    {
      pageSize: PAGE_SIZE,
      onSuccess({ rows, pageNo }) {
        for (const row of serverList.rows)
          for (const order_sn of row.orders) lastListed.set(orderKey(row.s_id, order_sn), row)
        // Orders placed or suspended here have left the server's list, and others have moved up into the pages that are
        // already loaded. If as many new ones have come, the total doesn't show it.
        if (pageNo > 1 && linesIn(list.rows) < linesIn(unchangedRows.value)) serverList.refresh()
        if (pageNo === 1) loadedAt = Date.now()
        if (Number(page.query.skugl) === 1) bindLines(rows)
      },
    },
  )

  const showsSuspended = computed(() => Number(params.value.daifa_status) !== 0)
  const unchangedRows = computed(() => {
    const partlyOrdered = partlyOrderedRows(changes.value, serverList.rows, lastListed)
    const shown = showsSuspended.value ? [] : partlyOrdered.filter(({ s_id }) => isChosen(s_id))
    return [...shown, ...serverList.rows]
  })
  const list = reactive({
    ...toRefs(serverList),
    rows: computed(() => applyChanges(unchangedRows.value, changes.value)),
  }) as PagedList<PtOrderItem>
  const selection = useRowSelection(list, (row) => row.key)
  watch(() => list.rows, selection.dropGone)

  function bindLines(rows: PtOrderItem[]): void {
    // Reactive, so that the list shows the goods when they are found.
    for (const row of reactive(rows))
      for (const line of linesOf(row)) void bindAutomatically(pt_id, row.s_id, line)
  }

  const addChanges = (added: SellerChanges): void => void (changes.value = [...changes.value, ...added])

  /** If the row is ticked, the new rows that result from the change are ticked too. */
  function changeRow(row: PtOrderItem, change: SellerChanges): void {
    const isTicked = selection.has(row)
    const formerKeys = new Set(list.rows.map(({ key }) => key))
    addChanges(change)
    if (isTicked) list.rows.filter(({ key }) => !formerKeys.has(key)).forEach(selection.toggle)
  }

  /** All lines that sell the same SKU in the same shop. */
  const linesOfSameSku = ({ s_id }: PtOrderItem, { goods_id, sku_id }: PtOrderGoodsItem) =>
    unchangedRows.value
      .filter((row) => isSameId(row.s_id, s_id))
      .flatMap(linesOf)
      .filter((line) => isSameId(line.goods_id, goods_id) && isSameId(line.sku_id, sku_id))

  function reload(): void {
    if (!pt_id) return void (page.pageStatus = pageState.dataError)
    // The first orders load after the shops.
    if (!isLoadOver.value) return void shops.reload()
    void shops.refresh()
    serverList.reload()
  }

  /** After a change on the server: the reply to a list request under way may not contain it yet. */
  const replaceLateReply = (): void => void (serverList.loading && serverList.refresh())
  const refreshIfStarted = (): void => void (serverList.started && serverList.refresh())

  function chooseShops(chosen: OrderShop[]): void {
    chosenShops.value = chosen
    reload()
  }

  reload()
  onShow(() => {
    if (isLoadOver.value) void shops.refresh()
    const isOld = loadedAt && Date.now() - loadedAt > FRESH_MS
    if (isOld && !serverList.loading) serverList.refresh({ mask: true })
  })
  onAppEvent('platformOrderSubmitted', (row) => addChanges(markSent(row, 'done')))
  onAppEvent('platformOrderUncertain', (row) => addChanges(markSent(row, 'uncertain')))
  onAppEvent('ordersCreated', refreshIfStarted)
  // The rows stay, but their orders start with the new options.
  onAppEvent('shopOrderConfigChanged', ({ shop_id, config }) => {
    for (const row of [...lastListed.values(), ...serverList.rows])
      if (isSameId(row.s_id, shop_id)) row.df_config = { ...row.df_config, ...config }
    replaceLateReply()
  })
  // The platform orders of a cancelled order are listed again.
  onAppEvent('updateOrderStatusNotification', ({ new_status }) => {
    if (new_status === orderStatus.cancelled) refreshIfStarted()
  })

  return {
    list,
    selection,
    shops,
    filter,
    isLoadOver,
    chosenShops,
    showsSuspended,
    /** In the order of the list. */
    selectedRows: () => list.rows.filter((row) => selection.has(row) && !row.is_gq),
    changeRow,
    linesOfSameSku,
    reload,
    replaceLateReply,
    chooseShops,
  }
}
