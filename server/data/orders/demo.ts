import { deliverStatus, deliverType, orderStatus } from '../../../src/project/records/order'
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
import { platforms } from '../platforms'
import { siteInfo } from '../sites'
import { yuan } from '../wallet'
import { amountsOf, lineOf, log, type Order, orderId, orderOf, sourceOf, waybillOf } from './order'

/*
 * The demo account's orders. An id is 86120457392018 and four digits; these are worth knowing:
 *
 *   unpaid      1001 plain, one line      1002 on hz, three lines, Pinduoduo    1003 costs more than the balance
 *   unshipped   1011 plain: every change is open         1017 with a coupon
 *               1012 from Douyin, with every option      1018 a gift order
 *               1013 a line short, past its deadline     1019 turned into a gift order
 *               1014 its courier number fetched early    1020 an open request for one piece
 *               1015 from 1688, with distribution orders 1021 an open request for all of it
 *               1016 manual, named source number TB20260001 (for the repeat refusal)
 *   shipped     1031 3 days ago, can be stopped and redirected, masked receiver, packing video and pictures
 *               1032 20 days ago, received               1035 by SF
 *               1033 a claim that was paid               1036 can only be stopped
 *               1034 a claim that waits                  1037 can only be redirected
 *               1038 one of its pieces refunded
 *   others      1041 refunded (status 5)                 1042 cancelled
 *               1043, 1044 a suspended and a refused claim
 *               1051 to 1058 the other states of after-sales; 1057 and 1058 wait for the seller's word to Douyin
 *
 * From 2001 everyday orders in every delivery state, more than a page of them unshipped and of them shipped. From
 * 3001 the archive: six to nine months back, more than a page in the latest of them, none in the eighth.
 */

const { unpaid, unshipped, shipped, cancelled, afterSales } = orderStatus

interface Sketch {
  status: number
  /** Since it was created. */
  hours: number
  site?: string
  /** Pieces of each line. */
  counts?: number[]
  /** Of the first line; the others are fetched already when that one is short. */
  state?: number
  courier?: number
  to?: keyof typeof receivers
  /** `id` of the outside shop that it was drop-shipped for. */
  shop?: number
  /** Hours after its creation at which it was received. */
  received?: number
  /** What else is special, before it is paid. */
  also?: (order: Order) => void
}

const chosen = new Map<string, { goods: Goods; sku: Sku }>()

