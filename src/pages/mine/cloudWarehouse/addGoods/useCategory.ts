import { watch } from 'vue'
import { uploadModules } from '@/components/zrmrv/upload/modules'
import { useLoad } from '@/composables/useLoad'
import { $api } from '@/project/api'
import { isSameId, type Id } from '@/project/records/common'
import type { MarketCategoryRules } from '@/project/records/marketCategory'
import type { ChosenCategory } from '@/project/records/upload'
import { categoryFields, emptyCategoryFields, type GoodsForm } from './form'
import { restoreGrid } from './grid'

/**
 * Loads the rules of the form's category, and creates the form's properties, specs and SKUs from them. `onFormUpdate`
 * is called afterwards.
 */
export function useCategory(form: GoodsForm, onFormUpdate: () => void) {
  /** Cache of the rules by category id, until the page closes. */
  const requests = new Map<string, Promise<MarketCategoryRules>>()
  let isFormReady = false
  /** Without a change the form gets the specs and SKUs of the saved goods. */
  let isCategoryChanged = false

  function loadRules(cate_id: Id): Promise<MarketCategoryRules> {
    const key = String(cate_id)
    const request =
      requests.get(key) ?? $api.goods.loadGoodsCatePropertys({ cate_id }).then(({ data }) => data)
    requests.set(key, request)
    return request
  }

  /** Copies the goods number into the property 货号 if that still has the value `previous`. Returns whether it has. */
  const copyGoodsNumber = (previous: string): boolean =>
    uploadModules.followGoodsNumber(form.property_list, previous, form.goods_sn)

  /** The property 货号 copies the goods number until the user enters another value there. */
  let copiesGoodsNumber = false

  function fillForm(rules: MarketCategoryRules): void {
    const goods = form.savedGoods
    const fields = categoryFields(rules, goods)
    const restoresGoods = goods && !isCategoryChanged
    Object.assign(form, fields, restoresGoods && restoreGrid(fields.spec_list, goods))
    // The goods number may have been edited while the rules were loading.
    copiesGoodsNumber = copyGoodsNumber(goods?.goods_sn ?? '') || (!restoresGoods && copyGoodsNumber(''))
    isFormReady = true
    onFormUpdate()
  }

  watch(
    () => form.goods_sn,
    (_, previous) => void (copiesGoodsNumber &&= copyGoodsNumber(previous)),
    { flush: 'sync' },
  )

  const loading = useLoad(
    null,
    async () => {
      const id = form.pt_c_id
      try {
        return { id, rules: await loadRules(id) }
      } catch (thrown) {
        requests.delete(String(id))
        throw thrown
      }
    },
    {
      immediate: false,
      needs: () => form.pt_c_id,
      onSuccess: ({ id, rules }) => isSameId(id, form.pt_c_id) && fillForm(rules),
    },
  )

  function clear(): void {
    Object.assign(form, emptyCategoryFields())
    isFormReady = false
    isCategoryChanged = true
  }

  return {
    clear,
    load: () => loading.reload(),

    /** Loads the rules into the cache. Errors are ignored here, since `load` reports them. */
    prefetch: (cate_id: Id): void => void loadRules(cate_id).catch(() => {}),

    change({ id, path }: ChosenCategory): void {
      clear()
      Object.assign(form, { pt_c_id: id, path })
      void loading.reload()
    },

    /** Whether properties and specs can be edited. Tries again if the rules failed to load. */
    async isReady(): Promise<boolean> {
      if (!isFormReady) await loading.reload()
      return isFormReady
    },
  }
}
