import { computed, reactive, ref, shallowRef } from 'vue'
import { daysAgo } from '@/common/date'
import { useLoad } from '@/common/load'
import { pageState, type Page } from '@/common/mixin'
import { platformCode } from '@/common/platformHelper'
import { ALL, useFilter } from '@/components/zrview-ui/filter/useFilter'
import { usePagedList } from '@/components/zrview-ui/libs/pagedList'
import { onAppEvent, onShow } from '@/platform'
import { $api } from '@/project/api'
import { isSameId } from '@/project/records/common'
import { linesOf, type PtOrderGoodsItem, type PtOrderItem } from '@/project/records/platformOrder'
import type { OrderShop } from '@/project/records/platformShop'
import { $user } from '@/project/user'
import { noShopsDialog } from '../noShops'
import { bindingSiteCode, prepare, takeBinding } from './rows'

const PAGE_SIZE = 30
const DAYS = 90

/** A shop with what its sheet keeps, until the next list of shops comes. */
export type ListedShop = OrderShop & { isSelect?: boolean; sync?: { error?: string } }

/** Options whose values count up from `first`, as texts. */
const numbered = (first: number, ...titles: string[]) =>
  titles.map((title, at) => ({ title, value: String(first + at) }))

function useOrderFilter(platform: number, confirm: () => void) {
  const isDouyin = platform === platformCode.douyin
  const isTikTok = platform === platformCode.tiktok
  const kind = 'picker'
  const filter = useFilter(
    [
      {
        kind,
        key: 'daifa_status',
        label: '是否挂起:',
        options: [...numbered(0, '未挂起'), ...numbered(2, '已挂起')],
      },
      {
        kind,
        key: 'is_group_order',
        label: '是否合单:',
        options: numbered(0, '否', '是').reverse(),
        when: !isTikTok,
      },
      { kind, key: 'is_buyer_remark', label: '买家留言:', options: numbered(0, '全部', '是', '否') },
      { kind, key: 'is_seller_words', label: '卖家备注:', options: [ALL, ...numbered(0, '是', '否')] },
      { kind, key: 'goods_num_type', label: '商品数量:', options: numbered(0, '全部', '单件', '多件') },
      {
        kind,
        key: 'deliverTimeType',
        label: '剩余发货时间:',
        options: [ALL, ...numbered(1, '24小时内发货', '48小时内发货', '超时发货')],
        when: isDouyin,
      },
      {
        kind,
        key: 'createTimeOrder',
        label: '订单排序:',
        options: [
          ALL,
          ...numbered(0, '下单时间大到小', '下单时间小到大', '支付金额大到小', '支付金额小到大'),
        ],
        when: isDouyin,
      },
      {
        kind,
        key: 'orderStatus',
        label: '订单状态:',
        options: [{ ...ALL, value: undefined }, ...numbered(0, '待发货', '已发货')],
        when: isTikTok,
      },
      { kind: 'text', key: 'order_sn', label: '订单号:', placeholder: '请输入查找的快递单号' },
      { kind: 'text', key: 'goods_id', label: '商品ID:', placeholder: '请输入平台商品ID,多个ID以逗号隔开' },
      { kind: 'days', key: 'create_time', label: '创建时间:', min: daysAgo(DAYS), maxRange: DAYS },
    ],
    { confirm },
  )
  const atStart = { is_group_order: isTikTok ? 0 : 1, daifa_status: 0 }
  return {
    filter,
    params: computed(() => (filter.params.daifa_status === undefined ? atStart : filter.params)),
  }
}

export type OrderList = ReturnType<typeof useOrderList>

