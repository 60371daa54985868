/** Beside its freight template each shop needs a logistics plan. */
import { toRequestError } from '@/common/errors'
import { showError } from '@/common/feedback'
import { $api } from '@/project/api'
import type { LogisticsPlan } from '@/project/records/xiaohongshu'
import type { XhsShop } from './service'

export function setPlan(shop: XhsShop, plan: LogisticsPlan): void {
  shop.logisticsPlanId = plan.planInfoId
  shop.logisticsPlanName = plan.planInfoName
}

export async function loadPlans(shop: XhsShop): Promise<void> {
  const { data } = await $api.upload.loadXhsUploadShopLogistics({ shop_id: shop.id })
  shop.logistics_List = data
}

/** A shop without a plan takes its first. One that is chosen stays, even if the list no longer holds it. */
export async function presetPlan(shop: XhsShop): Promise<void> {
  try {
    await loadPlans(shop)
    const [first] = shop.logistics_List
    if (first && !shop.logisticsPlanId) setPlan(shop, first)
  } catch (thrown) {
    showError(toRequestError(thrown).msg)
  }
}
