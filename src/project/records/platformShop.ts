import type { Fields } from '@/common/shape'
import { isSameId, type Id, type Money } from './common'

/** `sq_type`: what the platform has authorised us to do for a shop. */
export const shopPermission = { orders: 2, listing: 3 } as const

/** One of the user's shops, as the sheets for cloud goods and fast listing offer it. */
export interface ListingShop {
  shop_id: Id
  shop_name: string
  pt_id: Id
  /** 1: goods can be listed in it. */
  status: number
  status_msg?: string
  is_default?: number
}

export interface PlatformShops {
  /** A `platformCode`. */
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

/** One of the user's shops, as the drop-shipping pages need it. */
export interface OrderShop {
  /** What calls send as `shop_id`, except the one that pulls orders. */
  id: Id
  /** The shop's id on its platform. Sent by the call that pulls orders. */
  shop_id: Id
  shop_name: string
  pt_id: Id
  /** 1: the order list starts with its orders. */
  is_default_order: number
  order_num?: number
  /** How many of them are suspended. */
  gq_order_num?: number
  /** When its order-printing service (打单) ends, and the time left, negative afterwards. */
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

/** `type` of a shop's address for returns: whether it is meant for one site or for all. */
export const addressScope = { site: 1, allSites: 2 } as const

/** An address for returns that a shop has on its platform. */
export interface PlatformAddress {
  address_id: Id
  /** The market site for which it is meant; 0: for all. */
  site_id: Id
  /** The server's spelling. */
  reciever_name: string
  pt_address: string
}

/** The return address that buyers get for goods from one market site. */
export interface RefundAddress {
  id?: Id
  site_id: Id
  shop_id: Id
  pt_address_id: Id
  pt_address_name: string
  pt_address: string
}

/** The address to which buyers of this shop return goods from this market site. */
export const refundAddressOf = (
  addresses: RefundAddress[],
  shop: Id,
  site: Id | undefined,
): RefundAddress | undefined =>
  addresses.find(({ shop_id, site_id }) => isSameId(shop_id, shop) && isSameId(site_id, site))

/** How many orders came from a platform, and their amount. */
export interface PlatformStatistics {
  /** The platform's title. */
  pt: string
  total: number
  total_money: Money
  list: { name: string; num: number; money: Money }[]
}
