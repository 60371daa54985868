import { deliverStatus, deliverType, orderStatus, type OrderStatus } from '../../../src/project/records/order'
import { platformCode } from '../../../src/project/records/platforms'
import { giftsOf, servicesOf } from '../addedServices'
import { receivers } from '../addresses'
import { claimOf } from '../afterSales/claims'
import { between, isOneIn, pick } from '../chance'
import { DAY, HOUR, monthStart, now } from '../clock'
import { courierById, rateTo } from '../couriers'
import { findGoods, type Goods, marketOf, picture } from '../goods'
import { type Sku, skusOf } from '../goodsRecords'
import { inspections, optionOn, returnServices } from '../orderConfig'
import { demoShops } from '../outsideShops'
import { siteInfo } from '../sites'
import { yuan } from '../wallet'
import { amountsOf, lineOf, log, type Order, orderId, orderOf, sourceOf, waybillOf } from './order'

/*
 * The demo account's orders. An id is 86120457392018 and four digits. Special ones:
 *
 *   unpaid      1001 one line      1002 on site hz, three lines, Pinduoduo      1003 costs more than the balance
 *   unshipped   1011 can be changed in every way         1017 with a coupon
 *               1012 from Douyin, with every option      1018 a gift order
 *               1013 one line short, overdue             1019 turned into a gift order
 *               1014 has a courier number already        1020 refund requested for one piece
 *               1015 from 1688, sold on through Douyin   1021 refund requested for all of it
 *               1016 manual, from TB20260001 (ordering for that number again is refused)
 *   shipped     1031 3 days ago; parcel can be stopped and redirected; receiver partly hidden; packing video, photos
 *               1032 20 days ago, received               1035 by SF
 *               1033 with a claim, paid                  1036 parcel can only be stopped
 *               1034 with a claim, open                  1037 parcel can only be redirected
 *               1038 one of its pieces refunded
 *   others      1041 refunded (status 5)                 1042 cancelled
 *               1043, 1044 with a suspended and a refused claim
 *               1051 to 1058 the other states of a refund; for 1057 and 1058 Douyin waits for the seller's decision
 *
 * From 2001 on: ordinary orders in every delivery state, with more than one page of unshipped and of shipped ones. From
 * 3001 on: the archive of the 6th, 7th and 9th month before this one, with more than one page in the 6th.
 */

const { unpaid, unshipped, shipped, cancelled, afterSales } = orderStatus

/** Describes a demo order. */
interface Plan {
  status: OrderStatus
  /** Hours since it was created. */
  hours: number
  site?: string
  /** Number of pieces of each line. */
  counts?: number[]
  /** The first line's `deliverStatus`. The others have the same if it is below `short`, else `fetched`. */
  state?: number
  courier?: number
  to?: keyof typeof receivers
  /** `id` of the outside shop whose order it was made from. */
  shop?: number
  /** Hours from its creation until the buyer received it. */
  received?: number
  /** Further changes, made before the order is paid. */
  adjust?: (order: Order) => void
}

const chosenGoods = new Map<string, { goods: Goods; sku: Sku }>()

/** Some cheap goods in stock, always the same for a seed. None of the special ones, which have the lowest ids. */
function goodsFor(site: string, seed: number) {
  const key = `${site} ${seed}`
  const market = marketOf(site)
  for (let attempt = 0; !chosenGoods.has(key); attempt += 1) {
    const goods = pick(market.goods, seed, `goods ${attempt}`)
    if (!goods.isOnSale || goods.price > 90 || goods.id % 10_000 < 30) continue
    const sku = pick(skusOf(goods), seed, 'sku')
    if (sku.store_count) chosenGoods.set(key, { goods, sku })
  }
  return chosenGoods.get(key)!
}

function sendGift(order: Order, type: number) {
  const [{ goods, skus }] = giftsOf(order.site)
  order.type = type
  order.lines = [lineOf(order.lines[0].id, goods, skus[0], 1)]
}

