import { computed, reactive, ref, shallowRef } from 'vue'
import { showError, showMessage } from '@/common/feedback'
import { useGoodsSearch } from '@/components/goodsSearch/useGoodsSearch'
import { useLoad } from '@/composables/useLoad'
import type { Page } from '@/composables/usePage'
import { useSitePicker } from '@/composables/useSitePicker'
import { usePickers } from '@/platform'
import { $api } from '@/project/api'
import type { Id } from '@/project/records/common'
import { searchMode, type SearchFields } from '@/project/records/foundGoods'
import { goodsType } from '@/project/records/goodsRules'
import type { BoundGoodsItem, PtOrderGoodsItem } from '@/project/records/platformOrder'
import { $user } from '@/project/user'
import { toSearchResult } from './boundRows'

export interface BindSearchOptions {
  line?: PtOrderGoodsItem
  /** Identifies the platform SKU in requests. */
  binding: { gl_type: 'gl_info'; pt_id: Id; shop_id: Id; goods_id: Id; sku_id: Id }
  isPermanent: boolean
  hasRows: () => boolean
  /** Called when the user has switched to another site, which clears the page. */
  onSiteChange: () => void
}

export type BindSearch = ReturnType<typeof useBindSearch>

/** The goods search of the bind page: its modes, the site to search, and the SKUs that were bound before. */
export function useBindSearch(
  page: Pick<Page, 'pageStatus' | 'confirm'>,
  { line, binding, isPermanent, hasRows, onSiteChange }: BindSearchOptions,
) {
  const { pick } = usePickers()
  const pickSite = useSitePicker()
  const sites = $user.getSites() ?? []
  const site = shallowRef(
    sites.find(({ site_code }) => site_code === line?.gl_info.goods_site_info?.site_code) ??
      $user.currentSite(),
  )
  const goodsIds = ref('')

  const modes = [
    { mode: searchMode.history, title: '按商品已绑定SKU查找', when: isPermanent },
    { mode: searchMode.outerCode, title: '按商品编码查找', when: Boolean(line?.outer_sku_id) },
    { mode: searchMode.picture, title: '按商品图片查找', when: isPermanent },
    { mode: searchMode.number, title: '按档口/商品货号查找', when: true },
    { mode: searchMode.ids, title: '按商品ID查找', when: true },
    { mode: searchMode.gift, title: '按礼品查找', when: true },
  ].filter(({ when }) => when)

  const modeParams = (): Record<number, SearchFields> => ({
    [searchMode.number]: { is_perfect: 1 },
    [searchMode.outerCode]: { outer_goods_id: line?.outer_sku_id },
    [searchMode.gift]: { goods_type: goodsType.gift },
    [searchMode.ids]: { goods_ids: goodsIds.value },
  })

  const results = useGoodsSearch({
    site: () => site.value?.site_code,
    picture: () => line?.goods_img,
    params: (mode) => ({ is_order: 1, ...modeParams()[mode] }),
    onFound(rows, mode) {
      if (rows.length) return
      const wasNamed = mode === searchMode.outerCode || mode === searchMode.ids
      showMessage(wasNamed ? '查询商品可能下架，请联系客服查询具体情况！' : '没有查询到任何匹配商品！')
    },
  })
  const { terms } = results
  terms.mode = modes[0].mode

  /** By site code. */
  const histories = new Map<string | undefined, BoundGoodsItem[]>()
  const history = useLoad(
    page,
    async () => {
      const code = site.value?.site_code
      if (!histories.has(code))
        histories.set(
          code,
          (await $api.order.loadDropShippingOrderGoodsBindHistoryList(binding, code)).data.bd_goods_list_info,
        )
      return histories.get(code)
    },
    {
      immediate: false,
      onSuccess(rows) {
        terms.mode = rows.length ? searchMode.history : searchMode.picture
        if (rows.length) results.show(rows.map(toSearchResult))
        else void results.search()
      },
    },
  )

  const hasSearched = ref(false)
  async function search(): Promise<void> {
    hasSearched.value = true
    if (terms.mode === searchMode.history)
      return hasRows() ? history.reload() : showError('搜索失败，当前商品未有已绑定SKU, 请切换其他方式查找！')
    return terms.mode === searchMode.ids && !goodsIds.value ? showError('请先输入商品ID') : results.search()
  }

  async function chooseMode(): Promise<void> {
    const row = await pick({
      title: '查找方式',
      rows: modes,
      label: ({ title }) => title,
      current: ({ mode }) => mode === terms.mode,
    })
    if (!row || row.mode === terms.mode) return
    terms.mode = row.mode
    if (row.mode === searchMode.history && !history.data?.length) showMessage('当前商品无历史绑定记录！')
    else results.show()
  }

  async function chooseSite(): Promise<void> {
    const picked = await pickSite(sites, site.value, '切换站点')
    if (!picked || picked.site_code === site.value?.site_code) return
    if (
      (await page.confirm({ title: '切换站点提示', content: '切换站点将清空现有的数据，是否继续？' })) !==
      'confirm'
    )
      return
    site.value = picked
    Object.assign(terms, { shop: undefined, goodsSn: '' })
    results.show()
    onSiteChange()
    if (isPermanent) await history.reload()
  }

  return reactive({
    site,
    hasSeveralSites: sites.length > 1,
    modeTitle: computed(() => modes.find(({ mode }) => mode === terms.mode)?.title),
    goodsIds,
    results,
    history,
    hasSearched,
    search,
    chooseMode,
    chooseSite,
  })
}
