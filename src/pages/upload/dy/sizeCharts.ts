/** A shop can only use a size chart of its own, and of the kind that the category allows. */
import { $api } from '@/project/api'
import { isSameId } from '@/project/records/common'
import { setSizeChart } from '@/project/records/shopSettings'
import type { DyForm, DyShop } from './service'

/** Loads the shop's size charts, and removes the chosen one if it is missing or doesn't fit the present category. */
export async function loadSizeCharts(shop: DyShop, { uploadRules }: DyForm): Promise<void> {
  const { data } = await $api.upload.loadDyShopSizeInfoTemplateList({ shop_id: shop.id, page: 1, limit: 999 })
  const kind = uploadRules.component_template_rule.support_template_sub_type
  const chosen = data.find(({ template_id }) => isSameId(template_id, shop.size_info_template_id))
  shop.size_info_template_list = data
  setSizeChart(shop, chosen?.template_sub_type === kind ? chosen : undefined)
}

/** Checks the chosen size chart. It is removed, without a message, if it can't be used or the check fails. */
export async function confirmSizeChart(shop: DyShop, form: DyForm): Promise<void> {
  const id = shop.size_info_template_id
  if (!id || !form.uploadRules.component_template_rule.is_show) return setSizeChart(shop)
  await loadSizeCharts(shop, form).catch(() => {
    if (shop.size_info_template_id === id) setSizeChart(shop)
  })
}
