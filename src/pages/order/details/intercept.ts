/** The request to the courier to stop a parcel, or to redirect it to another address. */
import { isPassword } from '@/common/validators'
import { destinationType, type OrderItem } from '@/project/records/order'
import { receiverBody, type Receiver } from '@/project/records/receiver'

/**
 * The keys are also used to look up `destinationType` in `interceptBody`, so a new kind needs an
 * entry there as well.
 */
export const interceptKinds = {
  intercept: {
    title: '拦截快递',
    prompt: (order: OrderItem) =>
      `确定要拦截${order.shipping_comp_name}(${order.shipping_sn})吗？ 快递可能因为“天气”，“已在派送中”等原因导致拦截失败，是否继续？`,
    successText: '拦截信息已发送至快递公司进行拦截，请留意后续是否拦截成功！',
  },
  redirect: {
    title: '修改派件地址',
    prompt: (order: OrderItem) =>
      `对已发货的快递修改“收货地址”需等待${order.shipping_comp_name}审核，审核可能会因（已在派送中）等特殊原因导致修改失败。`,
    successText: '新派件地址已发送至快递公司进行修改，请留意后续是否修改成功！',
  },
}

export interface InterceptForm {
  kind: keyof typeof interceptKinds
  password: string
  /** Only used for a redirection. */
  receiver: Receiver
}

/** Platforms replace parts of their buyers' numbers and addresses with this. */
const HIDDEN_PART = '**'

/**
 * Returns the message of the first fault, or '' if the form can be sent. The password comes first
 * because both kinds need it.
 */
export function validateInterception({ kind, password, receiver }: InterceptForm): string {
  if (!isPassword(password)) return '密码应为6-20位的字符密码组成！'
  // An interception doesn't send the receiver, so hidden parts in it must not block the request.
  if (kind === 'intercept') return ''
  if (!receiver.shipping_name.trim()) return '派送地址收件人不能为空！'
  if (!receiver.mobile.trim()) return '派送地址手机号不能为空！'
  if (receiver.mobile.includes(HIDDEN_PART)) return '派送地址手机号需重新填写明文号码！'
  if (!receiver.province || !receiver.city || !receiver.district) return '派送地址省市区需要选择完整！'
  if (!receiver.address.trim()) return '派送地址详细地址不能为空！'
  if (receiver.address.includes(HIDDEN_PART)) return '派送地址详细地址需重新填写，避免省略地址无法派送！'
  return ''
}

/**
 * For an interception the spread gets `false` and adds nothing. A number like '139****1111' would
 * go out as it is, so a redirection has to pass `validateInterception` first.
 */
export const interceptBody = ({ kind, password, receiver }: InterceptForm) => ({
  destination_type: destinationType[kind],
  user_password: password,
  ...(kind === 'redirect' && receiverBody(receiver)),
})
