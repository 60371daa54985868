/** Delivery promises: every JD product needs one. They differ from shop to shop and from category to category. */
import { $api } from '@/project/api'
import { isSameId } from '@/project/records/common'
import type { ShopPlan } from '@/project/records/upload'
import type { JdForm, JdShop } from './service'

export function setPromise(shop: JdShop, { id, name }: ShopPlan = { id: 0, name: '' }): void {
  shop.promise_id = id
  shop.promise_name = name
}

export async function loadPromises(shop: JdShop, { uploadDatas }: JdForm): Promise<ShopPlan[]> {
  const cate_id = uploadDatas.pt_c_id
  const known = shop.promise_list[cate_id]
  if (known?.length) return known
  const { data } = await $api.upload.loadJDUploadCategorySendTemplateList({ shop_id: shop.id, cate_id })
  return (shop.promise_list[cate_id] = data.promiseTemplateDtoList.map((promise) => ({
    id: promise.templateId,
    name: promise.templateName,
  })))
}

/** Keeps the chosen promise if the category has it. Otherwise the shop gets the first one. */
export async function initPromise(shop: JdShop, form: JdForm): Promise<void> {
  const { pt_c_id } = form.uploadDatas
  let promises: ShopPlan[] = []
  try {
    promises = await loadPromises(shop, form)
  } finally {
    const isChosen = promises.some(({ id }) => isSameId(id, shop.promise_id))
    if (!isChosen && isSameId(pt_c_id, form.uploadDatas.pt_c_id)) setPromise(shop, promises[0])
  }
}
