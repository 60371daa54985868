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
  /** For all pieces that are still to ship. */
  service_money: number
  /** Yuan to pay for the change; below 0, to get back. */
  difference: number
  /** Why it can't be chosen, '' when it can. */
  refusal: string
}

type Order = Pick<OrderItem, 'item' | 'wp_id' | 'paitai' | 'shipping_money' | 'service_money'>

function refusalOf(courier: PricedCourier, order: Order): string {
  if (isSameId(courier.id, order.wp_id)) return '原快递不可选'
  if (!servesSource(courier, order.paitai)) return '原订单平台无法使用该快递'
  // What has no price would promise a refund.
  if (courier.status === 0) return courier.error_msg || '该地区不支持配送'
  return courier.courier_price === undefined ? '该快递暂无报价' : ''
}

/** The site's couriers for this order: at the prices of its region, or at the site's when none have come. */
export function courierChoices(order: Order, couriers: CourierItem[], prices: AreaPrice[]): CourierChoice[] {
  const pieces = add(...order.item.map((line) => subtract(line.product_count, line.refund_product_count)))
  return couriers.map((item) => {
    const ofCompany = prices.filter(({ courier_id }) => isSameId(courier_id, item.courier_id))
    const price = ofCompany.find(({ courier_code }) => courier_code === item.code) ?? ofCompany[0]
    const atSite = withSitePrice(item)
    // Without any the request has failed; without its own the courier doesn't serve the region.
    const courier = price ? withAreaPrice(atSite, price) : prices.length ? withoutAreaPrice(atSite) : atSite
    const service_money = round(serviceFee(courier, pieces))
    const cost = add(courier.courier_price, service_money)
    const difference = round(subtract(cost, order.shipping_money, order.service_money))
    return { ...courier, service_money, difference, refusal: refusalOf(courier, order) }
  })
}
