import { computed, reactive, shallowRef, toRefs, watch } from 'vue'
import { pageState } from '@/common/pageState'
import type { Page } from '@/composables/usePage'
import { usePagedList, type PagedList } from '@/composables/usePagedList'
import { useRowSelection } from '@/composables/useRowSelection'
import { onAppEvent, onShow } from '@/platform'
import { $api } from '@/project/api'
import { isBeingOrdered } from '@/project/ordering'
import { isSameId } from '@/project/records/common'
import { linesOf, type PtOrderGoodsItem, type PtOrderItem } from '@/project/records/platformOrder'
import type { OrderShop } from '@/project/records/platformShop'
import { bindAutomatically } from './bindAutomatically'
import { prepareRow } from './rows'
import {
  applyChanges,
  discardChanges,
  markOrdered,
  markUnanswered,
  partlyOrderedRows,
  type SellerChanges,
} from './sellerChanges'
import { useOrderFilter } from './useOrderFilter'
import { useOrderShops } from './useOrderShops'

const PAGE_SIZE = 30

export type OrderList = ReturnType<typeof useOrderList>

/** The orders of the user's shops on one platform, with the seller's changes. `pt_id` is the platform's code. */
export function useOrderList(page: Page<'/pages/e-commerce/dropshipping/order/order'>, pt_id: string) {
  const platform = Number(pt_id)
  const { filter, params } = useOrderFilter(platform, reload)
  const { shops, chosenShops, isLoadOver, isChosen } = useOrderShops(page, pt_id, () => serverList.reload())

  const changes = shallowRef<SellerChanges>({})
  /** The seller's changes and ticks when a reload began. They are dropped once its rows have arrived. */
  let beforeReload: { changes: SellerChanges; ticks: (string | number)[] } | undefined
  let lastTotal = 0

  const serverList = usePagedList(
    page,
    async ({ pageNo }) => {
      if (serverList.loading === 'reload' || serverList.loading === 'pull')
        beforeReload = { changes: changes.value, ticks: selection.keys }
      const shop_id = chosenShops.value?.map(({ id }) => id).join(',')
      const { rows, total } = await $api.order.loadDropShippingOrderList({
        page: pageNo,
        limit: PAGE_SIZE,
        pt_id,
        ...params.value,
        ...(shop_id && { shop_id }),
      })
      return { rows: rows.map((row) => prepareRow(row, platform)), total }
    },
    {
      pageSize: PAGE_SIZE,
      onSuccess({ rows, total, pageNo }) {
        discardBeforeReload(rows)
        // Orders have left the server's list, so others have moved up into the pages that are already loaded.
        if (pageNo > 1 && total < lastTotal) serverList.refresh()
        lastTotal = total
        if (Number(page.query.skugl) === 1) bindLines(rows)
      },
      onError: () => (beforeReload = undefined),
    },
  )

  const showsSuspended = computed(() => Number(params.value.daifa_status) !== 0)
  const unchangedRows = computed(() => {
    const partlyOrdered = showsSuspended.value ? [] : partlyOrderedRows(changes.value, serverList.rows)
    return [...partlyOrdered.filter(({ s_id }) => isChosen(s_id)), ...serverList.rows]
  })
  const list = reactive({
    ...toRefs(serverList),
    rows: computed(() => applyChanges(unchangedRows.value, changes.value)),
  }) as PagedList<PtOrderItem>
  const selection = useRowSelection(list, (row) => row.key)
  watch(() => list.rows, selection.dropGone)

  function discardBeforeReload(rows: PtOrderItem[]): void {
    if (!beforeReload) return
    changes.value = discardChanges(changes.value, beforeReload.changes, rows, isBeingOrdered)
    selection.drop(beforeReload.ticks)
    beforeReload = undefined
  }

  function bindLines(rows: PtOrderItem[]): void {
    // Reactive, so that the list shows the goods when they are found.
    for (const row of reactive(rows))
      for (const line of linesOf(row)) void bindAutomatically(pt_id, row.s_id, line)
  }

  /** If the row is ticked, the new rows that result from the change are ticked too. */
  function changeRow(row: PtOrderItem, change: (changes: SellerChanges) => SellerChanges): void {
    const isTicked = selection.has(row)
    const formerKeys = new Set(list.rows.map(({ key }) => key))
    changes.value = change(changes.value)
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

  function chooseShops(chosen: OrderShop[]): void {
    chosenShops.value = chosen
    reload()
  }

  reload()
  onShow(() => void (isLoadOver.value && shops.refresh()))
  onAppEvent('platformOrderSubmitted', (row) => void (changes.value = markOrdered(changes.value, row)))
  onAppEvent('platformOrderUnanswered', (row) => void (changes.value = markUnanswered(changes.value, row)))
  onAppEvent('ordersCreated', () => serverList.started && serverList.refresh())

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
    /** After a change on the server: the reply to a list request under way may not contain it yet. */
    replaceLateReply: () => serverList.loading && serverList.refresh(),
    chooseShops,
  }
}
