/** A shop's delivery promise, without which JD takes no product. */
import { $api } from '@/project/api'
import type { Id } from '@/project/records/common'
import type { JdPromise } from '@/project/records/jingdong'
import type { JdShop } from './service'

export function setPromise(shop: JdShop, { templateId, templateName }: JdPromise): void {
  shop.promise_id = templateId
  shop.promise_name = templateName
}

/** Once a shop has promises they serve every category. A failure is not told: the check names what is missing. */
export async function initPromise(shop: JdShop, cate_id: Id): Promise<void> {
  if (shop.promise_list.length === 0) {
    const params = { shop_id: shop.id, cate_id }
    const reply = await $api.upload.loadJDUploadCategorySendTemplateList(params).catch(() => undefined)
    if (reply && shop.promise_list.length === 0) shop.promise_list = reply.data.promiseTemplateDtoList
  }
  const [first] = shop.promise_list
  if (first && !shop.promise_id) setPromise(shop, first)
}
