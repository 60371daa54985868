import { fenToYuan, isNumber, round, subtract, toAmount } from '@/common/money'
import { isSameId, type Id } from './common'
import type { AreaPrice, AreaPriceQuery, CourierItem, CourierRule, PricedCourier, RegionIds } from './courier'

const NO_PRICE = '该快递暂无当前地区的报价'

/** The freight alone, to the fen: the server's prices include the service fee of one piece. Unknown is not free. */
export const freightOf = ({ courier_price, service_price }: Partial<CourierRule>): number | undefined =>
  isNumber(courier_price) ? round(subtract(courier_price, service_price)) : undefined

/** The courier at its site's prices, which hold until a receiver is known. */
export function withSitePrice(courier: CourierItem): PricedCourier {
  const service_price = round(fenToYuan(courier.service_price))
  const courier_price = freightOf({ courier_price: fenToYuan(courier.yf), service_price })
  return { ...courier, service_price, courier_price }
}

/** The courier takes no order for the region: nobody knows what it costs. */
export const withoutAreaPrice = (courier: PricedCourier, error_msg = NO_PRICE): PricedCourier => ({
  ...courier,
  courier_price: undefined,
  service_price: undefined,
  status: 0,
  error_msg,
})

export function withAreaPrice(courier: PricedCourier, price: AreaPrice): PricedCourier {
  const { status, error_msg } = price
  if (!delivers(price)) return withoutAreaPrice(courier, error_msg)
  const courier_price = freightOf(price)
  if (courier_price === undefined) return withoutAreaPrice(courier)
  return { ...courier, service_price: toAmount(price.service_price), courier_price, status, error_msg }
}

/** Whether the courier has a price for the receiver's region and goes there. */
export const delivers = ({ status }: Pick<PricedCourier, 'status'>): boolean => Number(status) > 0

/** Whether the courier takes orders that come from the platform. */
export const servesSource = ({ is_scene, pt_list = [] }: CourierItem, paitai: Id): boolean =>
  !is_scene || pt_list.some((code) => isSameId(code, paitai))

/** The default courier (the list's first when the site lacks it), else the first that serves the source. */
export function defaultCourier<Courier extends CourierItem>(
  list: Courier[],
  def_wp_id: Id,
  paitai: Id,
): Courier | undefined {
  const preferred = list.find(({ id }) => isSameId(id, def_wp_id))
  return preferred && servesSource(preferred, paitai)
    ? preferred
    : list.find((courier) => servesSource(courier, paitai))
}

/**
 * Names one courier company in one region: a query and its answer have the same key. A city without districts has 0 for
 * one, or none.
 */
export const areaPriceKey = (price: RegionIds & Pick<AreaPrice, 'courier_code' | 'courier_id'>): string =>
  [price.courier_code, price.courier_id, price.province_id, price.city_id, price.district_id || 0]
    .join('_')
    .toUpperCase()

export function areaPriceQuery(
  { code: courier_code, courier_id }: CourierItem,
  { site_code, province_id, city_id, district_id }: RegionIds & { site_code: string },
): AreaPriceQuery {
  const query = { site_code, courier_id, courier_code, province_id, city_id, district_id }
  return { order_sn: areaPriceKey(query), ...query }
}