/** Cheap goods that are in stock, the same for a seed every time. */
function goodsFor(site: string, seed: number) {
  const key = `${site} ${seed}`
  const market = marketOf(site)
  for (let attempt = 0; !chosen.has(key); attempt += 1) {
    const goods = pick(market.goods, seed, `goods ${attempt}`)
    if (!goods.isOnSale || goods.price > 90 || goods.id % 10_000 < 30) continue
    const sku = pick(skusOf(goods), seed, 'sku')
    if (sku.store_count) chosen.set(key, { goods, sku })
  }
  return chosen.get(key)!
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

/** Goods that the stall takes back without a fee, a piece of which is in after-sales unless the request is closed. */
const returning = (id: number, field?: 'requested' | 'refunded') => (order: Order) => {
  const goods = marketOf(order.site).goods.filter((one) => one.isOnSale && one.refundType && !one.refundFee)
  const one = pick(goods, id, 'returned')
  const line = lineOf(order.lines[0].id, one, skusOf(one)[0], order.lines[0].count)
  order.lines[0] = field ? { ...line, [field]: 1 } : line
  order.afterSalesId = id
}

function cancellingEveryOption(order: Order) {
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
  order.source = sourceOf({ platform: platforms.taobao, shopName: '陈晓的衣橱', numbers: ['TB20260001'] })
}

const samples: Record<number, Sketch> = {
  1001: { status: unpaid, hours: 1, counts: [2] },
  1002: { status: unpaid, hours: 2, site: 'hz', counts: [1, 2, 1], shop: 11, to: 'chengdu' },
  1003: { status: unpaid, hours: 3, counts: [200], to: 'guangzhou' },
  1011: { status: unshipped, hours: 4, counts: [2, 1] },
  1012: { status: unshipped, hours: 5, counts: [2, 1], shop: 41, courier: 16, also: withEveryOption },
  1013: { status: unshipped, hours: 53, counts: [1, 1], state: deliverStatus.short, shop: 11, to: 'wuhan' },
  1014: { status: unshipped, hours: 7, shop: 21, also: (order) => (order.waybill = waybillOf(order)) },
  1015: { status: unshipped, hours: 8, site: 'sh', shop: 91, to: 'nanjing', also: distributed },
  1016: { status: unshipped, hours: 9, also: namingItsSource },
  1017: { status: unshipped, hours: 10, also: (order) => (order.coupon = { id: 701, amount: 2_00 }) },
  1018: {
    status: unshipped,
    hours: 11,
    shop: 11,
    courier: 21,
    also: (order) => sendGift(order, deliverType.gift),
  },
  1019: { status: unshipped, hours: 12, shop: 21, also: (order) => sendGift(order, deliverType.turnedGift) },
  1020: { status: unshipped, hours: 13, counts: [2, 1], also: inAfterSales(601, 'requested', 1) },
  1021: { status: unshipped, hours: 14, also: inAfterSales(602, 'requested') },
  1031: { status: shipped, hours: 3 * 24 + 6, counts: [1, 1], shop: 11, also: withEvidence },
  1032: { status: shipped, hours: 20 * 24 + 6, received: 60 },
  1033: { status: shipped, hours: 9 * 24, received: 58, shop: 21, also: withClaim(801) },
  1034: { status: shipped, hours: 5 * 24, received: 62, also: withClaim(802) },
  1035: { status: shipped, hours: 30, courier: 15, to: 'nanjing' },
  1036: { status: shipped, hours: 32, courier: 12, to: 'chengdu' },
  1037: { status: shipped, hours: 34, courier: 16, shop: 41, to: 'wuhan' },
  1038: { status: shipped, hours: 8 * 24, received: 55, counts: [3], also: inAfterSales(603, 'refunded', 1) },
  1041: { status: afterSales, hours: 40, counts: [1, 1], also: inAfterSales(604, 'refunded') },
  1042: { status: cancelled, hours: 15 },
  1043: { status: shipped, hours: 12 * 24, received: 60, site: 'hz', also: withClaim(803) },
  1044: { status: shipped, hours: 16 * 24, received: 60, also: withClaim(804) },
  1051: { status: shipped, hours: 4 * 24, received: 56, counts: [2], also: returning(605, 'requested') },
  1052: { status: shipped, hours: 10 * 24, received: 57, shop: 11, also: returning(606, 'requested') },
  1053: { status: shipped, hours: 15 * 24, received: 59, site: 'hz', also: returning(607, 'requested') },
  1054: { status: shipped, hours: 7 * 24, received: 54, site: 'sh', also: returning(608, 'requested') },
  1055: { status: unshipped, hours: 27, counts: [2, 1], also: cancellingEveryOption },
  1056: { status: shipped, hours: 13 * 24, received: 61, shop: 21, also: returning(610, 'requested') },
  1057: { status: shipped, hours: 6 * 24, received: 52, shop: 41, also: returning(611, 'refunded') },
  1058: { status: shipped, hours: 14 * 24, received: 53, shop: 41, also: returning(612) },
}

const everydayStates = Object.values(deliverStatus)

/** Several orders of a site wait for the same goods, its …0001, so that there is a batch to restyle. */
function waitingForBestseller(order: Order, serial: number) {
  const [{ id, count }] = order.lines
  const goods = findGoods(siteInfo(order.site).id * 10_000 + 1)!
  order.lines[0] = lineOf(id, goods, skusOf(goods)[serial % 3], count)
}

function everyday(serial: number, status: number, hours: number): Sketch {
  const state = status === unshipped ? everydayStates[serial % everydayStates.length] : undefined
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
    also(order) {
      order.remark = isOneIn(6, serial, 'remark') ? '买家催发货' : ''
      if (state === deliverStatus.short || state === deliverStatus.undated)
        waitingForBestseller(order, serial)
    },
  }
}

function sketches(start: number): [serial: number, Sketch][] {
  const run = (first: number, count: number, status: number, hours: (at: number) => number) =>
    Array.from({ length: count }, (_, at): [number, Sketch] => [
      first + at,
      everyday(first + at, status, hours(at)),
    ])
  const archive = (first: number, count: number, monthsBack: number) => {
    const month = monthStart(start, monthsBack)
    return run(
      first,
      count,
      shipped,
      (at) => (start - month) / HOUR - 10 - Math.floor((at * 26 * 24) / count),
    )
  }
  return [
    ...Object.entries(samples).map(([serial, sketch]): [number, Sketch] => [Number(serial), sketch]),
    ...run(2001, 3, unpaid, (at) => 16 + at),
    ...run(2101, 60, unshipped, (at) => 16 + at),
    ...run(2201, 64, shipped, (at) => 36 + at * 31),
    ...run(2301, 3, cancelled, (at) => 60 + at * 200),
    ...archive(3001, 64, 6),
    ...archive(3101, 7, 7),
    ...archive(3201, 3, 9),
  ]
}

/** Takes a new order as far as its sketch says. */
function live(order: Order, { status, state, received }: Sketch) {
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

/** The same orders for every server, as old as they always are. */
export function demoOrders(): Order[] {
  const start = now() - (now() % HOUR)
  const shops = demoShops()
  const made = sketches(start).map(([serial, sketch]) => {
    const { site = 'www', counts = [1], to = 'hangzhou' } = sketch
    const createdAt = start - sketch.hours * HOUR - between(0, 3000, serial, 'second')
    const courier = courierById(sketch.courier ?? 11)
    const shop = shops.find(({ id }) => id === sketch.shop)
    const order = orderOf({
      id: orderId(serial),
      site,
      createdAt,
      courier,
      rate: rateTo(courier, receivers[to].province_id),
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
        deadline: createdAt + (shop.pt_id === platforms.pdd ? 2 : 3) * DAY,
      })
    sketch.also?.(order)
    live(order, sketch)
    return order
  })
  return made.sort((one, other) => other.createdAt - one.createdAt)
}
