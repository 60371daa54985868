import { Format, parseTime } from '@/common/date'
import { optional, read } from '@/common/shape'
import { $api } from '@/project/api'
import { isSameId, type Id } from '@/project/records/common'
import type { LogisticsTrace, OrderItem } from '@/project/records/order'
import { orderShape } from '@/project/records/orderShapes'
import { $user } from '@/project/user'

const HAND_OVER = 'orderDetails'
/** This company wants the last four digits of the receiver's phone number. */
const NEEDS_PHONE = 'SF'

/** Hands the order over to the logistics page, which then needn't load it. */
export const saveTracedOrder = (order: OrderItem): Promise<void> => $user.saveTempDatas(order, HAND_OVER)

export function getTracedOrder(id: Id | undefined): OrderItem | undefined {
  const order = read<OrderItem | undefined>($user.getTempDatas(HAND_OVER)?.data, optional(orderShape))
  return isSameId(order?.id, id) ? order : undefined
}

export async function loadTrace({ shipping_sn, wp_code, mobile }: OrderItem): Promise<LogisticsTrace> {
  const { data } = await $api.utils.logisticsTraceSearch({
    mailNo: shipping_sn,
    ...(wp_code === NEEDS_PHONE && { tel: mobile.slice(-4) }),
  })
  const trace = data.mailNo ? data : { mailNo: shipping_sn, logisticsStatusDesc: '暂无信息' }
  return { ...trace, cpCode: data.mailNo && data.cpCode ? data.cpCode : wp_code }
}

/** The server sends the time of a step in ms or as a text. */
export function stepTime(time: number | string): string {
  const date = typeof time === 'string' && /^[\d :/-]+$/.test(time) ? parseTime(time) : new Date(time)
  return date.getTime() ? Format(date, 'yyyy-MM-dd hh:mm:ss') : ''
}
