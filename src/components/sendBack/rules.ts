/** Checks and request bodies of the send-back forms. */
import { isMobile } from '@/common/validators'
import { fenToYuan } from '@/common/money'
import type { Id } from '@/project/records/common'
import type { CourierItem } from '@/project/records/courier'
import { emptyReceiver, receiverBody, toConsignee, type Receiver } from '@/project/records/receiver'
import { sendBackKind, sendBackWay, type SendBackBody, type SendBackItem } from '@/project/records/sendBack'

export interface SendBackForm {
  /** One of `sendBackWay`. */
  way: number
  receiver: Receiver
  courier?: Pick<CourierItem, 'id' | 'logistics_company'>
}

export const defaultSendBackCourier = (couriers: CourierItem[]): CourierItem | undefined =>
  couriers.find(({ is_def }) => Number(is_def) === 1) ?? couriers[0]

/** The price of an application in yuan. For destroyed goods it is the subsidy that the user gets. */
export function paymentOf({
  courier_type,
  payment_money,
}: Pick<SendBackItem, 'courier_type' | 'payment_money'>): number | undefined {
  const yuan = fenToYuan(payment_money)
  return yuan !== undefined && courier_type === sendBackWay.destroy ? Math.abs(yuan) : yuan
}

/** Only goods sent by courier have an address, and destroyed goods have no receiver at all. */
export function receiverByWay({ way, receiver }: SendBackForm): Receiver {
  if (way === sendBackWay.courier) return receiver
  const { shipping_name, mobile } = way === sendBackWay.destroy ? emptyReceiver() : receiver
  return { ...emptyReceiver(), shipping_name, mobile, province_id: '', city_id: '', district_id: '' }
}

const bodyOf = ({ way, receiver, courier }: SendBackForm, goods_type: number): SendBackBody => ({
  goods_type,
  courier_type: way,
  ...toConsignee(receiverBody(receiver)),
  province_id: receiver.province_id,
  city_id: receiver.city_id,
  district_id: receiver.district_id,
  wp_id: courier?.id ?? '',
  v: 2,
})

export const parcelFeeBody = (form: SendBackForm, number: string): SendBackBody => ({
  ...bodyOf(form, sendBackKind.parcel),
  courier_no: number.trim(),
})

export function parcelSaveBody(form: SendBackForm, number: string): SendBackBody {
  const courier = form.way === sendBackWay.courier ? form.courier : undefined
  return parcelFeeBody({ way: form.way, receiver: receiverByWay(form), courier }, number)
}

export const editBody = (form: SendBackForm, number: string, id: Id): SendBackBody & { id: Id } => ({
  id,
  ...parcelFeeBody(form, number),
  receive_phone: form.receiver.mobile,
})

/** Used both to calculate the fee and to save. */
export const stockBody = (form: SendBackForm, lines: NonNullable<SendBackBody['items']>): SendBackBody => ({
  ...bodyOf(form, sendBackKind.stock),
  items: lines.map(({ sku_id, goods_num }) => ({ sku_id, goods_num })),
})

/** The server needs the region's ids, its names are not enough. */
const hasWholeRegion = ({ province_id, city_id, district_id }: Receiver): boolean =>
  [province_id, city_id, district_id].every(Number)

/** An error text while the form lacks something that the fee depends on, or ''. */
export function validateFee({ receiver, courier }: SendBackForm): string {
  const { shipping_name, mobile, address } = receiver
  const needed = [shipping_name, mobile.trim(), hasWholeRegion(receiver), address, courier]
  return needed.every(Boolean) ? '' : '请先完善退回信息！'
}

/** `checked`: the number of the parcel that the server has accepted. */
export function validateNumber(typed: string, checked: string | undefined): string {
  if (!typed.trim()) return '请先填写快递单号，并检测是否支持寄回！'
  if (checked === undefined) return '请先检测快递单号是否支持寄回！'
  return typed.trim() === checked ? '' : '申请快递单号错误，请重新检测快递单号！'
}

/** The first error text for receiver and fee, or ''. */
export function validateSave({ way, receiver }: SendBackForm, hasFee: boolean): string {
  if (way === sendBackWay.destroy) return ''
  const byCourier = way === sendBackWay.courier
  if (!receiver.shipping_name) return byCourier ? '收件人不能为空！' : '取件人不能为空！'
  if (!receiver.mobile.trim()) return '手机号码不能为空！'
  if (!isMobile(receiver.mobile.trim())) return '手机号码格式错误，请检查输入号码！'
  if (byCourier && !hasWholeRegion(receiver)) return '请选择完整的省市区！'
  if (byCourier && !receiver.address) return '详细地址不能为空！'
  return hasFee ? '' : '请先获取寄回费用！'
}