function withEveryOption(order: Order) {
  const goods = findGoods(10010)!
  const service = servicesOf(order.site).at(-1)!
  order.lines[0] = lineOf(order.lines[0].id, goods, skusOf(goods).at(-1)!, 2)
  order.services = [lineOf(order.lines[0].id + 9, service.goods, service.skus[0], 3)]
  order.inspection = optionOn(order.site, inspections, 1)
  order.returnService = optionOn(order.site, returnServices, 1)
  Object.assign(order, {
    tagFee: 90,
    shipsInStockFirst: true,
    hasReviewCard: true,
    shipAfter: 23,
    giftAfter: 47,
  })
  order.remark = '老客户，发货前请仔细检查'
}

function withEvidence(order: Order) {
  const { goods } = order.lines[0]
  order.receiver = { ...order.receiver, mobile: '137****0468', address: '文三路**号翠苑一区**' }
  order.videos = [
    { url: `/api/pictures/video/goods.mp4?order=${order.id}&kind=pack#t=0.1`, operateTypeText: '打包视频' },
  ]
  order.pictures = (['front', 'detail', 'close'] as const).map((view) => picture(goods, view, 800))
}

const withClaim = (id: number) => (order: Order) => (order.claim = claimOf(id))

const inAfterSales = (id: number, field: 'requested' | 'refunded', pieces?: number) => (order: Order) => {
  order.afterSalesId = id
  if (pieces) order.lines[0][field] = pieces
  else for (const line of order.lines) line[field] = line.count
}

/** Makes the first line one that can be returned without a fee. `field` counts one of its pieces. */
const returning = (id: number, field?: 'requested' | 'refunded') => (order: Order) => {
  const goods = marketOf(order.site).goods.filter((one) => one.isOnSale && one.returnPolicy && !one.refundFee)
  const one = pick(goods, id, 'returned')
  const line = lineOf(order.lines[0].id, one, skusOf(one)[0], order.lines[0].count)
  order.lines[0] = field ? { ...line, [field]: 1 } : line
  order.afterSalesId = id
}

function refundingEveryOption(order: Order) {
  withEveryOption(order)
  inAfterSales(609, 'requested')(order)
  order.remark = '买家已在平台退款'
}

function distributed({ source }: Order) {
  source.relations = source.numbers.map((number) => ({
    platform_order_id: number,
    sub_platform_type_text: '抖音',
    sub_platform_order_id: `69${number.slice(2)}`,
  }))
}

function namingItsSource(order: Order) {
  order.source = sourceOf({ platform: platformCode.taobao, shopName: '陈晓的衣橱', numbers: ['TB20260001'] })
}

