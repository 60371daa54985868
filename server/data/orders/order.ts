import {
  deliverStatus,
  deliverType,
  type OrderClaim,
  type OrderReceiver,
  orderStatus,
  type OrderVideo,
  type PlatformRelation,
} from '../../../src/project/records/order'
import { now } from '../clock'
import type { Courier, Rate } from '../couriers'
import type { Goods } from '../goods'
import type { Sku } from '../goodsRecords'
import { sumOf } from '../lists'
import { type Chosen, inspections, optionOn, returnServices } from '../orderConfig'
import { platforms } from '../platforms'
import { fen } from '../wallet'

/*
 * A market order as the server keeps it. Amounts are whole fen, times Unix seconds (0: not yet). It holds prices
 * and counts only: every sum, flag and text of a reply is computed from them, so that whoever changes a line has
 * changed the order everywhere.
 */

export interface OrderLine {
  /** `order_detail_id`. */
  id: number
  goods: Goods
  sku: Sku
  /** A piece, as they stood when the line was ordered. */
  price: number
  surcharge: number
  count: number
  /** A `deliverStatus`. */
  state: number
  /** Pieces in an open after-sales request, and pieces that were refunded. */
  requested: number
  refunded: number
  /** The platform order and its SKU that the line was ordered for. */
  origin?: { number: string; sku: string }
}

export interface OrderSource {
  platform: number
  /** Made from platform orders. A manual order may name a source without being linked to it. */
  isLinked: boolean
  /** `id` of the outside shop; 0 when only a name was typed. */
  shopId: number
  shopName: string
  /** Order numbers on the platform; several when they were merged. */
  numbers: string[]
  /** When the buyer paid there, and by when the platform wants it shipped. */
  paidAt: number
  deadline: number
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
  /** An `orderStatus`. */
  status: number
  /** A `deliverType`. */
  type: number
  source: OrderSource
  receiver: OrderReceiver
  lines: OrderLine[]
  /** Added services and hang tags. */
  services: OrderLine[]
  courier: Courier
  rate: Rate
  waybill: string
  inspection: Chosen
  returnService: Chosen
  /** For tags that the warehouse supplied; the user's own are among the services. */
  tagFee: number
  coupon?: { id: number; amount: number }
  shipsInStockFirst: boolean
  hasReviewCard: boolean
  /** Hours after the buyer's payment at which it is shipped anyway, and turned into a gift; 0 for never. */
  shipAfter: number
  giftAfter: number
  remark: string

  createdAt: number
  paidAt: number
  shippedAt: number
  receivedAt: number
  /** Only the history lists it. */
  isArchived: boolean
  /** What the courier was asked to do after shipping. */
  recall?: { time: number; content: string }

  /** The latest after-sales record; 0 for none. It is open while a line has pieces `requested`. */
  afterSalesId: number
  claim?: OrderClaim
  videos: OrderVideo[]
  pictures: string[]
  /** The earliest first. */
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
  platform: platforms.market,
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

/** An unpaid manual order without any option, unless `own` says otherwise. */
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

/** What the order costs. Refunds don't lower it: it stays what was paid. */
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

/** The stall could not hand the goods over, and the user still waits for them. */
export const isShort = (line: OrderLine) => shortages.includes(line.state) && line.refunded < line.count

/** An order is as far as the line that holds it up. */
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

/** The number that the order's courier gives its parcel. */
export const waybillOf = ({ id, courier }: Order) =>
  `${courier.code.slice(0, 2)}${courier.id}73${id.slice(-9)}`

/** 18 digits, too many for a number: a caller that converts one asks for another order. */
export const orderId = (serial: number) => String(861204573920180000n + BigInt(serial))
