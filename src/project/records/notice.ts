import { optional, type Fields } from '@/common/shape'
import { siteInfoShape, type Id, type SiteInfo } from './common'

export const messageType = { stall: 1, user: 2 } as const
export type MessageType = (typeof messageType)[keyof typeof messageType]

/** A message from a stall, or from the platform to this user. */
export interface MessageItem {
  id: Id
  title: string
  /** The content: HTML from a stall, plain text from the platform. */
  variable: string
  is_read: number
  create_time: string
  author_name: string
}

export const messageShape: Fields<MessageItem> = {
  title: 'text',
  variable: 'text',
  is_read: 'number',
  create_time: 'text',
  author_name: 'text',
}

export const noticeType = { offSale: 1, shortage: 2, turnedGift: 3, upload: 4, hangTags: 5 } as const
export const checkStatus = { waiting: 0, handled: 2 } as const

/** A notice from the platform about an order, listed goods or hang tags. */
export interface OrderNoticeItem {
  id: Id
  create_time: string
  /** A `noticeType`, or one that the app doesn't know. */
  notice_type: number
  notice_type_text: string
  /** A `checkStatus`. */
  check_status: number
  check_status_text: string
  /** The order's id. In a notice about listed goods, the id of their upload record. */
  order_id?: Id
  pt_id: Id
  thumb_url: string
  seller_name: string
  goods_sn: string
  content: string
  site_info?: SiteInfo
  site_id: number
}

export const orderNoticeShape: Fields<OrderNoticeItem> = {
  create_time: 'text',
  notice_type: 'number',
  notice_type_text: 'text',
  check_status: 'number',
  check_status_text: 'text',
  thumb_url: 'text',
  seller_name: 'text',
  goods_sn: 'text',
  content: 'text',
  site_info: optional(siteInfoShape),
  site_id: 'number',
}