const specialOrders: Record<number, Plan> = {
  1001: { status: unpaid, hours: 1, counts: [2] },
  1002: { status: unpaid, hours: 2, site: 'hz', counts: [1, 2, 1], shop: 11, to: 'chengdu' },
  1003: { status: unpaid, hours: 3, counts: [200], to: 'guangzhou' },
  1011: { status: unshipped, hours: 4, counts: [2, 1] },
  1012: { status: unshipped, hours: 5, counts: [2, 1], shop: 41, courier: 16, adjust: withEveryOption },
  1013: { status: unshipped, hours: 53, counts: [1, 1], state: deliverStatus.short, shop: 11, to: 'wuhan' },
  1014: { status: unshipped, hours: 7, shop: 21, adjust: (order) => (order.waybill = waybillOf(order)) },
  1015: { status: unshipped, hours: 8, site: 'sh', shop: 91, to: 'nanjing', adjust: distributed },
  1016: { status: unshipped, hours: 9, adjust: namingItsSource },
  1017: { status: unshipped, hours: 10, adjust: (order) => (order.coupon = { id: 701, amount: 2_00 }) },
  1018: {
    status: unshipped,
    hours: 11,
    shop: 11,
    courier: 21,
    adjust: (order) => sendGift(order, deliverType.gift),
  },
  1019: {
    status: unshipped,
    hours: 12,
    shop: 21,
    adjust: (order) => sendGift(order, deliverType.turnedGift),
  },
  1020: { status: unshipped, hours: 13, counts: [2, 1], adjust: inAfterSales(601, 'requested', 1) },
  1021: { status: unshipped, hours: 14, adjust: inAfterSales(602, 'requested') },
  1031: { status: shipped, hours: 3 * 24 + 6, counts: [1, 1], shop: 11, adjust: withEvidence },
  1032: { status: shipped, hours: 20 * 24 + 6, received: 60 },
  1033: { status: shipped, hours: 9 * 24, received: 58, shop: 21, adjust: withClaim(801) },
  1034: { status: shipped, hours: 5 * 24, received: 62, adjust: withClaim(802) },
  1035: { status: shipped, hours: 30, courier: 15, to: 'nanjing' },
  1036: { status: shipped, hours: 32, courier: 12, to: 'chengdu' },
  1037: { status: shipped, hours: 34, courier: 16, shop: 41, to: 'wuhan' },
  1038: {
    status: shipped,
    hours: 8 * 24,
    received: 55,
    counts: [3],
    adjust: inAfterSales(603, 'refunded', 1),
  },
  1041: { status: afterSales, hours: 40, counts: [1, 1], adjust: inAfterSales(604, 'refunded') },
  1042: { status: cancelled, hours: 15 },
  1043: { status: shipped, hours: 12 * 24, received: 60, site: 'hz', adjust: withClaim(803) },
  1044: { status: shipped, hours: 16 * 24, received: 60, adjust: withClaim(804) },
  1051: { status: shipped, hours: 4 * 24, received: 56, counts: [2], adjust: returning(605, 'requested') },
  1052: { status: shipped, hours: 10 * 24, received: 57, shop: 11, adjust: returning(606, 'requested') },
  1053: { status: shipped, hours: 15 * 24, received: 59, site: 'hz', adjust: returning(607, 'requested') },
  1054: { status: shipped, hours: 7 * 24, received: 54, site: 'sh', adjust: returning(608, 'requested') },
  1055: { status: unshipped, hours: 27, counts: [2, 1], adjust: refundingEveryOption },
  1056: { status: shipped, hours: 13 * 24, received: 61, shop: 21, adjust: returning(610, 'requested') },
  1057: { status: shipped, hours: 6 * 24, received: 52, shop: 41, adjust: returning(611, 'refunded') },
  1058: { status: shipped, hours: 14 * 24, received: 53, shop: 41, adjust: returning(612) },
}

const deliveryStates = Object.values(deliverStatus)

/** Lets several orders wait for the same goods (…0001), so that they can be exchanged in all orders at once. */
function waitingForBestseller(order: Order, serial: number) {
  const [{ id, count }] = order.lines
  const goods = findGoods(siteInfo(order.site).id * 10_000 + 1)!
  order.lines[0] = lineOf(id, goods, skusOf(goods)[serial % 3], count)
}

function ordinaryOrder(serial: number, status: OrderStatus, hours: number): Plan {
  const state = status === unshipped ? deliveryStates[serial % deliveryStates.length] : undefined
  return {
    status,
    hours,
    site: pick(['www', 'www', 'www', 'hz', 'sh'], serial, 'site'),
    counts: pick([[1], [1], [1], [2], [1, 1], [1, 2, 1]], serial, 'counts'),
    state,
    courier: pick([11, 11, 12, 13], serial, 'courier'),
    to: pick(['hangzhou', 'guangzhou', 'chengdu', 'wuhan', 'nanjing'], serial, 'receiver'),
    shop: pick([0, 0, 11, 11, 21, 31, 41, 61, 71, 121], serial, 'shop'),
    received: status === shipped && hours > 4 * 24 ? between(50, 80, serial, 'received') : 0,
    adjust(order) {
      order.remark = isOneIn(6, serial, 'remark') ? '买家催发货' : ''
      if (state === deliverStatus.short || state === deliverStatus.undated)
        waitingForBestseller(order, serial)
    },
  }
}

