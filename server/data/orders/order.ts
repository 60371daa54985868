import {
  deliverStatus,
  deliverType,
  type OrderClaim,
  orderStatus,
  type OrderStatus,
  type OrderVideo,
  type PlatformRelation,
} from '../../../src/project/records/order'
import type { Receiver } from '../../../src/project/records/receiver'
import { platformCode } from '../../../src/project/records/platforms'
import { now } from '../clock'
import type { Courier, Rate } from '../couriers'
import type { Goods } from '../goods'
import type { Sku } from '../goodsRecords'
import { sumOf } from '../lists'
import { type Chosen, inspections, optionOn, returnServices } from '../orderConfig'
import { fen } from '../wallet'

/*
 * A market order as the server stores it. Amounts are whole fen, times Unix seconds (0: not yet). Sums, flags and texts
 * are not stored but computed for each reply, so that they always agree with the lines.
 */

export interface OrderLine {
  /** `order_detail_id`. */
  id: number
  goods: Goods
  sku: Sku
  /** Price and surcharge per piece at the time of the order. */
  price: number
  surcharge: number
  count: number
  /** A `deliverStatus`. */
  state: number
  /** Pieces in an open refund request. */
  requested: number
  /** Pieces that have been refunded. */
  refunded: number
}

/** A SKU that a buyer has ordered on an outside platform. */
export interface SoldSku {
  /** The platform's order number. */
  number: string
  sku: string
}

/** Where the user's buyer has ordered. */
export interface OrderSource {
  /** Code of the platform. */
  platform: number
  /** Whether it was made from platform orders. A manual order can have a source too, typed by the user. */
  isLinked: boolean
  /** `id` of the outside shop; 0 if the user typed only a name. */
  shopId: number
  shopName: string
  /** Order numbers on the platform. Several if the orders were merged. */
  numbers: string[]
  /** What it ships of these orders, as far as that is known: all by default. */
  sold?: SoldSku[]
  /** When the buyer paid on the platform. */
  paidAt: number
  /** When the platform wants it shipped. */
  deadline: number
  /** For orders that come from one platform through another. */
  relations: PlatformRelation[]
}

export interface LogEntry {
  time: number
  action: string
  content: string
}

export interface Order {
  id: string
  /** Site code. */
  site: string
  status: OrderStatus
  /** A `deliverType`. */
  type: number
  source: OrderSource
  receiver: Receiver
  lines: OrderLine[]
  /** Added services and hang tags. */
  services: OrderLine[]
  courier: Courier
  rate: Rate
  /** `shipping_sn`, the courier's number of the parcel. */
  waybill: string
  inspection: Chosen
  returnService: Chosen
  /** For hang tags from the warehouse. The user's own tags are in `services`. */
  tagFee: number
  coupon?: { id: number; amount: number }
  /** Ship what is in stock and refund the rest. */
  shipsInStockFirst: boolean
  hasReviewCard: boolean
  /** Hours after the buyer's payment when it is shipped in any case; 0 for never. */
  shipAfter: number
  /** Hours after the buyer's payment when it is turned into a gift order; 0 for never. */
  giftAfter: number
  remark: string

  createdAt: number
  paidAt: number
  shippedAt: number
  receivedAt: number
  /** Listed in the order history only. */
  isArchived: boolean
  /** A request to the courier to stop or redirect the parcel. */
  recall?: { time: number; content: string }

  /** Id of the latest refund request; 0 for none. It is open while a line has `requested` pieces. */
  afterSalesId: number
  claim?: OrderClaim
  videos: OrderVideo[]
  pictures: string[]
  /** Oldest first. */
  logs: LogEntry[]
}

export const lineOf = (id: number, goods: Goods, sku: Sku, count: number): OrderLine => ({
  id,
  goods,
  sku,
  price: fen(sku.goods_discount || Number(sku.price)),
  surcharge: fen(sku.additional_price),
  count,
  state: deliverStatus.waiting,
  requested: 0,
  refunded: 0,
})

export const sourceOf = (own: Partial<OrderSource> = {}): OrderSource => ({
  platform: platformCode.market,
  isLinked: false,
  shopId: 0,
  shopName: '',
  numbers: [],
  paidAt: 0,
  deadline: 0,
  relations: [],
  ...own,
})

type Essentials = Pick<Order, 'id' | 'site' | 'receiver' | 'lines' | 'courier' | 'rate'>

/** By default an unpaid manual order without any options. */
export const orderOf = (own: Essentials & Partial<Order>): Order => ({
  status: orderStatus.unpaid,
  type: deliverType.normal,
  source: sourceOf(),
  services: [],
  waybill: '',
  inspection: optionOn(own.site, inspections, 0),
  returnService: optionOn(own.site, returnServices, 0),
  tagFee: 0,
  shipsInStockFirst: false,
  hasReviewCard: false,
  shipAfter: 0,
  giftAfter: 0,
  remark: '',
  createdAt: now(),
  paidAt: 0,
  shippedAt: 0,
  receivedAt: 0,
  isArchived: false,
  afterSalesId: 0,
  videos: [],
  pictures: [],
  logs: [],
  ...own,
})

/** What the order costs, or has cost: refunds don't reduce it. */
export function amountsOf(order: Order) {
  const pieces = sumOf(order.lines, ({ count }) => count)
  const parts = {
    goods: sumOf(order.lines, ({ price, count }) => price * count),
    surcharges: sumOf(order.lines, ({ surcharge, count }) => surcharge * count),
    addedServices: sumOf(order.services, ({ price, count }) => price * count),
    freight: order.rate.freight,
    service: order.rate.service * pieces,
    inspection: order.inspection.price * pieces,
    returnService: order.returnService.price * pieces,
    tags: order.tagFee,
  }
  const full = Object.values(parts).reduce((total, part) => total + part)
  const discount = Math.min(full, order.coupon?.amount ?? 0)
  return { ...parts, discount, total: full - discount }
}

const { short, discontinued, tomorrow, inTwoDays, undated } = deliverStatus
const shortages: number[] = [short, discontinued, tomorrow, inTwoDays, undated]

/** Whether the stall can't deliver the line, and it has not been refunded. */
export const isShort = (line: OrderLine) => shortages.includes(line.state) && line.refunded < line.count

/** The order's `deliverStatus`: that of a short line, else of a waiting one, else of the first. */
export function deliveryStateOf({ lines }: Order) {
  const waiting = lines.find(({ state }) => state === deliverStatus.waiting)
  return (lines.find(isShort) ?? waiting ?? lines[0]).state
}

export const hasOpenRequest = ({ lines }: Order) => lines.some(({ requested }) => requested > 0)

export const isAllInAfterSales = ({ lines }: Order) =>
  lines.every(({ count, requested, refunded }) => requested + refunded >= count)

export function log(order: Order, action: string, content: string, time = now()) {
  order.logs.push({ time, action, content })
}

/** The courier's number for the parcel of this order. */
export const waybillOf = ({ id, courier }: Order) =>
  `${courier.code.slice(0, 2)}${courier.id}73${id.slice(-9)}`

/** 18 digits: converting the id to a JavaScript number would change it. */
export const orderId = (serial: number) => String(861204573920180000n + BigInt(serial))
