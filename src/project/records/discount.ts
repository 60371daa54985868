/** The user's application to a stall for a lower price of its goods. Prices are yuan. */
import type { Fields } from '@/common/shape'
import { siteInfoShape, type Id, type Money, type SiteInfo } from './common'

export const discountType = { goods: 1, sku: 2, combination: 3 } as const
export const reviewStatus = { refused: -1, waiting: 0, passed: 1 } as const

export interface DiscountLine {
  /** 0: the price applies to all SKUs. */
  sku_id: Id
  apply_sku_price: Money
}

interface DiscountDetailItem extends DiscountLine {
  id: Id
  /** The price that was granted; 0 or empty before the review. */
  agree_sku_price?: Money
  sku_code?: string
  thumb_url?: string
}

export interface DiscountBody {
  goods_id: Id
  type: number
  content: string
  image_list: string[]
  detail: DiscountLine[]
}

export interface SellersDiscountItem extends DiscountBody {
  id: Id
  goods_sn: string
  thumb_url: string
  shop_name: string
  site_info: SiteInfo
  /** A `reviewStatus`. */
  sh_status: number
  sh_status_text: string
  /** 1: the discount applies at present. */
  status: number
  status_text: string
  detail: DiscountDetailItem[]
  create_time: string
  update_time: string
}

export const discountShape: Fields<SellersDiscountItem> = {
  goods_sn: 'text',
  thumb_url: 'text',
  shop_name: 'text',
  site_info: siteInfoShape,
  type: 'number',
  sh_status: 'number',
  sh_status_text: 'text',
  status: 'number',
  status_text: 'text',
  content: 'text',
  image_list: ['text'],
  detail: [{ sku_code: 'text', thumb_url: 'text' }],
  create_time: 'text',
  update_time: 'text',
}
