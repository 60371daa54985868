/** The user's application to open a stall of his own. */
import type { Fields } from '@/common/shape'
import type { Id } from './common'

export interface ShopApplicationForm {
  shop_image: string
  shop_name: string
  mobile: string
  qq: string
  wechat: string
  /** The position on the map, in the BD-09 system; 0: not set. */
  lng: number
  lat: number
  address: string
  /** The main categories: ids of the site's stall tags. */
  tag_list: Id[]
  /** The company's name, credit code and licence: all three or none. */
  qy_name: string
  qy_code: string
  license_url: string
}

export interface ShopOpenApplyItem extends ShopApplicationForm {
  id?: Id
  site_id?: Id
}

/** The server sends each tag as its id or as its record. */
const tagId = (tag: unknown) => (typeof tag === 'object' ? (tag as { id?: Id }).id : (tag as Id))

export const shopApplicationShape: Fields<ShopOpenApplyItem> = {
  shop_image: 'text',
  shop_name: 'text',
  mobile: 'text',
  qq: 'text',
  wechat: 'text',
  lng: 'number',
  lat: 'number',
  address: 'text',
  tag_list: [tagId],
  qy_name: 'text',
  qy_code: 'text',
  license_url: 'text',
}
