import { watch } from 'vue'
import { uploadModules } from '@/components/zrmrv/upload/modules'
import { useLoad } from '@/composables/useLoad'
import { $api } from '@/project/api'
import { isSameId, type Id } from '@/project/records/common'
import type { MarketCategoryRules } from '@/project/records/marketCategory'
import type { ChosenCategory } from '@/project/records/upload'
import type { WarehouseGoodsItem } from '@/project/records/warehouse'
import { categoryFields, withoutCategory, type GoodsForm } from './form'
import { restoreGrid } from './grid'

/** Builds the form's properties, specs and SKUs from the rules of its category, and then calls `built`. */
export function useCategory(
  form: GoodsForm,
  savedGoods: () => WarehouseGoodsItem | undefined,
  built: () => void,
) {
  /** What was loaded for a category is kept for the whole visit. */
  const requests = new Map<string, Promise<MarketCategoryRules>>()
  let isBuilt = false
  /** The category is still that of the saved goods, whose SKUs the form is to get. */
  let restores = true
  /** Until the user gives the property 货号 a value of its own. */
  let followsNumber = false

  function rulesOf(cate_id: Id): Promise<MarketCategoryRules> {
    const key = String(cate_id)
    const request =
      requests.get(key) ?? $api.goods.loadGoodsCatePropertys({ cate_id }).then(({ data }) => data)
    requests.set(key, request)
    return request
  }

  const follow = (before: string): boolean =>
    uploadModules.followGoodsNumber(form.property_list, before, form.goods_sn)

  function build(rules: MarketCategoryRules): void {
    const goods = savedGoods()
    Object.assign(form, categoryFields(rules, goods))
    // The number may have been changed while the rules were on their way.
    followsNumber = follow(goods?.goods_sn ?? '')
    if (goods && restores) restoreGrid(form, goods)
    else followsNumber ||= follow('')
    isBuilt = true
    built()
  }

  watch(
    () => form.goods_sn,
    (_, before) => void (followsNumber &&= follow(before)),
    { flush: 'sync' },
  )

  const loading = useLoad(
    null,
    async () => {
      const id = form.pt_c_id
      try {
        return { id, rules: await rulesOf(id) }
      } catch (thrown) {
        requests.delete(String(id))
        throw thrown
      }
    },
    {
      immediate: false,
      needs: () => form.pt_c_id,
      onSuccess: ({ id, rules }) => isSameId(id, form.pt_c_id) && build(rules),
    },
  )

  function clear(): void {
    Object.assign(form, withoutCategory())
    isBuilt = restores = false
  }

  return {
    clear,
    load: () => loading.reload(),

    /** Asks ahead. A failure is told by the `load` that follows. */
    prefetch: (cate_id: Id): void => void rulesOf(cate_id).catch(() => {}),

    change({ id, path }: ChosenCategory): void {
      clear()
      Object.assign(form, { pt_c_id: id, path })
      void loading.reload()
    },

    /** Rules that failed to load are asked for again. */
    async isReady(): Promise<boolean> {
      if (!isBuilt) await loading.reload()
      return isBuilt
    },
  }
}
