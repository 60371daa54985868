/** Coupons, chats, notices, and the numbers of orders and after-sales that wait for the user. */
import { optional } from '@/common/shape'
import {
  siteInfoShape,
  type Count,
  type Id,
  type ListQuery,
  type Rows,
  type SiteInfo,
} from '../../records/common'
import { couponShape, type CouponItem } from '../../records/coupon'
import { messageShape, type MessageItem, type MessageType } from '../../records/notice'
import { ask, countedRows, get, reads } from '../calls'

export const messages = {
  loadCouponList: (params: ListQuery | { is_can_use: 1; use_scene: Id }) =>
    get<CouponItem[], Count>('v1/coupon/getCouponList', params)
      .then(reads([couponShape]))
      .then(countedRows),
  loadOrderNoticeCount: () =>
    get<{
      order_num_data: { status: number; order_num: number }[]
      deliver_num_data: { status: number; status_text: string; order_num: number }[]
    }>('v1/mrvOrder/getMyOrderDeliverNum').then(
      reads({
        order_num_data: [{ status: 'number', order_num: 'number' }],
        deliver_num_data: [{ status: 'number', status_text: 'text', order_num: 'number' }],
      }),
    ),
  loadRefundNoticeCount: () =>
    get<{ reflist: number; saletask: number; lanckinfo: number; exception: number }>(
      'v1/mrvOrder/getReturnTj',
    ).then(reads({ reflist: 'number', saletask: 'number', lanckinfo: 'number', exception: 'number' })),
  loadChatDatas: () =>
    ask<Rows<{ site_info?: SiteInfo }>>('kf/chatMessage/getChatList').then(
      reads({ data: [{ site_info: optional(siteInfoShape) }] }),
    ),
  loadNoticeList: (params: ListQuery & { msg_type: MessageType }) =>
    get<MessageItem[], Count>('v1/message/getList', params)
      .then(reads([messageShape]))
      .then(countedRows),
  readNotice: (params: { msg_id: Id[] }) => ask('v1/message/setRead', params),
}
