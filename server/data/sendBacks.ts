import { emptyReceiver, toConsignee, type Consignee } from '../../src/project/records/receiver'
import {
  type SendBackItem,
  sendBackKind,
  sendBackStatus,
  sendBackWay,
} from '../../src/project/records/sendBack'
import { receivers } from './addresses'
import { DAY, now, timeText } from './clock'
import { type Courier, courierById, rateTo } from './couriers'
import { findGoods } from './goods'
import { skuCodeOf, skusOf } from './goodsRecords'
import { sumOf } from './lists'
import { ownList } from './owner'
import { markets, siteInfo } from './sites'

/*
 * Goods in the sites' warehouses that the user can get sent back, pick up or have destroyed. The demo account has these
 * parcels:
 *
 *   YT7700000001  on www, every way, subsidy 2 yuan        YT7700000003  on www, can only be destroyed, subsidy 3.50
 *   YT7700000002  on hz, with rent, can't be destroyed     YT7700000004  on www, with rent, every way, subsidy 1.20
 *   YT7700000011 to …14 have an application already: waiting, to be picked up, collected, destroyed
 *
 * It also has returned stock, on site sh only. Amounts are fen.
 */

const { courier: BY_COURIER, pickUp, destroy } = sendBackWay

/** Pieces of a SKU that have been in the warehouse for `days`. */
export interface HeldGoods {
  skuId: number
  skuCode: string
  goodsNumber: string
  count: number
  days: number
}

export interface Parcel {
  number: string
  site: string
  /** The `sendBackWay`s that it allows. */
  ways: number[]
  /** Paid to the user if the parcel is destroyed. */
  subsidy: number
  goods: HeldGoods[]
}

/** An application. */
export interface SendBack {
  id: number
  site: string
  /** A `sendBackWay`. */
  way: number
  /** A `sendBackStatus`. */
  status: number
  /** Missing if it is for returned stock. */
  parcel?: Parcel
  goods: HeldGoods[]
  consignee: Consignee
  courier?: Courier
  freight: number
  createdAt: number
}

function held(goodsId: number, count: number, days: number): HeldGoods {
  const goods = findGoods(goodsId)!
  const [sku] = skusOf(goods)
  return { skuId: sku.sku_id, skuCode: skuCodeOf(goods, sku), goodsNumber: goods.number, count, days }
}

const parcel = (serial: number, site: string, days: number, ways: number[], subsidy = 0): Parcel => ({
  number: `YT${7_700_000_000 + serial}`,
  site,
  ways,
  subsidy,
  goods: [held(siteInfo(site).id * 10_000 + 40 + serial, 1 + (serial % 2), days)],
})

const everyWay = [BY_COURIER, pickUp, destroy]

/** Parcels without an application. */
export const parcelsOf = ownList(() => [
  parcel(1, 'www', 3, everyWay, 2_00),
  parcel(2, 'hz', 12, [BY_COURIER, pickUp]),
  parcel(3, 'www', 20, [destroy], 3_50),
  parcel(4, 'www', 10, everyWay, 1_20),
])

/** The only site that keeps returned goods. */
export const STOCK_SITE = markets.shahe.code

export const returnStockOf = ownList(() =>
  [3, 1, 5, 2, 1, 12].map((count, at) => held(50_041 + at, count, 2 + at * 4)),
)

export const noConsignee = toConsignee(emptyReceiver())

function demoSendBacks(): SendBack[] {
  const { waiting, collected } = sendBackStatus
  const to = receivers.hangzhou
  const contact = { ...noConsignee, receive_name: to.shipping_name, receive_phone: to.mobile }
  const sentBy = (id: number) => ({
    way: BY_COURIER,
    courier: courierById(id),
    freight: rateTo(courierById(id), Number(to.province_id)).freight,
    consignee: toConsignee(to),
  })
  const of = (one: Parcel) => ({ parcel: one, site: one.site, goods: one.goods, freight: 0 })
  return [
    { ...of(parcel(11, 'www', 9, everyWay, 2_00)), ...sentBy(12), status: waiting },
    { ...of(parcel(12, 'hz', 2, everyWay, 2_00)), way: pickUp, consignee: contact, status: waiting },
    { ...of(parcel(13, 'www', 4, everyWay)), ...sentBy(11), status: collected },
    { ...of(parcel(14, 'www', 15, everyWay, 2_50)), way: destroy, consignee: noConsignee, status: collected },
    { site: STOCK_SITE, goods: [held(50_051, 2, 11), held(50_052, 1, 3)], ...sentBy(11), status: collected },
  ].map((one, at) => ({ ...one, id: 905 - at, createdAt: now() - (at * 2 + 1) * DAY - at * 4321 }))
}

/** Newest first. */
export const sendBacksOf = ownList(demoSendBacks)

export const isWaiting = ({ status }: SendBack) => status === sendBackStatus.waiting

const SERVICE_PER_PIECE = 1_00
const FREE_DAYS = 7
const RENT_PER_DAY = 10

const rentOf = ({ days }: HeldGoods) => Math.max(0, days - FREE_DAYS) * RENT_PER_DAY

/** One entry for each piece. Destroying is free. */
const piecesOf = ({ goods, way }: Pick<SendBack, 'goods' | 'way'>) =>
  goods.flatMap((one) =>
    Array.from({ length: one.count }, () => ({
      sku_code: one.skuCode,
      service_price: way === destroy ? 0 : SERVICE_PER_PIECE,
      rent_price: way === destroy ? 0 : rentOf(one),
    })),
  )

export function feeOf(one: Pick<SendBack, 'goods' | 'way' | 'freight' | 'parcel'>) {
  const pieces = piecesOf(one)
  const service_price = sumOf(pieces, (piece) => piece.service_price)
  const rent_price = sumOf(pieces, (piece) => piece.rent_price)
  const subsidy = one.way === destroy ? (one.parcel?.subsidy ?? 0) : 0
  const payment_money = one.freight + service_price + rent_price - subsidy
  return { payment_money, courier_price: one.freight, service_price, rent_price }
}

export const wayNames: Record<number, string> = { [BY_COURIER]: '寄回', [pickUp]: '自提', [destroy]: '销毁' }

export function sendBackRecord(one: SendBack): SendBackItem {
  const waits = isWaiting(one)
  return {
    id: one.id,
    goods_type: one.parcel ? sendBackKind.parcel : sendBackKind.stock,
    goods_type_text: one.parcel ? '异常件' : '退件',
    courier_type: one.way,
    courier_type_text: wayNames[one.way],
    order_status: one.status,
    order_status_text: waits ? '未揽收' : '已揽收',
    site_info: siteInfo(one.site),
    create_time: timeText(one.createdAt),
    refund_record_no: one.parcel?.number ?? '',
    courier_no: one.courier && !waits ? `${one.courier.code}7812000${one.id}` : '',
    wp_name: one.courier?.name ?? '',
    ...one.consignee,
    ...feeOf(one),
    detail_list: piecesOf(one).map((piece) => ({ ...piece, pick_status: waits ? '待拣货' : '已出库' })),
  }
}
