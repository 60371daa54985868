/** The user's own hang tags (吊牌). A site's warehouse stores them and attaches them to his orders. */
import type { Fields } from '@/common/shape'
import type { HangTag } from './addedGoods'
import { siteInfoShape, type Id, type SiteInfo } from './common'

/** `is_recovery`: whether the warehouse recovers the tags (吊牌回收). */
export const recovery = { on: 1, off: 2 } as const

export interface BrandLabelItem extends HangTag {
  id: Id
  brand_label_name: string
  image_url: string
  site_id: Id
  site_info: SiteInfo
  /** A `recovery`. */
  is_recovery: number
  /** 1: can be chosen for orders. */
  status: number
  create_time: string
}

export const brandApplyStatus = { created: 0, underWay: 1, stocked: 2 } as const
export const brandPayStatus = { unpaid: 0, paid: 1, cancelled: 2 } as const

/** How the tags are sent to the warehouse. This can be changed after applying. */
export interface BrandPosting {
  image_url: string
  courier_no: string
  /** The courier company's name. */
  wp_name: string
  remark: string
}

export interface BrandApplyBody extends BrandPosting {
  /** The tag of which more are sent; 0 for a new one. */
  order_brand_label_id: Id
  brand_name: string
  site_id: Id
  apply_num: number
}

/** An application to store tags in the warehouse. */
export interface BrandApplyItem extends Omit<BrandApplyBody, 'order_brand_label_id'> {
  id: Id
  site_info: SiteInfo
  /** Fen. */
  pay_amount: number
  pay_status: number
  status: number
  status_text: string
  /** How many tags were stored. The server's spelling. */
  warehous_num: number
  create_time: string
  update_time: string
}

export const brandLabelShape: Fields<BrandLabelItem> = {
  brand_label_name: 'text',
  num: 'number',
  image_url: 'text',
  site_info: siteInfoShape,
  is_recovery: 'number',
  status: 'number',
  create_time: 'text',
}

export const brandApplyShape: Fields<BrandApplyItem> = {
  image_url: 'text',
  courier_no: 'text',
  wp_name: 'text',
  brand_name: 'text',
  remark: 'text',
  site_info: siteInfoShape,
  apply_num: 'number',
  pay_amount: 'number',
  pay_status: 'number',
  status: 'number',
  status_text: 'text',
  warehous_num: 'number',
  create_time: 'text',
  update_time: 'text',
}
