/** A shop's size chart must be one of its own, and of the kind that the category takes. */
import { $api } from '@/project/api'
import { isSameId } from '@/project/records/common'
import { setSizeChart } from '@/project/records/shopSettings'
import type { DyForm, DyShop } from './service'

/** The shop's choice is held against the category as it is when the list arrives. */
export async function loadSizeCharts(shop: DyShop, { uploadRules }: DyForm): Promise<void> {
  const { data } = await $api.upload.loadDyShopSizeInfoTemplateList({ shop_id: shop.id, page: 1, limit: 999 })
  const kind = uploadRules.component_template_rule.support_template_sub_type
  const chosen = data.find(({ template_id }) => isSameId(template_id, shop.size_info_template_id))
  shop.size_info_template_list = data
  setSizeChart(shop, chosen?.template_sub_type === kind ? chosen : undefined)
}

/** A chart that can't be confirmed is dropped without a word. */
export async function confirmSizeChart(shop: DyShop, form: DyForm): Promise<void> {
  const id = shop.size_info_template_id
  if (!id || !form.uploadRules.component_template_rule.is_show) return setSizeChart(shop)
  await loadSizeCharts(shop, form).catch(() => {
    if (shop.size_info_template_id === id) setSizeChart(shop)
  })
}
