/** The form for a shop's daily upload: its values, its checks and the request body. */
import { cut, toAmount } from '@/common/money'
import type { Id } from '@/project/records/common'
import { platformCode } from '@/project/records/platforms'
import type { ManagedShop } from '@/project/records/shopSettings'
import type { SiteItem } from '@/project/records/site'

/**
 * Both `chosen` and `allButChosen` need a list of stalls; with `all` the list is sent empty.
 */
export const sellerType = { all: 0, chosen: 1, allButChosen: 2 } as const

/**
 * Splitting an empty text yields one empty entry, which counts as 0 and is dropped. '3,0,5' gives
 * ['3', '5'], and null gives [].
 */
const idsOf = (text?: Id | null): string[] =>
  String(text ?? '')
    .split(',')
    .filter((id) => Number(id) !== 0)

/** `sites` can be chosen in the form. Another saved site is kept too. */
export function toAutoForm(shop: ManagedShop, platform: number, sites: SiteItem[]) {
  const categories = idsOf(shop.selelct_goods_cate).map(Number)
  // `Number('')` and `Number(null)` are 0, which would mean midnight. NaN fails the check `start
  // >= 0` below, so an unset time becomes undefined while a saved 0 stays midnight.
  const start = shop.auto_start_time === '' ? NaN : Number(shop.auto_start_time ?? NaN)
  return {
    isOn: Number(shop.is_auto_copy_goods) === 1,
    count: Math.max(1, Number(shop.auto_copy_goods_count) || 0),
    startTime: start >= 0 ? start : undefined,
    hasRange: Number(shop.is_set_price_range) === 1,
    minPrice: String(toAmount(shop.min_price) || ''),
    maxPrice: String(toAmount(shop.max_price) || ''),
    imageType: Number(shop.image_type ?? 0),
    siteId: Number(shop.auto_site_id) || (sites[0]?.site_id ?? 0),
    sellerType: Number(shop.select_seller_type ?? 0),
    sellers: idsOf(shop.screen_out_shop),
    choosesCategories: categories.length > 0 || platform === platformCode.douyin,
    categories,
  }
}
export type AutoForm = ReturnType<typeof toAutoForm>

/**
 * 34200 seconds give 9.5, 30 and 0, which are rounded down and padded to "09:30:00".
 */
export const timeText = (seconds: number): string =>
  [seconds / 3600, (seconds % 3600) / 60, seconds % 60]
    .map((part) => String(Math.floor(part)).padStart(2, '0'))
    .join(':')

/** The seconds since midnight for a time in the format "HH:mm". */
export function secondsOf(time: string): number {
  // "09:30" gives 32400 + 1800 = 34200. Missing minutes count as 0.
  const [hours = 0, minutes = 0] = time.split(':').map(Number)
  return hours * 3600 + minutes * 60
}

/**
 * The maximum is checked first, so a range without one gets its own message. Equal prices are
 * refused too. Stalls are required only if the form shows them.
 */
export function validateAutoForm(form: AutoForm, showsSellers: boolean): string {
  if (form.hasRange && !cut(form.maxPrice)) return '请输入价格最大值！'
  if (form.hasRange && cut(form.minPrice) >= cut(form.maxPrice)) return '价格最小值不能大于最大值！'
  const needsSellers = showsSellers && form.sellerType !== sellerType.all
  return needsSellers && form.sellers.length === 0 ? '请选择至少一个档口！' : ''
}

/**
 * The form keeps prices, stalls and categories while their switches are off, so they are blanked
 * here. `is_water_image` isn't part of the form and is passed on from the shop.
 */
export const autoBody = (form: AutoForm, { is_water_image }: ManagedShop) => ({
  is_auto_copy_goods: Number(form.isOn),
  auto_copy_goods_count: form.count,
  auto_start_time: form.startTime,
  is_water_image,
  is_set_price_range: Number(form.hasRange),
  min_price: form.hasRange ? cut(form.minPrice) : 0,
  max_price: form.hasRange ? cut(form.maxPrice) : 0,
  image_type: form.imageType,
  auto_site_id: form.siteId,
  select_seller_type: form.sellerType,
  screen_out_shop: form.sellerType === sellerType.all ? '' : form.sellers.join(','),
  selelct_goods_cate: form.choosesCategories ? form.categories.join(',') : '',
})
