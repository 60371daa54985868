/** On Xiaohongshu each shop needs a logistics plan besides the freight template. */
import { toRequestError } from '@/common/errors'
import { showError } from '@/common/feedback'
import { $api } from '@/project/api'
import type { ShopPlan } from '@/project/records/upload'
import type { XhsShop } from './service'

export function setPlan(shop: XhsShop, { id, name }: ShopPlan): void {
  shop.logisticsPlanId = id
  shop.logisticsPlanName = name
}

export async function loadPlans(shop: XhsShop): Promise<ShopPlan[]> {
  const { data } = await $api.upload.loadXhsUploadShopLogistics({ shop_id: shop.id })
  return (shop.logistics_List = data.map((plan) => ({ id: plan.planInfoId, name: plan.planInfoName })))
}

/** Gives a shop without a plan the first one. A chosen plan stays, also if the shop no longer has it. */
export async function presetPlan(shop: XhsShop): Promise<void> {
  try {
    const [first] = await loadPlans(shop)
    if (first && !shop.logisticsPlanId) setPlan(shop, first)
  } catch (thrown) {
    showError(toRequestError(thrown).msg)
  }
}
