/** Passes a stall's contact from the information page to the map page. */
import { config } from '@/common/config'
import { optional } from '@/common/shape'
import { stored } from '@/common/stored'
import { storage } from '@/platform'
import { shopContactShape, type ShopContact } from '@/project/records/shop'

const KEY = 'Tolvomrv_shopmap'

export const savePlace = (contact: ShopContact): Promise<void> => storage.setAsync(KEY, contact)
export const storedPlace = () => stored<ShopContact | undefined>(KEY, optional(shopContactShape))

/** Stalls without a position have zeros or nothing. */
export const hasPosition = ({ lat, lng }: ShopContact): boolean => Boolean(Number(lat) && Number(lng))

export function mapAddress({ shop_name, address, lat, lng }: ShopContact): string {
  const fields = Object.entries({ shop_name, address, lat, lng })
  const query = fields.map(([name, value]) => `${name}=${encodeURIComponent(value ?? '')}`).join('&')
  return config.getMobileWeb(`/old/#/pages/public/map?isWebView=true&${query}`)
}
