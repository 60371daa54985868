import { fenToYuan, isNumber, round, subtract, toAmount } from '@/common/money'
import { isSameId, type Id } from './common'
import type { AreaPrice, AreaPriceQuery, Courier, CourierItem, CourierRule, PricedCourier } from './courier'
import { costOf } from './goodsRules'
import type { RegionIds } from './site'

const NO_PRICE = '该快递暂无当前地区的报价'

/** The freight in yuan, less the service fee of one piece that the server includes; undefined while it is unknown. */
export const freightOf = ({ courier_price, service_price }: Partial<CourierRule>): number | undefined =>
  isNumber(courier_price) ? round(subtract(courier_price, service_price)) : undefined

/** The service fee of an order in yuan; undefined while the courier's price is unknown. */
export const serviceFee = ({ service_price }: PricedCourier, pieces: number): number | undefined =>
  costOf(pieces, service_price)

/** The courier at its site's prices, which apply until the order has a receiver. */
export function withSitePrice({ yf, service_price: fen, ...courier }: CourierItem): PricedCourier {
  const service_price = round(fenToYuan(fen))
  return {
    ...courier,
    service_price,
    courier_price: freightOf({ courier_price: fenToYuan(yf), service_price }),
  }
}

/** The courier without a price for the region, so that no order can be sent with it. */
export const withoutAreaPrice = (courier: PricedCourier, error_msg = NO_PRICE): PricedCourier => ({
  ...courier,
  courier_price: undefined,
  service_price: undefined,
  status: 0,
  error_msg,
})

/** The courier at its price for the region. */
export function withAreaPrice(courier: PricedCourier, price: AreaPrice): PricedCourier {
  const { status, error_msg } = price
  if (!delivers(price)) return withoutAreaPrice(courier, error_msg)
  const courier_price = freightOf(price)
  if (courier_price === undefined) return withoutAreaPrice(courier)
  return { ...courier, service_price: toAmount(price.service_price), courier_price, status, error_msg }
}

/** Whether the courier delivers to the region for which it was priced. */
export const delivers = ({ status }: Pick<PricedCourier, 'status'>): boolean => Number(status) > 0

/** Whether the courier takes orders that come from this platform. */
export const servesSource = ({ is_scene, pt_list = [] }: Courier, paitai: Id): boolean =>
  !is_scene || pt_list.some((code) => isSameId(code, paitai))

/** The courier `def_wp_id` if it takes orders from this platform, else the first that does. */
export function defaultCourier<Item extends Courier>(
  list: Item[],
  def_wp_id: Id,
  paitai: Id,
): Item | undefined {
  const preferred = list.find(({ id }) => isSameId(id, def_wp_id))
  return preferred && servesSource(preferred, paitai)
    ? preferred
    : list.find((courier) => servesSource(courier, paitai))
}

/**
 * Identifies a courier company and a region: a query and its price have the same key. For a city without districts the
 * server sends 0 as `district_id`, or none.
 */
export const areaPriceKey = (price: RegionIds & Pick<AreaPrice, 'courier_code' | 'courier_id'>): string =>
  [price.courier_code, price.courier_id, price.province_id, price.city_id, price.district_id || 0]
    .join('_')
    .toUpperCase()

export function areaPriceQuery(
  { code: courier_code, courier_id }: Courier,
  { site_code, province_id, city_id, district_id }: RegionIds & { site_code: string },
): AreaPriceQuery {
  const query = { site_code, courier_id, courier_code, province_id, city_id, district_id }
  return { order_sn: areaPriceKey(query), ...query }
}
