/** Who gets a parcel: what all forms for it check and send. */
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
  if (!form.shipping_name) return name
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
