import type { Receiver } from '../../src/project/records/receiver'
import { receivers } from './addresses'
import { between, pick } from './chance'
import { HOUR, now } from './clock'
import { findGoods, type Goods, marketOf } from './goods'
import { type Sku, skusOf } from './goodsRecords'
import { isDropShipped } from './orders'
import { type Owner, ownList } from './owner'
import { siteInfo } from './sites'

/*
 * What buyers have ordered in the demo account's outside shops, to be drop-shipped by the market. An order number is
 * 69, the shop's `id` in three digits, ten zeros and a serial of four digits. Shop 11 (Pinduoduo) has more than one
 * page of orders; 0033 and 0034 there are from one buyer. Special orders of shop 41 (Douyin):
 *
 *   0001  not bound, no outer code       0004, 0005  one buyer: merged       0008  goods with a shortage note
 *   0002  two lines: can be split        0006  no region ids                 0009  suspended
 *   0003  not bound, with an outer code  0007  overdue, goods of 沙河        0010  sold at a loss, buyer wants a refund
 */

/** The market's SKU, and how many pieces of it, that are sent for one piece of a platform SKU. */
export interface BoundSku {
  /** `sku_id` */
  skuId: number
  count: number
}

/** A SKU in an outside shop. `goods` and `sku` are those of the market that it was listed from. */
export interface Listing {
  shopId: number
  goodsId: string
  skuId: string
  goods: Goods
  sku: Sku
  hasOuterCode: boolean
  /** Fen. */
  price: number
  isDropShipped: boolean
  bound: BoundSku[]
  /** The `sku_id` of all market SKUs that it has ever been bound to. */
  history: number[]
}

export interface PlatformOrder {
  number: string
  shopId: number
  receiver: Receiver
  hasRegionIds: boolean
  lines: { listing: Listing; count: number; isRefunding?: boolean }[]
  paidAt: number
  /** When it has to be shipped. */
  deadline: number
  /** Fen. */
  discount: number
  buyerRemark: string
  remark: string
  isSuspended: boolean
}

const orderNo = (shopId: number, serial: number): string =>
  `69${String(shopId).padStart(3, '0')}${String(serial).padStart(14, '0')}`
export const pinduoduoOrderNo = (serial: number): string => orderNo(11, serial)
export const douyinOrderNo = (serial: number): string => orderNo(41, serial)

/**
 * An outer code is the seller's code of the goods on a platform. It contains ids of the market, encoded as
 * (id + ADD) × TIMES, and ends with TIMES and ADD.
 */
const [TIMES, ADD] = [3, 7]
const encoded = (id: number) => (id + ADD) * TIMES

export const outerCodeOf = (site: string, id: number) =>
  [encoded(siteInfo(site).id), encoded(id), TIMES, ADD].join('_')

/** The id in an outer code; NaN for any other text. */
export function idOfOuterCode(code: string) {
  const [, id, times, add] = code.split('_').map(Number)
  return id / times - add
}

const NAMES = ['王思琪', '刘雨欣', '张梦瑶', '赵佳怡', '孙晓彤', '黄诗涵', '吴若曦', '郑欣悦', '谢安琪']
const { urumqi: _far, ...places } = receivers

function buyer(seed: number): Receiver {
  const place = pick(Object.values(places), seed, 'place')
  return {
    ...place,
    shipping_name: pick(NAMES, seed, 'name'),
    mobile: `139${String(seed * 7919)
      .padStart(8, '0')
      .slice(-8)}`,
  }
}

/** Goods that are not among the special cases of goods.ts. */
const plainGoods = (site: string) =>
  marketOf(site).goods.filter(
    (goods) =>
      goods.id % 10_000 > 27 && goods.isOnSale && goods.isOrderable && goods.isPerfect && goods.price < 70,
  )

