/** The user's shops, and whether goods can be listed in them. */
import { toRequestError } from '@/common/errors'
import { $api } from '@/project/api'
import { isSameId, type Id } from '@/project/records/common'
import { shopPermission } from '@/project/records/platformShop'
import { shopType } from '@/project/records/platforms'
import {
  shopRefusalText,
  type FreightTemplate,
  type SourceShop,
  type UploadShop,
} from '@/project/records/upload'
import type { UploadPlatform } from './platform'

type CheckedPlatform = Pick<UploadPlatform, 'platform_name' | 'platform_type' | 'loadShopRule'>

/** Loads the user's shops. Their `is_up` tells whether they have the goods already. */
export const loadShopsFor = (goods_id: Id, { platform_type }: Pick<UploadPlatform, 'platform_type'>) =>
  $api.upload.loadUploadShopList({
    pt_id: platform_type,
    shop_type: shopType.taobao,
    goods_id,
    sq_type: shopPermission.listing,
  })

export const toUploadShop = (shop: SourceShop): UploadShop => ({
  ...shop,
  checked: shop.is_default === 1,
  disable: false,
  msg: '',
  show: false,
  goods_title: '',
  template_list: [],
  template_value: 0,
  brand_list: [],
  search_brand_key: '',
  water_image_list: [],
})

export const usableShops = <Shop extends UploadShop>(shops: Shop[]): Shop[] =>
  shops.filter((shop) => !shop.disable)

export function disableShop(shop: UploadShop, msg: string): void {
  Object.assign(shop, { disable: true, checked: false, show: false, msg })
}

export function enableShop(shop: UploadShop): void {
  Object.assign(shop, { disable: false, msg: '' })
}

const noTemplate: FreightTemplate = { template_id: '', template_name: '' }

export function setFreightTemplate(shop: UploadShop, template = noTemplate): void {
  // The entered weight or volume doesn't fit a template that charges by another unit.
  if (!isSameId(template.template_valuation ?? 0, shop.template_valuation ?? 0)) shop.template_value = 0
  shop.template_id = template.template_id
  shop.template_name = template.template_name
  shop.template_valuation = template.template_valuation
}

/** Disables a shop without a freight template, or whose data can't be loaded. Never rejects. */
async function checkShop(shop: UploadShop, platform: CheckedPlatform): Promise<void> {
  const { platform_name, platform_type } = platform
  const wasLoaded = shop.template_list.length > 0
  try {
    const { data } = await $api.upload.loadUploadShopTempateList({ pt_id: platform_type, shop_id: shop.id })
    shop.template_list = data
  } catch (thrown) {
    shop.template_list = []
    return disableShop(shop, shopRefusalText(toRequestError(thrown).msg))
  }

  const [first] = shop.template_list
  if (!first) return disableShop(shop, `店铺授权未设置运费模板，请先到${platform_name}平台添加运费模板！`)
  try {
    await platform.loadShopRule?.(shop)
  } catch {
    return disableShop(shop, '项目报错，请联系开发人员修复！')
  }
  enableShop(shop)
  if (shop.checked) shop.show = true
  // A template that the shop no longer has is removed. Only a shop that has never had one gets the first of the list.
  const current = shop.template_list.find(({ template_id }) => isSameId(template_id, shop.template_id))
  const hadTemplate = wasLoaded || Boolean(shop.template_id && shop.template_name)
  setFreightTemplate(shop, current ?? (hadTemplate ? undefined : first))
}

export async function checkShops(shops: UploadShop[], platform: CheckedPlatform): Promise<void> {
  await Promise.all(shops.map((shop) => checkShop(shop, platform)))
}
