/*
 * Turns a request into an unpaid order. Goods, services, courier and options are looked up by the
 * ids sent, so prices come from the server's records and not from the request. `createOrder`
 * builds the whole order first, then applies the coupon, reserves the stock and adds the order to
 * the owner's list as the last step.
 */
import { goodsType } from '../../../src/project/records/goodsRules'
import { deliverType } from '../../../src/project/records/order'
import type { Receiver } from '../../../src/project/records/receiver'
import { platformCode } from '../../../src/project/records/platforms'
import { refuse } from '../../reply'
import { servicesOf } from '../addedServices'
import { checkedCount } from '../cart'
import { couponFor } from '../coupons'
import { bookCourier } from '../couriers'
import { inspections, optionOn, returnServices } from '../orderConfig'
import type { Owner } from '../owner'
import { yuan } from '../wallet'
import { nextSerial, ordersOf } from '.'
import {
  amountsOf,
  lineOf,
  log,
  type Order,
  orderId,
  type OrderLine,
  orderOf,
  type OrderSource,
} from './order'
import { orderableSku, reserve } from './stock'

/** A line as the request has it. */
export interface WantedLine {
  goodsId: number
  skuId: number
  count: number
}

/** What the request decides about a new order. The server sets all prices. */
export interface WantedOrder extends Pick<
  Order,
  'shipsInStockFirst' | 'hasReviewCard' | 'shipAfter' | 'giftAfter' | 'remark'
> {
  isGift: boolean
  source: OrderSource
  receiver: Receiver
  lines: WantedLine[]
  services: WantedLine[]
  courierId: number
  /**
   * Like `returnService`, the `type` of an option, which must be available on the order's site.
   */
  inspection: number
  returnService: number
  /** 0 without a coupon. */
  couponId: number
}

function goodsLine(owner: Owner, { goodsId, skuId, count }: WantedLine): OrderLine {
  const { goods, sku } = orderableSku(owner, skuId, goodsId)
  return lineOf(nextSerial(owner), goods, sku, checkedCount(count))
}

/**
 * Searches only the services offered on the order's site, so a service of another site is refused
 * even if its ids exist.
 */
function serviceLine(owner: Owner, site: string, { goodsId, skuId, count }: WantedLine) {
  const offer = servicesOf(site, owner).find(({ goods }) => goods.id === goodsId)
  const sku = offer?.skus.find(({ sku_id }) => sku_id === skuId)
  if (!offer || !sku) return refuse('当前站点没有该增值服务')
  return lineOf(nextSerial(owner), offer.goods, sku, checkedCount(count))
}

/** Creates an unpaid order with the server's prices. A refusal changes nothing. */
export function createOrder(owner: Owner, wanted: WantedOrder): Order {
  // Takes out what must not end up in the order under these names.
  const { isGift, courierId, couponId, ...plain } = wanted
  const { source, receiver } = wanted
  const lines = wanted.lines.map((line) => goodsLine(owner, line))
  // Must come before the site is read from the first line, which an empty order does not have.
  if (!lines.length) refuse('请选择要下单的商品')
  const { site } = lines[0].goods
  if (lines.some(({ goods }) => goods.site !== site)) refuse('不同站点的商品请分开下单')
  if (isGift && lines.some(({ goods }) => goods.type !== goodsType.gift)) refuse('礼品单只能包含礼品')

  // `plain` has to come first: it still holds the lines, services and option numbers as requested,
  // and the keys below replace them with the records looked up.
  const order = orderOf({
    ...plain,
    ...bookCourier(courierId, {
      site,
      isGift,
      platform: source.platform,
      province: Number(receiver.province_id),
    }),
    id: orderId(nextSerial(owner)),
    site,
    type: isGift ? deliverType.gift : deliverType.normal,
    lines,
    services: wanted.services.map((line) => serviceLine(owner, site, line)),
    inspection: optionOn(site, inspections, wanted.inspection),
    returnService: optionOn(site, returnServices, wanted.returnService),
  })
  if (couponId) {
    // An order that is not linked to an outside shop uses the market's own code, whatever platform
    // its source names.
    const scene = source.isLinked ? source.platform : platformCode.market
    // The total is taken while the order has no coupon yet, so the coupon is judged by the full
    // amount.
    const { id, amount } = couponFor(owner, couponId, scene, amountsOf(order).total)
    order.coupon = { id, amount }
  }
  reserve(owner, order)
  log(order, '创建订单', `订单已创建，应付${yuan(amountsOf(order).total)}元`)
  // Comes after `reserve`, so an order whose stock can't be reserved does not appear in the list.
  // New orders go to the front.
  ordersOf(owner).unshift(order)
  return order
}
