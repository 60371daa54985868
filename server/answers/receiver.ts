import type { Consignee, Receiver } from '../../src/project/records/receiver'
import { refuse } from '../reply'
import type { Call } from '../router'

/** The receiver in the request. `district_id` may be missing, since some cities have no districts. */
export function receiverOf({ text, number }: Call): Receiver {
  return {
    shipping_name: text('shipping_name') || refuse('请填写收件人'),
    mobile: text('mobile') || refuse('请填写收件人手机号'),
    province: text('province'),
    province_id: number('province_id') || refuse('请选择省份'),
    city: text('city'),
    city_id: number('city_id') || refuse('请选择城市'),
    district: text('district'),
    district_id: number('district_id'),
    address: text('address') || refuse('请填写详细地址'),
  }
}

export const contactOf = ({ text }: Call) => ({
  receive_name: text('receive_name') || refuse('请填写收件人'),
  receive_phone: text('receive_phone') || refuse('请填写手机号码'),
})

/** The receiver of goods from a warehouse. These requests have no region ids. */
export const consigneeOf = (call: Call): Consignee => ({
  ...contactOf(call),
  receive_province: call.text('receive_province') || refuse('请选择省份'),
  receive_city: call.text('receive_city'),
  receive_area: call.text('receive_area'),
  receive_address: call.text('receive_address') || refuse('请填写详细地址'),
})