function allPlans(start: number): [serial: number, Plan][] {
  const series = (first: number, count: number, status: OrderStatus, hours: (at: number) => number) =>
    Array.from({ length: count }, (_, at): [number, Plan] => [
      first + at,
      ordinaryOrder(first + at, status, hours(at)),
    ])
  const archive = (first: number, count: number, monthsBack: number) => {
    const month = monthStart(start, monthsBack)
    return series(
      first,
      count,
      shipped,
      (at) => (start - month) / HOUR - 10 - Math.floor((at * 26 * 24) / count),
    )
  }
  return [
    ...Object.entries(specialOrders).map(([serial, plan]): [number, Plan] => [Number(serial), plan]),
    ...series(2001, 3, unpaid, (at) => 16 + at),
    ...series(2101, 60, unshipped, (at) => 16 + at),
    ...series(2201, 64, shipped, (at) => 36 + at * 31),
    ...series(2301, 3, cancelled, (at) => 60 + at * 200),
    ...archive(3001, 64, 6),
    ...archive(3101, 7, 7),
    ...archive(3201, 3, 9),
  ]
}

/** Pays, ships or cancels a new order, as planned. */
function advance(order: Order, { status, state, received }: Plan) {
  const { createdAt, lines } = order
  const total = yuan(amountsOf(order).total)
  order.status = status
  log(order, '创建订单', `订单已创建，应付${total}元`, createdAt)
  if (status === cancelled) log(order, '取消订单', '用户取消了订单', createdAt + 600)
  if (status === cancelled || status === unpaid) return

  order.paidAt = createdAt + 90
  log(order, '支付订单', `余额支付${total}元`, order.paidAt)
  if (state)
    lines.forEach(
      (line, at) => (line.state = at && state >= deliverStatus.short ? deliverStatus.fetched : state),
    )
  if (state === deliverStatus.shipped) order.waybill = waybillOf(order)
  if (status !== shipped) return

  for (const line of lines) line.state = deliverStatus.shipped
  order.waybill = waybillOf(order)
  order.shippedAt = createdAt + 6 * HOUR
  order.receivedAt = received ? createdAt + received * HOUR : 0
  log(order, '订单备货', '仓库已从档口拿到全部商品', createdAt + 4 * HOUR)
  log(order, '订单发货', `${order.courier.name} ${order.waybill}`, order.shippedAt)
}

const FIRST_ARCHIVED = 3000

/** The same orders for every server. Their age in hours never changes. */
export function demoOrders(): Order[] {
  const start = now() - (now() % HOUR)
  const shops = demoShops()
  const made = allPlans(start).map(([serial, plan]) => {
    const { site = 'www', counts = [1], to = 'hangzhou' } = plan
    const createdAt = start - plan.hours * HOUR - between(0, 3000, serial, 'second')
    const courier = courierById(plan.courier ?? 11)
    const shop = shops.find(({ id }) => id === plan.shop)
    const order = orderOf({
      id: orderId(serial),
      site,
      createdAt,
      courier,
      rate: rateTo(courier, Number(receivers[to].province_id)),
      receiver: receivers[to],
      isArchived: serial > FIRST_ARCHIVED,
      lines: counts.map((count, at) => {
        const { goods, sku } = goodsFor(site, serial * 10 + at)
        return lineOf(1_000_000 + serial * 10 + at, goods, sku, count)
      }),
    })
    if (shop)
      order.source = sourceOf({
        platform: shop.pt_id,
        isLinked: true,
        shopId: shop.id,
        shopName: shop.shop_name,
        numbers: [`${shop.shop_id}5190273364${serial}`],
        paidAt: createdAt - HOUR,
        deadline: createdAt + (shop.pt_id === platformCode.pinduoduo ? 2 : 3) * DAY,
      })
    plan.adjust?.(order)
    advance(order, plan)
    return order
  })
  return made.sort((one, other) => other.createdAt - one.createdAt)
}
