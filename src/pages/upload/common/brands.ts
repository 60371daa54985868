/** Each shop has its own brand for the goods, out of those that the platform allows it in the category. */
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

/** Lists what the shop's `search_brand_key` finds, unless that or the category has changed meanwhile. */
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

/** The shop's list is loaded once. It gives the id of the shop's brand, and from then on a brand if it has none. */
async function keepBrand(shop: UploadShop, form: UploadForm, platform: UploadPlatform): Promise<void> {
  const [first] = shop.brand_list
  if (first) {
    if (!shop.brand) Object.assign(shop, { brand_id: first.brand_id, brand: first.name_cn })
    return
  }
  const brands = await searchBrands(shop, form, platform).catch(() => [])
  shop.brand_id = brands.find(({ name_cn }) => name_cn === shop.brand)?.brand_id ?? shop.brand_id
}

/** A shop keeps its brand only if the category offers one of exactly that name. */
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