function demoOrders(): PlatformOrder[] {
  const listings = new Map<string, Listing>()
  const plain = plainGoods('www')

  function listing(shopId: number, goods: Goods, own: Partial<Listing> = {}): Listing {
    const sku = own.sku ?? skusOf(goods).find(({ store_count, today_lack }) => store_count && !today_lack)!
    const skuId = `${shopId}${sku.id}`
    const made: Listing = listings.get(skuId) ?? {
      shopId,
      goodsId: `36${shopId}${goods.id}`,
      skuId,
      goods,
      sku,
      hasOuterCode: true,
      price: Math.round(goods.price * 1.6 + 15) * 100 - 10,
      isDropShipped: true,
      bound: [{ skuId: sku.sku_id, count: 1 }],
      history: [sku.sku_id],
      ...own,
    }
    listings.set(skuId, made)
    return made
  }

  function order(shopId: number, serial: number, own: Partial<PlatformOrder> = {}): PlatformOrder {
    const seed = shopId * 100 + serial
    const paidAt = now() - serial * HOUR - between(0, 1800, seed, 'paid')
    return {
      number: orderNo(shopId, serial),
      shopId,
      receiver: buyer(seed),
      hasRegionIds: true,
      lines: own.lines ?? [
        { listing: listing(shopId, plain[(shopId + serial) % plain.length]), count: serial % 4 ? 1 : 2 },
      ],
      paidAt,
      deadline: paidAt + 48 * HOUR,
      discount: serial % 3 ? 0 : 300,
      buyerRemark: serial % 5 === 2 ? '麻烦尽快发货，不要放价格单' : '',
      remark: '',
      isSuspended: false,
      ...own,
    }
  }

  const line = (goods: Goods, own?: Partial<Listing>) => ({ listing: listing(41, goods, own), count: 1 })
  const unbound = { bound: [], history: [] }
  const short = findGoods(10001)!
  const several = (shopId: number, count: number) =>
    Array.from({ length: count }, (_, at) => order(shopId, at + 1))

  return [
    order(41, 1, { lines: [line(plain[0], { ...unbound, hasOuterCode: false })] }),
    order(41, 2, { lines: [line(plain[1]), line(plain[2])] }),
    order(41, 3, { lines: [line(plain[3], unbound)] }),
    order(41, 4, { lines: [line(plain[4])], receiver: receivers.chengdu }),
    order(41, 5, { lines: [line(plain[5])], receiver: receivers.chengdu, remark: '老客户，送一双袜子' }),
    order(41, 6, { lines: [line(plain[6])], hasRegionIds: false }),
    order(41, 7, {
      lines: [line(plainGoods('sh')[0])],
      paidAt: now() - 51 * HOUR,
      deadline: now() - 3 * HOUR,
    }),
    order(41, 8, { lines: [line(short, { sku: skusOf(short).find(({ today_lack }) => today_lack) })] }),
    order(41, 9, { lines: [line(plain[7])], isSuspended: true }),
    order(41, 10, { lines: [{ ...line(plain[8], { price: 990 }), isRefunding: true }] }),
    ...several(11, 42).map((one, at, all) => (at === 33 ? { ...one, receiver: all[32].receiver } : one)),
    ...[12, 21, 23, 31, 42, 61, 91, 121, 131].flatMap((shopId) => several(shopId, 1 + (shopId % 3))),
  ]
}

export const platformOrdersOf = ownList(demoOrders)

/**
 * The orders with the lines that have not been drop-shipped. Split orders are shipped in parts, until nothing is left that
 * is to be drop-shipped.
 */
export const waitingOrders = (owner: Owner) =>
  platformOrdersOf(owner).flatMap((order) => {
    const lines = order.lines.filter(
      ({ listing }) => !isDropShipped(owner, { number: order.number, sku: listing.skuId }),
    )
    const isWaiting =
      lines.length === order.lines.length || lines.some(({ listing }) => listing.isDropShipped)
    return isWaiting ? { ...order, lines } : []
  })

export function orderCountsOf(owner: Owner, shopId: number) {
  const own = waitingOrders(owner).filter((order) => order.shopId === shopId)
  const gq_order_num = own.filter(({ isSuspended }) => isSuspended).length
  return { order_num: own.length - gq_order_num, gq_order_num }
}
