import { shallowReactive } from 'vue'
import type { Filter } from '@/components/zrview-ui/filter/useFilter'
import { usePagedList, type PagedList, type PageState } from '@/composables/usePagedList'
import type { List } from '@/project/api/calls'
import { isSameId, type Id, type SiteInfo } from '@/project/records/common'
import type { GoodsRow } from '@/project/records/goods'
import { ALL_CATEGORIES, type Category, type CategoryGroup } from './categoryMenu'
import type { GoodsFilterParams } from './goodsFilterRules'
import { useGoodsFilter, type GoodsFilterOptions } from './useGoodsFilter'

export type GoodsListFields = { page: number; limit: number; sort: string; cat_id: Id }
type GoodsReply = List<GoodsRow> & { site_info?: SiteInfo }

export interface GoodsListOptions extends Omit<GoodsFilterOptions, 'onConfirm'> {
  /** Sends the request. The page combines `fields` and `filter` with its own fields, which may have to override them. */
  load: (fields: GoodsListFields, filter: GoodsFilterParams) => Promise<GoodsReply>
  /** Loads the category menu once. If that fails, the list fails, and its next load tries again. */
  categories: () => Promise<CategoryGroup[]>
  /** Loads goods and categories at the same time. */
  parallel?: boolean
  /** The category to start with. */
  category?: Category
  /** Called after each load, but not for replies to older requests. */
  onSuccess?: (reply: GoodsReply) => void
}

export interface GoodsListSource {
  readonly list: PagedList<GoodsRow>
  readonly filter: Filter<GoodsFilterParams>
  readonly sortValue: string
  readonly selectCategory: Category
  readonly categoryList: CategoryGroup[]
  chooseSort(value: string): void
  chooseCategory(category: Category): void
}

/** A list of goods with sort, category and filter, drawn by `GoodsList`. Loads nothing before `list.reload()`. */
export function useGoodsList(page: PageState | null, options: GoodsListOptions): GoodsListSource {
  const { site, mainFilter, load, categories, parallel, category = ALL_CATEGORIES, onSuccess } = options

  const filter = useGoodsFilter({ site, mainFilter, onConfirm: () => list.reload() })
  const list: PagedList<GoodsRow> = usePagedList(page, loadPage, { allowsGaps: true, onSuccess })

  const goods = shallowReactive({
    list,
    filter,
    sortValue: '',
    selectCategory: category,
    categoryList: [ALL_CATEGORIES],
    chooseSort(value: string): void {
      if (value === goods.sortValue) return
      goods.sortValue = value
      list.reload()
    },
    chooseCategory(chosen: Category): void {
      if (isSameId(chosen.id, goods.selectCategory.id)) return
      goods.selectCategory = chosen
      list.reload()
    },
  })

  let hasMenu = false
  let newestMenu = 0
  async function loadMenu(): Promise<void> {
    const thisMenu = ++newestMenu
    const groups = await categories()
    // Another load has started, perhaps for another site.
    if (thisMenu !== newestMenu) return
    goods.categoryList = [ALL_CATEGORIES, ...groups]
    hasMenu = true
  }

  async function loadPage({ pageNo, pageSize }: { pageNo: number; pageSize: number }): Promise<GoodsReply> {
    const { id } = goods.selectCategory
    const cat_id = isSameId(id, ALL_CATEGORIES.id) ? '' : id
    const loadGoods = () =>
      load({ page: pageNo, limit: pageSize, sort: goods.sortValue, cat_id }, filter.params)
    if (hasMenu) return loadGoods()
    return parallel ? (await Promise.all([loadGoods(), loadMenu()]))[0] : loadMenu().then(loadGoods)
  }

  return goods
}
