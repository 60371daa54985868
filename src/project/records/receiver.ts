/**
 * The receiver of a parcel. The server spells its fields in three ways: `Receiver`, `PlatformReceiver`, `Consignee`. The
 * user always edits a `Receiver` (components/address/ReceiverRows.vue), and the functions below convert it.
 */
import type { Fields } from '@/common/shape'
import type { Id } from './common'

/** In the address book and in market orders. Where platforms hide their buyers, `mobile` and `address` contain "**". */
export interface Receiver {
  shipping_name: string
  mobile: string
  province: string
  province_id: Id
  city: string
  city_id: Id
  district: string
  district_id: Id
  address: string
}

/** In orders of the user's shops on other platforms, and in the forms for new orders. */
export interface PlatformReceiver {
  receiver_name1: string
  receiver_phone1: string
  province: string
  /** Missing or 0 for some orders. Then the names are looked up in the region tree. */
  province_id?: Id
  city: string
  city_id?: Id
  district: string
  district_id?: Id
  receiver_address1: string
}

/** In the cloud warehouse and in returns. The region has names only, no ids. */
export interface Consignee {
  receive_name: string
  receive_phone: string
  receive_province: string
  receive_city: string
  receive_area: string
  receive_address: string
}

export const receiverShape: Fields<Receiver> = {
  shipping_name: 'text',
  mobile: 'text',
  province: 'text',
  city: 'text',
  district: 'text',
  address: 'text',
}

export const platformReceiverShape: Fields<PlatformReceiver> = {
  receiver_name1: 'text',
  receiver_phone1: 'text',
  province: 'text',
  city: 'text',
  district: 'text',
  receiver_address1: 'text',
}

export const consigneeShape: Fields<Consignee> = {
  receive_name: 'text',
  receive_phone: 'text',
  receive_province: 'text',
  receive_city: 'text',
  receive_area: 'text',
  receive_address: 'text',
}

type RegionField = `${'province' | 'city' | 'district'}${'' | '_id'}`
type TypedField = Exclude<keyof Receiver, RegionField>

const typed: Record<TypedField, true> = { shipping_name: true, mobile: true, address: true }

/** What users type. After a lost reply, these tell whether the server has saved a receiver. */
export const typedFields = Object.keys(typed) as TypedField[]

export const emptyReceiver = (): Receiver => ({
  shipping_name: '',
  mobile: '',
  province: '',
  province_id: 0,
  city: '',
  city_id: 0,
  district: '',
  district_id: 0,
  address: '',
})

/** Takes the receiver's fields from an order or from an entry of the address book. */
export function receiverOf(record: Receiver): Receiver {
  const { shipping_name, mobile, province, province_id, city, city_id, district, district_id, address } =
    record
  return { shipping_name, mobile, province, province_id, city, city_id, district, district_id, address }
}

/** The receiver as it is sent to the server. */
export const receiverBody = (form: Receiver): Receiver => ({
  ...receiverOf(form),
  mobile: form.mobile.trim(),
})

export function toPlatformReceiver(receiver: Receiver): PlatformReceiver {
  const { shipping_name, mobile, address, ...region } = receiverOf(receiver)
  return { receiver_name1: shipping_name, receiver_phone1: mobile, receiver_address1: address, ...region }
}

/** An order form has no receiver until the user has chosen one. */
export const fromPlatformReceiver = (order: Partial<PlatformReceiver>): Receiver => ({
  shipping_name: order.receiver_name1 ?? '',
  mobile: order.receiver_phone1 ?? '',
  province: order.province ?? '',
  province_id: order.province_id ?? 0,
  city: order.city ?? '',
  city_id: order.city_id ?? 0,
  district: order.district ?? '',
  district_id: order.district_id ?? 0,
  address: order.receiver_address1 ?? '',
})

export const toConsignee = (receiver: Receiver): Consignee => ({
  receive_name: receiver.shipping_name,
  receive_phone: receiver.mobile,
  receive_province: receiver.province,
  receive_city: receiver.city,
  receive_area: receiver.district,
  receive_address: receiver.address,
})

export const fromConsignee = (consignee: Consignee): Receiver => ({
  shipping_name: consignee.receive_name,
  mobile: consignee.receive_phone,
  province: consignee.receive_province,
  province_id: 0,
  city: consignee.receive_city,
  city_id: 0,
  district: consignee.receive_area,
  district_id: 0,
  address: consignee.receive_address,
})

/** Returns the first error, or ''. The texts for a missing name and number can be replaced, as they differ by form. */
export function validateReceiver(
  form: Receiver,
  { name = '请输入收件人！', mobile = '请输入手机号码！' } = {},
): string {
  // The extension of a virtual number ("[1234]") alone is no name.
  if (/^\s*(?:\[\d+\])?$/.test(form.shipping_name)) return name
  if (!form.mobile.trim()) return mobile
  if (!Number(form.province_id)) return '请选择省份！'
  if (!Number(form.city_id)) return '请选择城市!'
  if (!Number(form.district_id)) return '请选择区域!'
  return form.address ? '' : '请输入详细地址！'
}
