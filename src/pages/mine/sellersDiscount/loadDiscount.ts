import { $api } from '@/project/api'
import type { Id } from '@/project/records/common'

/** An application with the goods that it is for. */
export async function loadDiscount(id: Id) {
  const application = (await $api.user.loadSellersDiscountDetails({ id })).data
  const goods = (
    await $api.goods.loadGoodsDetail({ goods_id: application.goods_id }, application.site_info.site_code)
  ).data
  return { application, goods }
}
