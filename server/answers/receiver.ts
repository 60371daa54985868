import type { OrderReceiver } from '../../src/project/records/order'
import { refuse } from '../reply'
import type { Call } from '../router'

/** The receiver that a call names. Some cities have no districts. */
export function receiverOf({ text, number }: Call): OrderReceiver {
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