/** The shops of one platform and their orders. `pt_id` is its code as the query gave it. */
export function useOrderList(page: Page<'/pages/e-commerce/dropshipping/order/order'>, pt_id: string) {
  const platform = Number(pt_id)
  const sites = $user.getSites() ?? []
  const isLoadOver = ref(false)
  /** None means all. */
  const chosenShops = shallowRef<OrderShop[]>([])
  const { filter, params } = useOrderFilter(platform, reload)
  /** Rows that splits have added: they must not make the list end before the server's last row. */
  let addedRows = 0
  /** Rows that have left the server's list: what stood behind them has moved up into the pages that are shown. */
  let leftRows = 0
  /** The page status after the shops have failed. */
  let shopsFailure = 0

  const shops = useLoad<ListedShop[]>(
    null,
    async () =>
      (await $api.order.loadDropShippingPlatformShoprList({ pt_id, is_order_num: 1, sq_type: 2 })).data,
    {
      auto: false,
      loaded: (arrived) => (isLoadOver.value ? keepChoice(arrived) : begin(arrived)),
      failed({ status }) {
        isLoadOver.value = false
        page.pageStatus = shopsFailure = status
      },
    },
  )

  function begin(arrived: ListedShop[]): void {
    for (const shop of arrived) shop.isSelect = shop.is_default_order === 1
    chosenShops.value = arrived.filter((shop) => shop.isSelect)
    isLoadOver.value = true
    page.pageStatus = 1
    if (arrived.length) list.reload()
    else void page.alert(noShopsDialog(pt_id)).then(() => page.close())
  }

  function keepChoice(arrived: ListedShop[]): void {
    const chosen = chosenShops.value
    const areAllChosen = arrived.length <= chosen.length
    for (const shop of arrived) shop.isSelect = areAllChosen || chosen.some(({ id }) => isSameId(id, shop.id))
    if (!areAllChosen) chosenShops.value = arrived.filter((shop) => shop.isSelect)
  }

  function loadRows(pageNo: number) {
    const shop_id = chosenShops.value.map(({ id }) => id).join(',')
    return $api.order.loadDropShippingOrderList({
      page: pageNo,
      limit: PAGE_SIZE,
      pt_id,
      ...params.value,
      ...(shop_id && { shop_id }),
    })
  }

  async function loadMovedUp(pageNo: number): Promise<PtOrderItem[]> {
    const pages = Math.min(Math.ceil(leftRows / PAGE_SIZE), pageNo - 1)
    const replies = await Promise.all(Array.from({ length: pages }, (_, at) => loadRows(pageNo - pages + at)))
    const shown = new Set(list.rows.flatMap(({ orders }) => orders))
    return replies.flatMap(({ data }) => data).filter(({ orders }) => !orders.some((one) => shown.has(one)))
  }

  const list = usePagedList(
    page,
    async ({ pageNo }): Promise<{ data: PtOrderItem[]; count: number }> => {
      const goesOn = list.loading === 'more'
      const [movedUp, { data, count }] = await Promise.all([
        goesOn ? loadMovedUp(pageNo) : [],
        loadRows(pageNo),
      ])
      return {
        data: [...movedUp, ...data].map((row) => prepare(row, platform)),
        count: Number(count) + (goesOn ? addedRows : 0),
      }
    },
    {
      pageSize: PAGE_SIZE,
      loaded({ rows, pageNo }) {
        // Without its shops the page has no controls: the panel stays, for its button.
        if (!isLoadOver.value) page.pageStatus = shopsFailure
        if (pageNo === 1) addedRows = leftRows = 0
        if (Number(page.query.skugl) !== 1) return
        for (const row of reactive(rows))
          for (const line of linesOf(row))
            if (line.gl_info.bind_status === 0) void bindAutomatically(row, line)
      },
    },
  )

  /** A failure leaves the line for the user to bind. */
  async function bindAutomatically({ s_id }: PtOrderItem, line: PtOrderGoodsItem): Promise<void> {
    const code = bindingSiteCode(line, sites) ?? $user.currentSite()?.site_code
    const body = {
      gl_type: 'gl_info',
      pt_id,
      shop_id: s_id,
      goods_id: line.goods_id,
      sku_id: line.sku_id,
    } as const
    const reply = await $api.order.systemMateDropShippingOrderGoodsBind(body, code).catch(() => undefined)
    if (!reply || line.gl_info.isSetByUser) return
    takeBinding(line, reply.data.gl_info)
    if (reply.data.gl_info.length)
      line.gl_info.goods_site_info ??= sites.find(({ site_code }) => site_code === code)
  }

  function reload(): void {
    if (!pt_id) return void (page.pageStatus = pageState.dataError)
    void shops.reload({ mask: !isLoadOver.value })
    if (isLoadOver.value) list.reload()
  }

  /** Puts other rows, or none, in the place of each row. */
  function replaceRows(rowsFor: (row: PtOrderItem) => PtOrderItem[]): void {
    const rows = list.rows.flatMap(rowsFor)
    addedRows += Math.max(0, rows.length - list.rows.length)
    leftRows += Math.max(0, list.rows.length - rows.length)
    list.reset(rows)
  }

  function chooseShops(chosen: OrderShop[]): void {
    chosenShops.value = chosen
    reload()
  }

  const isAllSelected = computed(() => list.rows.every((row) => row.isSelect))
  function toggleAll(): void {
    const isSelect = !isAllSelected.value
    for (const row of list.rows) row.isSelect = isSelect
  }

  reload()
  onShow(() => void (isLoadOver.value && shops.refresh()))
  onAppEvent('platformOrderSubmitted', ({ key, orders }) => {
    // Loaded again since, the row has another key.
    const isListed = list.rows.some((row) => row.key === key)
    const isSubmitted = (row: PtOrderItem) =>
      isListed ? row.key === key : row.orders.join() === orders.join()
    replaceRows((row) => (isSubmitted(row) ? [] : [row]))
  })

  return {
    list,
    shops,
    filter,
    isLoadOver,
    chosenShops,
    isAllSelected,
    showsSuspended: computed(() => Number(params.value.daifa_status) !== 0),
    selected: () => list.rows.filter((row) => row.isSelect && !row.is_gq),
    reload,
    replaceRows,
    chooseShops,
    toggleAll,
  }
}
