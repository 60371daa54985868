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

/** The receiver with the field names of platform orders, which the forms for new orders use too. */
export const toOrderReceiver = (receiver: Receiver) => {
  const { shipping_name, mobile, address, ...region } = receiverOf(receiver)
  return { receiver_name1: shipping_name, receiver_phone1: mobile, receiver_address1: address, ...region }
}

/** The receiver with the field names of the cloud warehouse and of returns. */
export const toConsignee = (receiver: Receiver): Consignee => ({
  receive_name: receiver.shipping_name,
  receive_phone: receiver.mobile,
  receive_province: receiver.province,
  receive_city: receiver.city,
  receive_area: receiver.district,
  receive_address: receiver.address,
})

/** The reverse of `toConsignee`. The ids of the region are 0, as a consignee has only the names. */
export const fromConsignee = (consignee: Consignee): Receiver => ({
  ...emptyReceiver(),
  shipping_name: consignee.receive_name,
  mobile: consignee.receive_phone,
  province: consignee.receive_province,
  city: consignee.receive_city,
  district: consignee.receive_area,
  address: consignee.receive_address,
})
