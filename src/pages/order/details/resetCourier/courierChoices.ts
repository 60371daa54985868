import { add, round, subtract } from '@/common/money'
import { isSameId } from '@/project/records/common'
import type { AreaPrice, CourierItem, PricedCourier } from '@/project/records/courier'
import {
  servesSource,
  serviceFee,
  withAreaPrice,
  withoutAreaPrice,
  withSitePrice,
} from '@/project/records/courierRules'
import type { OrderItem } from '@/project/records/order'

export interface CourierChoice extends PricedCourier {
  /** The service fee in yuan for all pieces that aren't refunded. */
  service_money: number
  /** Yuan to pay for the change; negative when the user gets money back. */
  difference: number
  /** Why the courier can't be chosen, '' when it can. */
  refusal: string
}

type Order = Pick<OrderItem, 'item' | 'wp_id' | 'paitai' | 'shipping_money' | 'service_money'>

function refusalOf(courier: PricedCourier, order: Order): string {
  if (isSameId(courier.id, order.wp_id)) return '原快递不可选'
  if (!servesSource(courier, order.paitai)) return '原订单平台无法使用该快递'
  // Without a price the difference would look like a refund.
  if (courier.status === 0) return courier.error_msg || '该地区不支持配送'
  return courier.courier_price === undefined ? '该快递暂无报价' : ''
}

/** The site's couriers for this order, at the prices of its region, or at the site's prices if `prices` is empty. */
export function courierChoices(order: Order, couriers: CourierItem[], prices: AreaPrice[]): CourierChoice[] {
  const pieces = add(...order.item.map((line) => subtract(line.product_count, line.refund_product_count)))
  return couriers.map((item) => {
    const ofCompany = prices.filter(({ courier_id }) => isSameId(courier_id, item.courier_id))
    const price = ofCompany.find(({ courier_code }) => courier_code === item.code) ?? ofCompany[0]
    const atSite = withSitePrice(item)
    // No prices at all: the request has failed. None for this courier: it doesn't deliver to the region.
    const courier = price ? withAreaPrice(atSite, price) : prices.length ? withoutAreaPrice(atSite) : atSite
    const service_money = round(serviceFee(courier, pieces))
    const cost = add(courier.courier_price, service_money)
    const difference = round(subtract(cost, order.shipping_money, order.service_money))
    return { ...courier, service_money, difference, refusal: refusalOf(courier, order) }
  })
}
