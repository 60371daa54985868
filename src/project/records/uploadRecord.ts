import type { Fields } from '@/common/shape'
import { siteInfoShape, type Id, type Money, type SiteInfo } from './common'

/** Market goods that have been listed in one of the user's shops. */
export interface UploadRecordItem {
  id: Id
  pt_id: Id
  shop_id: Id
  pt_shop_name: string
  pt_goods_id: Id
  /** 0: on sale in that shop, 1: no longer. */
  platform_is_xj: number
  platform_is_xj_text: string
  /** When the market goods went off the shelf; 0: still on sale. */
  xj_time: number
  /** An unread notice about the market goods: 1 off the shelf, 2 new price. */
  notification_type?: number
  /** A `dealStatus`. */
  deal_status: number
  /** Not 0: listed by an `AutoUploadTaskItem`, not on an upload page. */
  is_auto: number
  goods_id: Id
  goods_img: string
  mrv_shop_name: string
  goods_sn: string
  price: Money
  cate_path: string
  create_time: string
  remark: string
}

export const uploadRecordShape = {
  pt_shop_name: 'text',
  platform_is_xj: 'number',
  platform_is_xj_text: 'text',
  xj_time: 'number',
  notification_type: 'number',
  deal_status: 'number',
  is_auto: 'number',
  goods_img: 'text',
  mrv_shop_name: 'text',
  goods_sn: 'text',
  cate_path: 'text',
  create_time: 'text',
  remark: 'text',
} satisfies Fields<UploadRecordItem>

/** Whether the user has dealt with market goods that went off the shelf. */
export const dealStatus = { waiting: 1, handled: 2 } as const

export const dealAction = { ignore: 1, takeOffSale: 2 } as const
export type DealAction = (typeof dealAction)[keyof typeof dealAction]

export const isOnSale = (record: UploadRecordItem): boolean => record.platform_is_xj === 0

export interface UploadRecordDetails extends UploadRecordItem {
  thumb_url: string
  mrv_goods_id: Id
  /** Whether the market goods are on sale, as text. */
  xj_status: string
  site_info: SiteInfo
  pt_goods_url: string
  pt_name: string
  up_type: string
}

export const uploadRecordDetailsShape: Fields<UploadRecordDetails> = {
  ...uploadRecordShape,
  thumb_url: 'text',
  xj_status: 'text',
  pt_goods_url: 'text',
  pt_name: 'text',
  up_type: 'text',
  platform_is_xj_text: 'text',
  create_time: 'text',
  site_info: siteInfoShape,
}

/** Goods that the server lists, or has listed, by itself. */
export interface AutoUploadTaskItem {
  shop_name: string
  /** An `uploadTaskStatus`. */
  task_status: number
  task_status_text: string
  task_type_text: string
  do_time: string
  goods_id: Id
  goods_info: { thumb_url?: string; goods_sn?: string; shop_name: string; site_info: SiteInfo; price?: Money }
  error_msg: string
}

export const uploadTaskStatus = { failed: -1, notStarted: 0, done: 3 } as const

export const autoUploadTaskShape: Fields<AutoUploadTaskItem> = {
  shop_name: 'text',
  task_status: 'number',
  task_status_text: 'text',
  task_type_text: 'text',
  do_time: 'text',
  goods_info: { thumb_url: 'text', goods_sn: 'text', shop_name: 'text', site_info: siteInfoShape },
  error_msg: 'text',
}
