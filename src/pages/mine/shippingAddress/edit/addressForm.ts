import type { ParsedAddress } from '@/common/address'
import { read } from '@/common/shape'
import type { RegionNode, RegionRecord } from '@/components/zrview-ui/components/zr-regionPicker/region'
import { isSameId } from '@/project/records/common'
import { addressShape, type ShippingAddress } from '@/project/records/user'

/** A temporary address is made for the opener alone, and saved to the book only on request. */
export const editorType = { add: 0, change: 1, temporary: 3 } as const

const emptyAddress: ShippingAddress = {
  id: 0,
  shipping_name: '',
  mobile: '',
  province: '',
  province_id: 0,
  city: '',
  city_id: 0,
  district: '',
  district_id: 0,
  address: '',
  is_default: 0,
}

/** The address that the opener handed over as JSON; what can't be read gives an empty form. */
export function addressFrom(json = '{}'): ShippingAddress {
  try {
    return { ...emptyAddress, ...read<ShippingAddress>(JSON.parse(json), addressShape) }
  } catch {
    return { ...emptyAddress }
  }
}

/** The first validation error, or ''. */
export function addressFault(form: ShippingAddress): string {
  if (!form.shipping_name) return '请输入收件人！'
  if (!form.mobile) return '请输入手机号码！'
  if (!Number(form.province_id)) return '请选择省份！'
  if (!Number(form.city_id)) return '请选择城市!'
  if (!Number(form.district_id)) return '请选择区域!'
  return form.address ? '' : '请输入详细地址！'
}

export function addressBody(form: ShippingAddress): Omit<ShippingAddress, 'id'> {
  const { shipping_name, province, province_id, city, city_id, district, district_id, address } = form
  return {
    shipping_name,
    mobile: form.mobile.trim(),
    province,
    province_id,
    city,
    city_id,
    district,
    district_id,
    address,
    is_default: form.is_default,
  }
}

/** The region after a recognised text. A city never stays under another province than its own. */
export function matchRegion(
  tree: RegionNode[],
  found: Pick<ParsedAddress, 'province' | 'city' | 'area'>,
  before: Pick<RegionRecord, 'province_id'>,
): Partial<RegionRecord> {
  const province = tree.find(({ name }) => name === found.province || name === `${found.province}市`)
  if (!province) return {}
  const city = province.children?.find(({ name }) => name === found.city)
  if (!city && isSameId(province.id, before.province_id)) return {}
  const district = city?.children?.find(({ name }) => name === found.area)
  return {
    province_id: province.id,
    province: province.name,
    city_id: city?.id ?? 0,
    city: city?.name ?? '',
    district_id: district?.id ?? 0,
    district: district?.name ?? '',
  }
}
