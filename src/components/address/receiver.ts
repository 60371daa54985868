/** Who gets a parcel: what all forms for it check and send. */
import type { Consignee } from '@/project/records/common'
import type { Receiver } from '@/project/records/user'

export type { Receiver }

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

/** The receiver's fields of an order or of an entry of the address book. */
export function receiverOf(record: Receiver): Receiver {
  const { shipping_name, mobile, province, province_id, city, city_id, district, district_id, address } =
    record
  return { shipping_name, mobile, province, province_id, city, city_id, district, district_id, address }
}

export const receiverBody = (form: Receiver): Receiver => ({
  ...receiverOf(form),
  mobile: form.mobile.trim(),
})

/** The first validation error, or ''. Forms differ in how they ask for name and number. */
export function receiverFault(
  form: Receiver,
  { name = '请输入收件人！', mobile = '请输入手机号码！' } = {},
): string {
  // The extension of a virtual number alone is no name.
  if (/^\s*(?:\[\d+\])?$/.test(form.shipping_name)) return name
  if (!form.mobile.trim()) return mobile
  if (!Number(form.province_id)) return '请选择省份！'
  if (!Number(form.city_id)) return '请选择城市!'
  if (!Number(form.district_id)) return '请选择区域!'
  return form.address ? '' : '请输入详细地址！'
}

/** The same under the names of platform orders, which the pages that create orders use too. */
export const asOrderReceiver = (receiver: Receiver) => {
  const { shipping_name, mobile, address, ...region } = receiverOf(receiver)
  return { receiver_name1: shipping_name, receiver_phone1: mobile, receiver_address1: address, ...region }
}

export const toConsignee = (receiver: Receiver): Consignee => ({
  receive_name: receiver.shipping_name,
  receive_phone: receiver.mobile,
  receive_province: receiver.province,
  receive_city: receiver.city,
  receive_area: receiver.district,
  receive_address: receiver.address,
})

/** The region's ids stay 0. */
export const fromConsignee = (consignee: Consignee): Receiver => ({
  ...emptyReceiver(),
  shipping_name: consignee.receive_name,
  mobile: consignee.receive_phone,
  province: consignee.receive_province,
  city: consignee.receive_city,
  district: consignee.receive_area,
  address: consignee.receive_address,
})
