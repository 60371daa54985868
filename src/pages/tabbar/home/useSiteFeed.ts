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
import { requestParts, takeEarlyRequests, type PartRequests } from './homeRequests'
import { MEMORY_KEY, rememberNotice, type HomeMemory, type ShownNotice } from './notices'
import { columnQuery, readAdverts, readColumns, readNotice, type FeedColumn } from './siteConfig'

/** The list ends here at the latest, as the server doesn't send the count of recommended goods. */
const MAX_GOODS = 1000

/**
 * When the app starts, the configuration fills the first screen and the goods are below it. So the goods are drawn after
 * the configuration, but wait no longer than this.
 */
const MAX_CONFIG_MS = 1000
const afterConfig = (config: Promise<unknown>): Promise<void> =>
  new Promise((done) => {
    setTimeout(done, MAX_CONFIG_MS)
    config.then(afterPaint, () => {}).then(done, done)
  })

function loadColumn(column: FeedColumn, site: string): Promise<List<ShopItem | GoodsRow>> {
  const query = columnQuery(column)
  if (column.source === 'shops') return $api.shop.loadShopList(query, site)
  if (column.source === 'goods') return $api.goods.loadGoodsList(query, site)
  return $api.goods.loadActivityGoodsList(query, site)
}

/** The columns that don't come from the configuration. Until a list has loaded or failed, it is undefined and keeps its room. */
interface FixedLists {
  rankShopList?: ShopItem[]
  refundGuaranteeList?: GoodsRow[]
  spotGoodsList?: GoodsRow[]
  newGoodsList?: GoodsRow[]
}

export interface FeedParts extends FixedLists {
  /** Undefined until the configuration has loaded. Until then the carousel keeps its room. */
  advertList?: Advert[]
  activityList: FeedColumn[]
  subjectList: FeedColumn[]
  popupNotice?: ShownNotice
  showPopupNotice: boolean
  /** The configuration has loaded and has categories. */
  isLoadOver: boolean
}

/** Everything that the home tab shows for one site. Nothing is requested before the first `reload`. */
export function useSiteFeed(site: () => SiteItem) {
  const page = usePage({ reloadDatas: () => list.reload() })

  const parts = shallowReactive<FeedParts>({
    activityList: [],
    subjectList: [],
    showPopupNotice: false,
    isLoadOver: false,
  })

  /** The page status of the last configuration request. If it fails, the failure panel replaces the whole list. */
  let configStatus = 1
  /** Rises with each load of page 1. Replies to an older one are ignored. */
  let newestLoad = 0

  const list = usePagedList(
    page,
    async (request) => ({ rows: (await loadGoods(request)).rows, total: MAX_GOODS }),
    { onSuccess: () => void (page.pageStatus = configStatus) },
  )

  function loadGoods({ pageNo, pageSize }: { pageNo: number; pageSize: number }): Promise<List<GoodsRow>> {
    const { site_code } = site()
    const request = () => $api.base.loadSiteRecommendGoods({ page: pageNo, limit: pageSize }, site_code)
    if (pageNo > 1) return request()
    const first = takeEarlyRequests(site_code)
    const goods = first?.goods ?? request()
    const { config } = loadParts(site(), first?.parts)
    return first ? afterConfig(config).then(() => goods) : goods
  }

  function loadParts(site: SiteItem, requests: PartRequests = requestParts(site)): PartRequests {
    const thisLoad = ++newestLoad
    const { site_code } = site

    const ifLatest =
      <T>(use: (value: T) => void) =>
      (value: T): void => {
        if (thisLoad === newestLoad) use(value)
      }

    /** If the request fails, the column keeps its last rows. */
    function fill<Name extends keyof FixedLists>(
      name: Name,
      request?: Promise<{ rows: NonNullable<FixedLists[Name]> }>,
    ): void {
      const lists: FixedLists = parts
      if (!request) lists[name] = []
      else
        void request.then(
          ifLatest(({ rows }) => (lists[name] = rows)),
          ifLatest(() => (lists[name] ??= [])),
        )
    }

    function fillColumn(column: FeedColumn, place: number): void {
      if (!column.source) return
      const change = (fields: object) =>
        (parts.subjectList = parts.subjectList.map((one, at) => (at === place ? { ...one, ...fields } : one)))
      void loadColumn(column, site_code).then(
        ifLatest(({ rows }) => change({ list: rows, show: true })),
        ifLatest(() => change({ show: false })),
      )
    }

    requests.config.then(
      ifLatest(({ data }) => {
        showConfig(data)
        parts.subjectList.forEach(fillColumn)
      }),
      ifLatest(showConfigFailure),
    )
    fill('rankShopList', requests.rankShopList)
    fill('newGoodsList', requests.newGoodsList)
    fill('spotGoodsList', requests.spotGoodsList)
    fill('refundGuaranteeList', requests.refundGuaranteeList)
    return requests
  }

  /** The loading mask is hidden as soon as the first screen is filled, although the goods may still be loading. */
  const hideMask = (): void => {
    if (list.loading === 'reload') page.hideLoading()
  }

  function showConfig({ m_adv_list, activity_list, cate_list }: SiteConfig): void {
    hideMask()
    parts.advertList = readAdverts(m_adv_list, config.os() === 'ios')
    const { covers, subjects } = readColumns(activity_list)
    parts.activityList = covers
    // A column that is shown already keeps its rows while they load again, so that it doesn't flicker.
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

  function showConfigFailure(thrown: unknown): void {
    const { status, msg } = toRequestError(thrown)
    hideMask()
    configStatus = page.pageStatus = status
    showError(msg)
  }

  /** Shows each notice once a day at most, even if its picture fails to load. */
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
      // A notice without its picture is not shown.
    }
  }

  return {
    list,
    parts,
    /** No goods to show yet: placeholders keep their room. */
    isWaiting: computed(() => !list.rows.length && !list.ended && page.pageStatus >= 1),
  }
}
