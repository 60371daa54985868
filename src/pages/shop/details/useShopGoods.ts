import { shallowReactive } from 'vue'
import { goodsSort } from '@/components/goods/goodsSorts'
import { useGoodsFilter } from '@/components/goods/useGoodsFilter'
import { usePagedList, type PageState } from '@/composables/usePagedList'
import { $api } from '@/project/api'
import type { Id } from '@/project/records/common'

/** The parts of a stall's range, from top to bottom. */
export const goodsModules = [
  { name: '默认', fields: {} },
  { name: '精拍', fields: { is_pass: 1 } },
  { name: '下架', fields: { is_on_sale: 0 } },
]

export type ShopGoodsSort = 'standard' | 'newest' | 'price'

interface Options {
  shop_id: Id
  site: () => string | undefined
  /** The module, the sort or the filter has changed. */
  changed: () => void
}

/** The goods on a stall's own page. Nothing is asked for before `list.reload()`. */
export function useShopGoods(page: PageState, { shop_id, site, changed }: Options) {
  const choice = shallowReactive({
    module: goodsModules[0],
    sort: 'standard' as ShopGoodsSort,
    /** It is kept while another sort is current. */
    cheapestFirst: false,
  })
  const filter = useGoodsFilter({ site, onConfirm: changed })

  const list = usePagedList(page, ({ pageNo, pageSize }) => {
    const byPrice = choice.cheapestFirst ? 'cheapest' : 'dearest'
    const sort = goodsSort[choice.sort === 'price' ? byPrice : choice.sort]
    return $api.goods.loadGoodsList(
      { page: pageNo, limit: pageSize, shop_id, sort, ...filter.params, ...choice.module.fields },
      site(),
    )
  })

  function chooseSort(sort: ShopGoodsSort): void {
    if (sort !== choice.sort) choice.sort = sort
    else if (sort === 'price') choice.cheapestFirst = !choice.cheapestFirst
    else return
    changed()
  }

  function chooseModule(module: (typeof goodsModules)[number]): void {
    if (module === choice.module) return
    choice.module = module
    changed()
  }

  return { list, filter, choice, chooseSort, chooseModule }
}

export type ShopGoodsSource = ReturnType<typeof useShopGoods>
