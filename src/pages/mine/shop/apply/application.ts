import { read } from '@/common/shape'
import { isSameId, type Id } from '@/project/records/common'
import type { ShopTag } from '@/project/records/shop'
import {
  shopApplicationShape,
  type ShopApplicationForm,
  type ShopOpenApplyItem,
} from '@/project/records/shopApplication'

/** The fields that the form edits. Empty without an application. */
export function formOf(application?: ShopApplicationForm): ShopApplicationForm {
  const all = read<ShopApplicationForm>(application, shopApplicationShape)
  const { shop_image, shop_name, mobile, qq, wechat, address, tag_list, qy_name, qy_code, license_url } = all
  const place = { lng: Number(all.lng) || 0, lat: Number(all.lat) || 0 }
  return {
    shop_image,
    shop_name,
    mobile,
    qq,
    wechat,
    address,
    tag_list,
    qy_name,
    qy_code,
    license_url,
    ...place,
  }
}

/** As a text to compare: the server may round the position, and send ids as texts. */
function contentOf(application: ShopOpenApplyItem): string {
  const { lng, lat, tag_list, ...texts } = formOf(application)
  return JSON.stringify([
    `${application.site_id}`,
    lng.toFixed(4),
    lat.toFixed(4),
    tag_list.map(String),
    texts,
  ])
}

export const isSameApplication = (one: ShopOpenApplyItem, other: ShopOpenApplyItem): boolean =>
  contentOf(one) === contentOf(other)

/** The tags with these ids, in their order, without those that the site doesn't have. */
export const tagsAmong = (tags: ShopTag[], ids: Id[]): ShopTag[] =>
  ids.flatMap((id) => tags.find((tag) => isSameId(tag.id, id)) ?? [])

export const hasLocation = ({ lng, lat }: ShopApplicationForm): boolean => Boolean(lng && lat)

/** Returns the first validation error, or ''. */
export function validateApplication(form: ShopApplicationForm, hasSite: boolean): string {
  if (!hasSite) return '请选择入驻站点！'
  if (![form.shop_name, form.mobile.trim(), form.qq, form.address].every(Boolean)) return '请完善档口信息！'
  if (!hasLocation(form)) return '请设置好档口准确定位！'
  const company = [form.license_url, form.qy_name, form.qy_code]
  return company.some(Boolean) && !company.every(Boolean) ? '如需进行企业认证，请完善企业认证信息！' : ''
}
