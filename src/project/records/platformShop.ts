import type { Fields } from '@/common/shape'
import type { Id } from './common'

/** A shop of the user on an outside platform, as the choosing sheets of cloud goods and fast listing get it. */
export interface ListingShop {
  shop_id: Id
  shop_name: string
  pt_id: number
  /** 1: takes listings. */
  status: number
  status_msg?: string
  is_default?: number
}

export interface PlatformShops {
  /** Platform code. */
  paitai: number
  name: string
  logo_url?: string
  shop_list: ListingShop[]
}

export const platformShopsShape: Fields<PlatformShops> = {
  paitai: 'number',
  shop_list: [{ status: 'number', is_default: 'number' }],
}
