import { reactive, watch } from 'vue'
import { useLoad } from '@/composables/useLoad'
import type { Page } from '@/composables/usePage'
import { $api } from '@/project/api'
import { editType, isSameId, type Id } from '@/project/records/common'
import type { SupplierItem, WarehouseGoodsItem } from '@/project/records/warehouse'
import { $user } from '@/project/user'
import { useSuppliers } from '../common/useSuppliers'
import { useWarehouseSites } from '../common/useWarehouseSites'
import { createForm, toCategories } from './form'
import { skuCodePrefix, updateSkuCodes } from './grid'
import { submissions } from './submission'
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
 * page is still saving these goods, or has failed unseen, the form is the one that was submitted there.
 */
export function useEditor(page: Page<EditorRoute>) {
  const { type, id, site } = page.query
  const isChange = Number(type ?? editType.add) !== editType.add
  const changedGoods = isChange && id ? [site ?? '', id] : undefined
  const submitted = submissions.pendingForm(changedGoods)
  const form = submitted?.form ?? reactive(createForm())
  const sites = useWarehouseSites(page, {
    initial: $user.getSites()?.find(({ site_code }) => site_code === site),
    onChange() {
      suppliers.chosen = undefined
      category.clear()
      // The load can outlast its mask, and the old site's categories must not be shown until then.
      load.data = undefined
      void load.reload()
    },
  })
  const suppliers = useSuppliers(() => sites.chosen?.site_code)
  suppliers.chosen = submitted?.suppliers.chosen
  const submission = submissions.use(changedGoods, { form, suppliers })
  watch(
    () => suppliers.chosen,
    (supplier) => updateSkuCodes(form, supplier),
  )
  const category = useCategory(form, () => updateSkuCodes(form, suppliers.chosen))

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
      id && !submitted ? loadGoods(id, siteCode) : undefined,
    ])
    return { supplierList, categories: toCategories(tree), goods }
  }

  const load = useLoad(page, loadData, {
    needs: () => sites.list.length > 0 && (type === undefined || id),
    onSuccess({ supplierList, goods }) {
      if (submitted) return
      suppliers.chosen = supplierOf(goods, supplierList)
      if (!goods) return
      Object.assign(form, createForm(goods), { code_prefix: skuCodePrefix(goods, suppliers.chosen) })
      void category.load()
    },
  })

  return { isChange, form, sites, suppliers, category, load, submission }
}
