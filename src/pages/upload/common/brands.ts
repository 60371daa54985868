/** Each shop has its own brand for the goods. The platform decides which brands a shop may use in a category. */
import { $api } from '@/project/api'
import { isSameId } from '@/project/records/common'
import type { Brand, UploadShop } from '@/project/records/upload'
import type { UploadForm } from './form'
import type { UploadPlatform } from './platform'

export function clearBrand(shop: UploadShop, { nullBrandValue }: UploadPlatform): void {
  if (!nullBrandValue) return
  shop.brand_id = nullBrandValue.brand_id
  shop.brand = nullBrandValue.name_cn
}

/**
 * Searches for the shop's `search_brand_key`. Sets `brand_list`, unless the text or the category has changed meanwhile.
 */
export async function searchBrands(
  shop: UploadShop,
  { uploadDatas }: UploadForm,
  platform: UploadPlatform,
): Promise<Brand[]> {
  const { search_brand_key: brand_name } = shop
  const { pt_c_id: cate_id } = uploadDatas
  const { data } = await $api.upload.loadUploadBrandList({
    shop_id: shop.id,
    pt_id: platform.platform_type,
    cate_id,
    propId: uploadDatas.brand_property?.property_id ?? '',
    brand_name,
  })
  const brands = data.map(({ brand_id, brand_name }) => ({ brand_id, name_cn: brand_name, name_en: '' }))
  if (shop.search_brand_key === brand_name && isSameId(cate_id, uploadDatas.pt_c_id)) shop.brand_list = brands
  return brands
}

/**
 * For platforms without a value for "no brand" (JD). The first call loads the list and finds the id of the shop's
 * brand; later calls give a shop without a brand the first one of the list.
 */
async function keepBrand(shop: UploadShop, form: UploadForm, platform: UploadPlatform): Promise<void> {
  const [first] = shop.brand_list
  if (first) {
    if (!shop.brand) Object.assign(shop, { brand_id: first.brand_id, brand: first.name_cn })
    return
  }
  const brands = await searchBrands(shop, form, platform).catch(() => [])
  shop.brand_id = brands.find(({ name_cn }) => name_cn === shop.brand)?.brand_id ?? shop.brand_id
}

/**
 * Checks a shop's brand after a change of category: it is kept only if the category has a brand of exactly this name.
 */
export async function confirmBrand(
  shop: UploadShop,
  form: UploadForm,
  platform: UploadPlatform,
): Promise<void> {
  if (!platform.nullBrandValue) return keepBrand(shop, form, platform)
  const { brand } = shop
  const { pt_c_id } = form.uploadDatas
  if (!brand) return clearBrand(shop, platform)

  shop.search_brand_key = brand
  const brands = await searchBrands(shop, form, platform).catch(() => [])
  if (shop.brand !== brand || !isSameId(pt_c_id, form.uploadDatas.pt_c_id)) return
  const found = brands.find(({ name_cn }) => name_cn === brand)
  if (found) shop.brand_id = found.brand_id
  else clearBrand(shop, platform)
}
