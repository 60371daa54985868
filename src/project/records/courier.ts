import type { Fields } from '@/common/shape'
import type { Id, Money } from './common'

/** A courier that a site offers, as the server lists it. */
export interface CourierItem {
  /** The site's entry: `wp_id` of an order, `def_wp_id` of a configuration. */
  id: Id
  logistics_company: string
  /** The company's code and id. */
  code: string
  courier_id: Id
  /** Freight of one order in fen, service fee included. */
  yf: Money
  /** Fen a piece. */
  service_price?: Money
  /** A range of prices, for as long as no receiver is known. */
  yf_between?: string
  is_def?: number
  /** Set: serves only orders from the platforms of `pt_list`. */
  is_scene?: number
  pt_list?: number[]
  /** Set: offered only after the server has refused an order's courier. */
  is_spare?: number
  site_id: Id
}

/** A site's couriers. `wp_lp_list` comes when both kinds were asked for; else `wp_list` is the kind asked for. */
export interface SiteCouriers {
  wp_list?: CourierItem[]
  wp_lp_list?: CourierItem[]
}

/** A courier with its prices in yuan: the site's at first, a region's once the receiver is known. */
export interface PricedCourier extends CourierItem {
  /** Freight of one order without the service fee; missing while nobody knows it. */
  courier_price?: Money
  /** Yuan a piece; missing where the courier has no price. */
  service_price?: Money
  /** Above 0: it delivers to the region at this price. */
  status?: number
  /** Why it does not. */
  error_msg?: string
}

/** A line of a courier's price table, in yuan; `courier_price` includes the service fee. */
export interface CourierRule {
  area: string
  courier_price: Money
  service_price: Money
}

export interface RegionIds {
  province_id?: Id
  city_id?: Id
  district_id?: Id
}

/** Asks what one courier takes for one region; `order_sn` only tells the entries of a request apart. */
export interface AreaPriceQuery extends RegionIds {
  order_sn: string
  site_code: string
  courier_id: Id
  courier_code: string
}

/** What a courier takes for a region, in yuan; `courier_price` includes the service fee. */
export interface AreaPrice extends RegionIds {
  courier_code: string
  courier_id: Id
  courier_price: Money
  service_price: Money
  /** Above 0: it delivers there. */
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
