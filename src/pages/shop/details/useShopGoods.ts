import { shallowReactive } from 'vue'
import { goodsSort } from '@/components/goods/goodsSorts'
import { useGoodsFilter } from '@/components/goods/useGoodsFilter'
import { usePagedList, type PageState } from '@/composables/usePagedList'
import { $api } from '@/project/api'
import type { Id } from '@/project/records/common'

/** The groups of a stall's goods, from top to bottom. */
export const goodsModules = [
  { name: '默认', fields: {} },
  { name: '精拍', fields: { is_pass: 1 } },
  { name: '下架', fields: { is_on_sale: 0 } },
]

export type ShopGoodsSort = 'standard' | 'newest' | 'price'

interface Options {
  shop_id: Id
  site: () => string | undefined
  /** Called when the module, sort or filter has changed. */
  onChange: () => void
}

/** The goods on a stall's page. They load with the first `list.reload()`. */
export function useShopGoods(page: PageState, { shop_id, site, onChange }: Options) {
  const choice = shallowReactive({
    module: goodsModules[0],
    sort: 'standard' as ShopGoodsSort,
    /** Stays the same while the user sorts by something else. */
    cheapestFirst: false,
  })
  const filter = useGoodsFilter({ site, onConfirm: onChange })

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
    onChange()
  }

  function chooseModule(module: (typeof goodsModules)[number]): void {
    if (module === choice.module) return
    choice.module = module
    onChange()
  }

  return { list, filter, choice, chooseSort, chooseModule }
}

export type ShopGoodsSource = ReturnType<typeof useShopGoods>
