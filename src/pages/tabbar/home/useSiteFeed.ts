import { computed, shallowReactive } from 'vue'
import { config } from '@/common/config'
import { toRequestError } from '@/common/errors'
import { showError } from '@/common/feedback'
import { stored } from '@/common/stored'
import { usePage } from '@/composables/usePage'
import { usePagedList } from '@/composables/usePagedList'
import { afterPaint, imageInfo, storage } from '@/platform'
import { $api } from '@/project/api'
import type { List } from '@/project/api/calls'
import type { GoodsRow } from '@/project/records/goods'
import type { ShopItem } from '@/project/records/shop'
import type { Advert, PopupNotice, SiteConfig, SiteItem } from '@/project/records/site'
import { askParts, takeFirstHome, type PartRequests } from './homeRequests'
import { MEMORY_KEY, rememberNotice, type HomeMemory, type ShownNotice } from './notices'
import { columnQuery, readAdverts, readColumns, readNotice, type FeedColumn } from './siteConfig'

/** The server doesn't count the recommended goods. */
const MOST_GOODS = 1000

/**
 * At a start the configuration fills the first screen, and the goods lie below it. So they are drawn after it, unless it
 * is slow to come.
 */
const CONFIG_MS = 1000
const afterConfig = (config: Promise<unknown>): Promise<void> =>
  new Promise((done) => {
    setTimeout(done, CONFIG_MS)
    config.then(afterPaint, () => {}).then(done, done)
  })

function loadColumn(column: FeedColumn, site: string): Promise<List<ShopItem | GoodsRow>> {
  const query = columnQuery(column)
  if (column.source === 'shops') return $api.shop.loadShopList(query, site)
  if (column.source === 'goods') return $api.goods.loadGoodsList(query, site)
  return $api.goods.loadActivityGoodsList(query, site)
}

/** The app's own columns. Each list is missing until it has come or failed, and its place is kept so long. */
interface FixedLists {
  rankShopList?: ShopItem[]
  refundGuaranteeList?: GoodsRow[]
  spotGoodsList?: GoodsRow[]
  newGoodsList?: GoodsRow[]
}

export interface FeedParts extends FixedLists {
  /** Missing until the configuration has come: their place is kept. */
  advertList?: Advert[]
  activityList: FeedColumn[]
  subjectList: FeedColumn[]
  popupNotice?: ShownNotice
  showPopupNotice: boolean
  /** The configuration has come, with categories. */
  isLoadOver: boolean
}

/** Everything that the home of one market shows. It asks for nothing before its first `reload`. */
export function useSiteFeed(site: () => SiteItem) {
  const page = usePage({ own: true, reloadDatas: () => list.reload() })

  const parts = shallowReactive<FeedParts>({
    activityList: [],
    subjectList: [],
    showPopupNotice: false,
    isLoadOver: false,
  })

  /** What the last configuration request ended with: without a configuration there is no home to show. */
  let configStatus = 1
  /** Counts the loads of page 1: an answer to an older one is dropped. */
  let loads = 0

  const list = usePagedList(
    page,
    async (request) => ({ rows: (await loadGoods(request)).rows, total: MOST_GOODS }),
    { onSuccess: () => void (page.pageStatus = configStatus) },
  )

  function loadGoods({ pageNo, pageSize }: { pageNo: number; pageSize: number }): Promise<List<GoodsRow>> {
    const { site_code } = site()
    const ask = () => $api.base.loadSiteRecommendGoods({ page: pageNo, limit: pageSize }, site_code)
    if (pageNo > 1) return ask()
    const first = takeFirstHome(site_code)
    const goods = first?.goods ?? ask()
    const { config } = loadParts(site(), first?.parts)
    return first ? afterConfig(config).then(() => goods) : goods
  }

  function loadParts(market: SiteItem, asked: PartRequests = askParts(market)): PartRequests {
    const load = ++loads
    const { site_code } = market

    const ifNewest =
      <T>(use: (value: T) => void) =>
      (value: T): void => {
        if (load === loads) use(value)
      }

    /** After a failure a column shows what it showed. */
    function fill<Name extends keyof FixedLists>(
      name: Name,
      request?: Promise<{ rows: NonNullable<FixedLists[Name]> }>,
    ): void {
      const lists: FixedLists = parts
      if (!request) lists[name] = []
      else
        void request.then(
          ifNewest(({ rows }) => (lists[name] = rows)),
          ifNewest(() => (lists[name] ??= [])),
        )
    }

    function fillColumn(column: FeedColumn, place: number): void {
      if (!column.source) return
      const change = (fields: object) =>
        (parts.subjectList = parts.subjectList.map((one, at) => (at === place ? { ...one, ...fields } : one)))
      void loadColumn(column, site_code).then(
        ifNewest(({ rows }) => change({ list: rows, show: true })),
        ifNewest(() => change({ show: false })),
      )
    }

    asked.config.then(
      ifNewest(({ data }) => {
        showConfig(data)
        parts.subjectList.forEach(fillColumn)
      }),
      ifNewest(failConfig),
    )
    fill('rankShopList', asked.rankShopList)
    fill('newGoodsList', asked.newGoodsList)
    fill('spotGoodsList', asked.spotGoodsList)
    fill('refundGuaranteeList', asked.refundGuaranteeList)
    return asked
  }

  /** The mask is for a fresh start; who sees the first part has no need to wait for the rest. */
  const unmask = (): void => {
    if (list.loading === 'reload') page.hideLoading()
  }

  function showConfig({ m_adv_list, activity_list, cate_list }: SiteConfig): void {
    unmask()
    parts.advertList = readAdverts(m_adv_list, config.os() === 'ios')
    const { covers, subjects } = readColumns(activity_list)
    parts.activityList = covers
    // A column that stands already doesn't flicker while its list is asked for again.
    parts.subjectList = subjects.map((column) => {
      const former = parts.subjectList.find(
        ({ id, column_type, show }) => show && id === column.id && column_type === column.column_type,
      )
      return former ? ({ ...column, list: former.list, show: true } as FeedColumn) : column
    })
    if (cate_list.length) parts.isLoadOver = true
    configStatus = 1
    if (list.loading || !list.failed) page.pageStatus = 1
    const notice = readNotice(m_adv_list)
    if (notice) void showNotice(notice)
  }

  function failConfig(thrown: unknown): void {
    const { status, msg } = toRequestError(thrown)
    unmask()
    configStatus = page.pageStatus = status
    showError(msg)
  }

  /** Once a day at most. A picture that doesn't come counts as shown. */
  async function showNotice(notice: PopupNotice): Promise<void> {
    const memory = rememberNotice(
      stored<HomeMemory>(MEMORY_KEY, { popupNotice: [{ site_code: 'text', time: 'number' }] }),
      site().site_code,
      notice.id,
      Date.now(),
    )
    if (!memory) return
    storage.set(MEMORY_KEY, memory)
    try {
      const size = await imageInfo(notice.image)
      parts.popupNotice = { ...notice, ...size, url: notice.image }
      parts.showPopupNotice = true
    } catch {
      // The market is shown without it.
    }
  }

  return {
    list,
    parts,
    /** The goods are on their way for the first time, or again after a failure. */
    waits: computed(() => !list.rows.length && !list.ended && page.pageStatus >= 1),
  }
}
