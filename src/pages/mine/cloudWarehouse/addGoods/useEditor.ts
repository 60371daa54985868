import { reactive, watch } from 'vue'
import { useTypedParts } from '@/components/upload/useTypedParts'
import { useLoad } from '@/composables/useLoad'
import type { Page } from '@/composables/usePage'
import { $api } from '@/project/api'
import { editType, isSameId, type Id } from '@/project/records/common'
import type { ChosenCategory } from '@/project/records/upload'
import type { SupplierItem, WarehouseGoodsItem } from '@/project/records/warehouse'
import { $user } from '@/project/user'
import { useSuppliers } from '../common/useSuppliers'
import { useWarehouseSites } from '../common/useWarehouseSites'
import { createForm, toCategories } from './form'
import { formParts } from './formParts'
import { skuCodePrefix, updateSkuCodes } from './grid'
import { submitStatus, useSubmission } from './submission'
import { useCategory } from './useCategory'

export type EditorRoute = '/pages/mine/cloudWarehouse/addGoods/addGoods'

/** Saved goods keep their supplier, even if it has been removed from the site's list. */
function supplierOf(goods: WarehouseGoodsItem | undefined, list: SupplierItem[]): SupplierItem | undefined {
  if (!goods) return list.find(({ is_default }) => is_default)
  const { supplier_id: id, supplier_name } = goods
  const removed = { id, supplier_name, supplier_user_name: '', supplier_mobile: '', supplier_address: '' }
  return list.find((supplier) => isSameId(supplier.id, id)) ?? removed
}

/**
 * Loads the site's suppliers and categories and, with an id, the saved goods, and fills the form with them. If an earlier
 * page is still saving these goods, or has failed unseen, that is shown first, and the page calls `load.reload` afterwards.
 */
export function useEditor(page: Page<EditorRoute>) {
  const { type, id, site } = page.query
  const isChange = Number(type ?? editType.add) !== editType.add
  const submission = useSubmission([type ?? '', site ?? '', id ?? ''], !isChange)
  const isContinued = submission.work.state.status !== submitStatus.waiting
  const form = reactive(createForm())
  const sites = useWarehouseSites(page, {
    initial: $user.getSites()?.find(({ site_code }) => site_code === (submission.work.site() ?? site)),
    onChange() {
      suppliers.chosen = undefined
      category.clear()
      // The load can outlast its mask, and the old site's categories must not be shown until then.
      load.data = undefined
      void load.reload()
    },
  })
  const suppliers = useSuppliers(() => sites.chosen?.site_code)
  const { fill, typed, forgetBefore } = useTypedParts(formParts(form, suppliers), submission.work.typed)
  watch(
    () => suppliers.chosen,
    (supplier) => updateSkuCodes(form, supplier),
  )
  const category = useCategory(form, () => {
    updateSkuCodes(form, suppliers.chosen)
    fill('properties')
    fill('specs')
    fill('skus')
    submission.takeOver()
  })

  async function loadGoods(id: Id, siteCode: string): Promise<WarehouseGoodsItem> {
    const { data } = await $api.user.loadCloudWarehouseGoodsDetails({ id }, siteCode)
    if (data.cate_id) category.prefetch(data.cate_id)
    return data
  }

  async function loadData() {
    const siteCode = sites.chosen?.site_code ?? ''
    const [supplierList, tree, goods] = await Promise.all([
      suppliers.load(),
      $user.loadCategory(siteCode),
      id ? loadGoods(id, siteCode) : undefined,
    ])
    return { supplierList, categories: toCategories(tree), goods }
  }

  const load = useLoad(page, loadData, {
    immediate: !isContinued,
    needs: () => sites.list.length > 0 && (type === undefined || id),
    onSuccess({ supplierList, goods }) {
      suppliers.chosen = supplierOf(goods, supplierList)
      if (goods)
        Object.assign(form, createForm(goods), { code_prefix: skuCodePrefix(goods, suppliers.chosen) })
      const savedCategory = form.pt_c_id
      // The form of new goods stays when another site is loaded.
      fill('goods', { keepsKnown: !goods })
      const { pt_c_id: id, path } = form
      if (!isSameId(id, savedCategory)) category.change({ id, path, ids: [] })
      else if (goods) void category.load()
    },
  })

  function changeCategory(chosen: ChosenCategory): void {
    forgetBefore()
    category.change(chosen)
  }

  return {
    isChange,
    isContinued,
    form,
    typed,
    sites,
    suppliers,
    category: { ...category, change: changeCategory },
    load,
    submission,
  }
}
