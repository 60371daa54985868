import type { Fields } from '@/common/shape'
import type { Id, Money } from './common'
import type { RegionIds } from './site'

/** `deliver_type` when asking for the couriers of goods and those of gifts. */
export const GOODS_AND_GIFTS = 2

/** A courier without its prices. */
export interface Courier {
  /** The courier's id at this site: `wp_id` of an order, `def_wp_id` of a configuration. */
  id: Id
  logistics_company: string
  /** Code and id of the company. */
  code: string
  courier_id: Id
  /** A price range such as "3-5", shown until the order has a receiver. */
  yf_between?: string
  is_def?: number
  /** 1: takes only orders from the platforms in `pt_list`. */
  is_scene?: number
  pt_list?: number[]
  /** 1: offered only after the server has refused the order's courier. */
  is_spare?: number
  site_id: Id
}

/** A courier as the server lists it, with prices in fen. */
export interface CourierItem extends Courier {
  /** Fen an order: the freight and the service fee of one piece. */
  yf: Money
  /** Fen a piece. */
  service_price?: Money
}

/**
 * A site's couriers. After a request for both kinds, `wp_list` has those for goods, and `wp_lp_list` those for gifts.
 * Otherwise `wp_list` has the kind that was requested.
 */
export interface SiteCouriers {
  wp_list?: CourierItem[]
  wp_lp_list?: CourierItem[]
}

/** A courier with prices in yuan: those of its site, or those of the receiver's region once that is known. */
export interface PricedCourier extends Courier {
  /** Makes the compiler refuse a `CourierItem`, whose prices are in fen. */
  yf?: never
  /** Yuan an order, without the service fee; undefined while the price is unknown. */
  courier_price?: Money
  /** Yuan a piece; undefined while the price is unknown. */
  service_price?: Money
  /** Above 0: it delivers to the receiver's region. Undefined before that has been asked. */
  status?: number
  /** Why it doesn't deliver there. */
  error_msg?: string
}

/** A row of a courier's price table, in yuan. `courier_price` includes the service fee of one piece. */
export interface CourierRule {
  area: string
  courier_price: Money
  service_price: Money
}

/** An entry of a price request: one courier and one region. `order_sn` needs only to be unique within the request. */
export interface AreaPriceQuery extends RegionIds {
  order_sn: string
  site_code: string
  courier_id: Id
  courier_code: string
}

/** A courier's price for a region, in yuan. `courier_price` includes the service fee of one piece. */
export interface AreaPrice extends RegionIds {
  courier_code: string
  courier_id: Id
  courier_price: Money
  service_price: Money
  /** Above 0: it delivers to the region. */
  status: number
  error_msg: string
}

const courierShape: Fields<CourierItem> = {
  logistics_company: 'text',
  code: 'text',
  is_scene: 'number',
  is_spare: 'number',
  pt_list: ['number'],
  yf_between: 'text',
  is_def: 'number',
}
export const siteCouriersShape: Fields<SiteCouriers> = { wp_list: [courierShape], wp_lp_list: [courierShape] }
export const areaPriceShape: Fields<AreaPrice> = { courier_code: 'text', status: 'number', error_msg: 'text' }
