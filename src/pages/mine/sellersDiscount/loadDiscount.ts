/*
 * Fetches a discount application first, because its goods id and its site's code are needed to
 * request the goods.
 */
import { $api } from '@/project/api'
import type { Id } from '@/project/records/common'

/** Loads an application and its goods. */
export async function loadDiscount(id: Id) {
  const application = (await $api.user.loadSellersDiscountDetails({ id })).data
  const goods = (
    await $api.goods.loadGoodsDetail({ goods_id: application.goods_id }, application.site_info.site_code)
  ).data
  return { application, goods }
}
