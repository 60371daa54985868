import type { Fields } from '@/common/shape'
import { isSameId, type Id, type Money } from './common'

/** A shop of the user on an outside platform, as the choosing sheets of cloud goods and fast listing get it. */
export interface ListingShop {
  shop_id: Id
  shop_name: string
  pt_id: Id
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
  name: 'text',
  logo_url: 'text',
  shop_list: [{ shop_name: 'text', status: 'number', status_msg: 'text', is_default: 'number' }],
}

/** A shop as the pages of drop-shipping read it. */
export interface OrderShop {
  /** Sent as `shop_id` by every call but the one that pulls orders. */
  id: Id
  /** Its id on the platform. */
  shop_id: Id
  shop_name: string
  pt_id: Id
  /** 1: its orders are listed from the start. */
  is_default_order: number
  order_num?: number
  /** Suspended orders. */
  gq_order_num?: number
  /** The end of its order-printing service, and the time left: below 0 once it is past. */
  dd_expires_at: string
  dd_expires_in: number
}

export const orderShopShape: Fields<OrderShop> = {
  shop_name: 'text',
  is_default_order: 'number',
  order_num: 'number',
  gq_order_num: 'number',
  dd_expires_at: 'text',
  dd_expires_in: 'number',
}

/** An after-sales address that a shop keeps on its platform. */
export interface PlatformAddress {
  address_id: Id
  /** The market site that it is meant for; 0 for any. */
  site_id: Id
  /** Spelt so by the server. */
  reciever_name: string
  pt_address: string
}

/** Which of them a market site uses. */
export interface RefundAddress {
  id?: Id
  site_id: Id
  shop_id: Id
  pt_address_id: Id
  pt_address_name: string
  pt_address: string
}

/** Where the shop's buyers send what came from this market site. */
export const refundAddressOf = (
  addresses: RefundAddress[],
  shop: Id,
  site: Id | undefined,
): RefundAddress | undefined =>
  addresses.find(({ shop_id, site_id }) => isSameId(shop_id, shop) && isSameId(site_id, site))

/** The orders that came from one platform. */
export interface PlatformStatistics {
  /** The platform's title. */
  pt: string
  total: number
  total_money: Money
  list: { name: string; num: number; money: Money }[]
}
