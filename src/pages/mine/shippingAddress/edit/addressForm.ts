import type { ParsedAddress } from '@/common/address'
import { read } from '@/common/shape'
import { emptyReceiver, receiverBody } from '@/components/address/receiver'
import { findRegion } from '@/components/address/regionTree'
import type { RegionNode, RegionRecord } from '@/components/zrview-ui/components/zr-regionPicker/region'
import { isSameId } from '@/project/records/common'
import { addressShape, type ShippingAddress } from '@/project/records/user'

/** A temporary address is made for the opener alone, and saved to the book only on request. */
export const editorType = { add: 0, change: 1, temporary: 3 } as const

const emptyAddress: ShippingAddress = { id: 0, ...emptyReceiver(), is_default: 0 }

/** The address that the opener handed over as JSON; what can't be read gives an empty form. */
export function addressFrom(json = '{}'): ShippingAddress {
  try {
    return { ...emptyAddress, ...read<ShippingAddress>(JSON.parse(json), addressShape) }
  } catch {
    return { ...emptyAddress }
  }
}

export const addressBody = (form: ShippingAddress) => ({ ...receiverBody(form), is_default: form.is_default })

/** The region after a recognised text. A city never stays under another province than its own. */
export function matchRegion(
  tree: RegionNode[],
  found: Pick<ParsedAddress, 'province' | 'city' | 'area'>,
  before: Pick<RegionRecord, 'province_id'>,
): Partial<RegionRecord> {
  const { province, city, district } = findRegion(tree, { ...found, district: found.area })
  if (!province) return {}
  if (!city && isSameId(province.id, before.province_id)) return {}
  return {
    province_id: province.id,
    province: province.name,
    city_id: city?.id ?? 0,
    city: city?.name ?? '',
    district_id: district?.id ?? 0,
    district: district?.name ?? '',
  }
}
