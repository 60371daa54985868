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
  /** The page's request. It joins the fields itself, for a later one wins. */
  load: (fields: GoodsListFields, filter: GoodsFilterParams) => Promise<GoodsReply>
  /** The category menu below "全部分类". Asked for until it has come once; without it no goods are shown. */
  categories: () => Promise<CategoryGroup[]>
  /** The goods are asked for beside the categories, not after them. */
  parallel?: boolean
  /** The category to start with. */
  category?: Category
  /** Runs after each reply that counts. */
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

/** Goods with their sort, category and filter; `GoodsList` draws them. Nothing is asked for before `list.reload()`. */
export function useGoodsList(page: PageState | null, options: GoodsListOptions): GoodsListSource {
  const { site, mainFilter, load, categories, parallel, category = ALL_CATEGORIES, onSuccess } = options

  const filter = useGoodsFilter({ site, mainFilter, onConfirm: () => list.reload() })
  const list: PagedList<GoodsRow> = usePagedList(page, loadPage, { onSuccess })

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
    const turn = ++newestMenu
    const groups = await categories()
    // The site may have been changed meanwhile.
    if (turn !== newestMenu) return
    goods.categoryList = [ALL_CATEGORIES, ...groups]
    hasMenu = true
  }

  async function loadPage({ pageNo, pageSize }: { pageNo: number; pageSize: number }): Promise<GoodsReply> {
    const { id } = goods.selectCategory
    const cat_id = isSameId(id, ALL_CATEGORIES.id) ? '' : id
    const ask = () => load({ page: pageNo, limit: pageSize, sort: goods.sortValue, cat_id }, filter.params)
    if (hasMenu) return ask()
    return parallel ? (await Promise.all([ask(), loadMenu()]))[0] : loadMenu().then(ask)
  }

  return goods
}
