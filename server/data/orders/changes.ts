/*
 * Changes an order that already exists, at the user's request. Each function that has conditions
 * tests them all before it touches the order, so a refusal leaves the order as it was. Small
 * changes are written to the order and logged here. A new courier, other goods or a turned gift
 * can alter the price, so these are only prepared here and handed to `changePaidOrder` with the
 * text for the log.
 */
import { goodsType } from '../../../src/project/records/goodsRules'
import { courierIntercept, deliverStatus, deliverType, orderStatus } from '../../../src/project/records/order'
import type { Receiver } from '../../../src/project/records/receiver'
import { refuse } from '../../reply'
import { DAY, now } from '../clock'
import { bookCourier, obstacleTo, rateTo } from '../couriers'
import { skuCodeOf } from '../goodsRecords'
import type { Owner } from '../owner'
import { nextSerial } from '.'
import {
  deliveryStateOf,
  hasOpenRequest,
  isAllInAfterSales,
  isShort,
  lineOf,
  log,
  type Order,
  waybillOf,
} from './order'
import { isUnpaid, changePaidOrder } from './payment'
import { orderableSku, returnTags } from './stock'

const RECALL_DAYS = 15

const addressText = ({ shipping_name, mobile, province, city, district, address }: Receiver) =>
  `${shipping_name} ${mobile} ${province}${city}${district}${address}`

function checkUnshipped(order: Order) {
  if (order.status !== orderStatus.unshipped) refuse('只有待发货的订单可以进行该操作')
}

/**
 * Any after-sales record blocks the change, not just an open request.
 */
function checkChangeable(order: Order) {
  checkUnshipped(order)
  if (order.afterSalesId) refuse('订单有售后记录，无法修改')
}

function checkNoWaybill(order: Order) {
  if (order.waybill) refuse('订单已获取快递单号，无法修改')
}

export function fetchWaybill(order: Order) {
  checkUnshipped(order)
  // Both conditions must hold, so an open request alone does not stop the number from being
  // fetched.
  if (hasOpenRequest(order) && isAllInAfterSales(order)) refuse('订单正在退款，无法获取快递单号')
  // A second call keeps the first number and adds no log entry. Once there is a number, address
  // and courier can no longer be changed.
  if (order.waybill) return
  order.waybill = waybillOf(order)
  log(order, '获取单号', `提前获取${order.courier.name}单号${order.waybill}`)
}

export function changeRemark(order: Order, remark: string) {
  order.remark = remark
  log(order, '修改备注', remark ? `备注改为：${remark}` : '清空了备注')
}

/** Refuses an address with a higher freight, since the order's price can't change here. */
export function changeAddress(order: Order, receiver: Receiver) {
  // An unpaid order may change its address too. Any other must be waiting for shipment.
  if (!isUnpaid(order)) checkUnshipped(order)
  checkNoWaybill(order)
  const province = Number(receiver.province_id)
  const obstacle = obstacleTo(order.courier, province)
  if (obstacle) refuse(obstacle)
  // An equal or lower freight passes, and `order.rate` stays as it is, so a cheaper province does
  // not lower the price.
  if (rateTo(order.courier, province).freight > order.rate.freight)
    refuse('新地址的运费有变更，无法修改，请退款后重新下单')
  order.receiver = receiver
  log(order, '修改地址', `收货地址改为：${addressText(receiver)}`)
}

export function changeCourier(owner: Owner, order: Order, id: number) {
  checkChangeable(order)
  checkNoWaybill(order)
  if (order.coupon) refuse('使用了优惠券的订单无法修改快递')
  if (id === order.courier.id) refuse('新快递与原快递相同')
  // Books under the same conditions as a new order. Only an original gift order counts as a gift
  // here, not one turned into a gift later.
  const booked = bookCourier(id, {
    site: order.site,
    isGift: order.type === deliverType.gift,
    platform: order.source.platform,
    province: Number(order.receiver.province_id),
  })
  changePaidOrder(owner, order, booked, '修改快递', `${order.courier.name}改为${booked.courier.name}`)
}

export function changeGoods(owner: Owner, order: Order, lineId: number, goodsId: number, skuId: number) {
  checkChangeable(order)
  if (order.type !== deliverType.normal) refuse('礼品单无法换货')
  // Once the stock is being prepared, an exchange is possible only while some line is short. That
  // need not be the line to exchange.
  if (deliveryStateOf(order) !== deliverStatus.waiting && !order.lines.some(isShort))
    refuse('订单已在备货，无法换货')
  const old = order.lines.find(({ id }) => id === lineId) ?? refuse('订单中没有该商品')
  const { goods, sku } = orderableSku(owner, skuId, goodsId)
  if (goods.site !== order.site) refuse('只能换成同一站点的商品')
  // Builds a new list in which the new line keeps the old id and count. `order.lines` itself is
  // left alone, so the old goods are still there for the text and for `changePaidOrder`.
  const lines = order.lines.map((line) => (line === old ? lineOf(old.id, goods, sku, old.count) : line))
  const what = `${skuCodeOf(old.goods, old.sku)}换为${skuCodeOf(goods, sku)}`
  changePaidOrder(owner, order, { lines }, '订单换货', what)
}

/** Replaces all goods and added services with one gift. */
export function changeToGift(owner: Owner, order: Order, skuId: number) {
  checkChangeable(order)
  if (order.type !== deliverType.normal) refuse('订单已经是礼品单')
  const { goods, sku } = orderableSku(owner, skuId)
  if (goods.type !== goodsType.gift || goods.site !== order.site) refuse('请选择本站点的礼品')
  // Kept from before the change, which empties the list. The tags are returned last, so a refused
  // change does not give them back.
  const { services } = order
  const change = {
    type: deliverType.turnedGift,
    lines: [lineOf(nextSerial(owner), goods, sku, 1)],
    services: [],
  }
  changePaidOrder(owner, order, change, '转礼品单', `改发礼品：${goods.title}`)
  returnTags(owner, services)
}

/** Asks the courier to stop the parcel, or to deliver it to another `receiver`. */
export function recallParcel(order: Order, receiver?: Receiver) {
  if (order.status !== orderStatus.shipped) refuse('订单还未发货')
  if (order.shippedAt < now() - RECALL_DAYS * DAY) refuse(`发货超过${RECALL_DAYS}天，无法操作`)
  const { both, interceptOnly, redirectOnly } = courierIntercept
  const { intercept, name } = order.courier
  // A courier with `both` passes either way. With `interceptOnly` a `receiver` is refused, with
  // `redirectOnly` a missing one is.
  if (intercept !== both && intercept !== (receiver ? redirectOnly : interceptOnly))
    refuse(`${name}不支持该操作`)
  if (order.receivedAt) refuse('快递已签收，无法操作')
  if (order.lines.some(({ state }) => state === deliverStatus.intercepting))
    refuse('快递正在拦截中，请勿重复提交')

  const content = receiver ? `寄件人申请改派至：${addressText(receiver)}` : '寄件人申请拦截退回'
  order.recall = { time: now(), content }
  // Only stopping the parcel marks the lines, which then blocks any further recall. After a
  // redirection another request is still possible.
  if (receiver) order.receiver = receiver
  else for (const line of order.lines) line.state = deliverStatus.intercepting
  log(order, receiver ? '修改派件地址' : '快递拦截', content)
}
