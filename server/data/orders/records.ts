/*
 * Turns stored orders into the objects that replies send: rows for lists, full records for
 * details, log entries and the parcel's tracking. `summary` builds the part that rows and full
 * records share, and `orderRow` and `orderRecord` add their own fields to it. Amounts arrive as
 * whole fen and leave as yuan, and sums and states are computed anew from the order's lines on
 * each call. The functions read the order without changing it, but deadlines and tracking depend
 * on the clock, so the same order can give another result later.
 */
import {
  courierIntercept,
  deliverStatus,
  deliverType,
  type LogisticsTrace,
  type OrderGoodsItem,
  type OrderItem,
  type OrderLog,
  type OrderRow,
  type OrderServiceItem,
  orderStatus,
  type OrderStatus,
  SCANNED_OUT,
  WHOLE_REFUND,
} from '../../../src/project/records/order'
import { HOUR, now, timeText } from '../clock'
import { skuCodeOf } from '../goodsRecords'
import { platformName } from '../platforms'
import { siteInfo } from '../sites'
import {
  amountsOf,
  deliveryStateOf,
  hasOpenRequest,
  isAllInAfterSales,
  type Order,
  type OrderLine,
} from './order'

/**
 * The key type is `OrderStatus`, so a status added there without a text here fails to compile.
 */
const statusNames: Record<OrderStatus, string> = {
  [orderStatus.cancelled]: '已取消',
  [orderStatus.unpaid]: '待付款',
  [orderStatus.unshipped]: '待发货',
  [orderStatus.shipped]: '已发货',
  [orderStatus.afterSales]: '已退款',
}

/**
 * Keyed by plain numbers, unlike `statusNames`: the compiler doesn't notice a missing state, and
 * its text would be undefined.
 */
export const deliveryNames: Record<number, string> = {
  [deliverStatus.waiting]: '待备货',
  [deliverStatus.intercepting]: '拦截中',
  [deliverStatus.fetching]: '备货中',
  [deliverStatus.short]: '缺货中',
  [deliverStatus.discontinued]: '不再采购',
  [deliverStatus.fetched]: '已拿货',
  [deliverStatus.shipped]: '已发货',
  [deliverStatus.tomorrow]: '明天有货',
  [deliverStatus.inTwoDays]: '后天有货',
  [deliverStatus.undated]: '到货待定',
}

/**
 * Also keyed by plain numbers, so a new `deliverType` needs its text added by hand.
 */
const typeNames: Record<number, string> = {
  [deliverType.normal]: '普通代发',
  [deliverType.gift]: '礼品代发',
  [deliverType.turnedGift]: '转礼品代发',
}

/** `comment_type` of an order with a review card. */
const REVIEW_CARD = 3

/** Hours until the shipping deadline, rounded up. Negative after the deadline, 0 without one or after shipping. */
export function hoursLeft({ status, source }: Order) {
  // 0 means that no deadline applies. It matches none of the ranges in the deadline filter of
  // `searchOrders`, so such orders drop out of that filter.
  if (!source.deadline || (status !== orderStatus.unpaid && status !== orderStatus.unshipped)) return 0
  const hours = (source.deadline - now()) / HOUR
  // Rounds away from zero, so that a running deadline never yields 0: 30 minutes left give 1, 30
  // minutes late give -1, 90 minutes late give -2. At the exact second of the deadline `floor`
  // gives 0, which `Math.min` turns into -1, that is, overdue.
  return hours > 0 ? Math.ceil(hours) : Math.min(-1, Math.floor(hours))
}

/**
 * Before payment and after cancelling, the order's status speaks for all its lines. Later each
 * line has its own text, and a partial refund doesn't show in it: with 2 of 3 pieces refunded the
 * delivery state remains, with 3 of 3 it gives way to the refund text.
 */
function stateText({ status }: Order, line: OrderLine) {
  if (status === orderStatus.cancelled || status === orderStatus.unpaid) return statusNames[status]
  return line.refunded >= line.count ? '已退款' : deliveryNames[line.state]
}

/**
 * Prices are per piece, converted from fen to yuan. `refund_product_count` has the settled
 * refunds, while `all_refund_product_count` adds the pieces still under request: 1 refunded and 2
 * requested give 1 and 3.
 */
export const lineRecord = (order: Order, line: OrderLine): OrderGoodsItem => ({
  order_detail_id: line.id,
  goods_id: line.goods.id,
  sku_id: line.sku.sku_id,
  sku_code: skuCodeOf(line.goods, line.sku),
  spec: line.sku.key_name,
  goods_sn: line.goods.number,
  thumb_url: line.sku.thumb_url,
  goods_img: line.sku.sku_img,
  goods_type: line.goods.type,
  site_id: siteInfo(order.site).id,
  deliver_status_desc: stateText(order, line),
  refund_type: line.goods.returnPolicy,
  refund_additional: line.goods.refundFee,
  refundType: Number(line.goods.returnPolicy > 0),
  product_price: line.price / 100,
  additional_price: line.surcharge / 100,
  product_count: line.count,
  refund_product_count: line.refunded,
  all_refund_product_count: line.refunded + line.requested,
})

/**
 * Services are stored as order lines too, but their surcharge is not sent, just as `amountsOf`
 * leaves it out of the total.
 */
const serviceRecord = ({ id, sku, price, count, refunded }: OrderLine): OrderServiceItem => ({
  order_detail_id: id,
  thumb_url: sku.thumb_url,
  spec: sku.key_name,
  product_price: price / 100,
  product_count: count,
  refund_product_count: refunded,
})

/**
 * Refunds don't lower the amounts here, as `amountsOf` ignores them. `is_refund` is 0 without a
 * refund request. With one it is `WHOLE_REFUND` if requested and refunded pieces together cover
 * every line, else 1.
 */
function summary(order: Order) {
  const amounts = amountsOf(order)
  return {
    id: order.id,
    order_status: order.status,
    order_status_desc: statusNames[order.status],
    deliver_type: order.type,
    paitai: order.source.platform,
    shipping_comp_name: order.courier.name,
    shipping_sn: order.waybill,
    item: order.lines.map((line) => lineRecord(order, line)),
    order_deliver_after_time: hoursLeft(order),
    pt_deliver_out_time: timeText(order.source.deadline),
    payment_money: amounts.total / 100,
    shipping_money: amounts.freight / 100,
    service_money: amounts.service / 100,
    check_goods_money: amounts.inspection / 100,
    additional_money: amounts.surcharges / 100,
    re_status: Number(hasOpenRequest(order)),
    is_refund: order.afterSalesId && (isAllInAfterSales(order) ? WHOLE_REFUND : 1),
  }
}

/** An order in lists. As on the platform, the site's name is in `name` here, and in `site_name` in the details. */
export function orderRow(order: Order): OrderRow {
  // Destructuring drops `site_name` from a copy, so the object from `siteInfo` stays intact.
  const { site_name: _name, ...site_info } = siteInfo(order.site)
  return { ...summary(order), site_info, order_quality_service_info: order.claim }
}

/**
 * The order of the spreads matters: receiver fields would replace equally named ones of the
 * summary, and the fields written out below replace both. `order_money` covers goods and added
 * services; surcharges, freight and fees have fields of their own. `is_scan` follows the state of
 * the whole order, so one waiting or short line keeps it at 0 even if other lines are shipped.
 */
export function orderRecord(order: Order): OrderItem {
  const { source, courier, inspection, shipAfter, giftAfter } = order
  const { name: _name, ...site_info } = siteInfo(order.site)
  const amounts = amountsOf(order)
  // Counts from the buyer's payment on the platform, or from the order's creation if that time is
  // 0. An option of 0 hours is off and gives an empty text instead of the start time.
  const after = (hours: number) => (hours ? timeText((source.paidAt || order.createdAt) + hours * HOUR) : '')
  return {
    ...summary(order),
    ...order.receiver,
    site_info,
    site_id: site_info.id,
    deliver_status: deliveryStateOf(order),
    deliver_type_text: typeNames[order.type],
    is_scan: deliveryStateOf(order) === deliverStatus.shipped ? SCANNED_OUT : 0,
    is_jpdd: Number(source.isLinked),
    paitai_name: platformName(source.platform),
    pt_shop_id: source.shopId,
    pt_shop_name: source.shopName,
    pt_order_sn: source.numbers.join(','),
    platform_relation: source.relations,
    remark: order.remark,
    wp_id: courier.id,
    wp_code: courier.code,
    is_courier_intercept: courier.intercept ?? courierIntercept.neither,
    order_money: (amounts.goods + amounts.addedServices) / 100,
    service_price: order.rate.service / 100,
    check_goods_price: inspection.price / 100,
    refund_insurance_money: amounts.returnService / 100,
    brand_label_money: amounts.tags / 100,
    coupon_id: order.coupon?.id ?? 0,
    refund_service_id: order.afterSalesId,
    check_goods_price_info: { name: inspection.name },
    is_check_goods: inspection.type,
    is_out_stock_refund: Number(order.shipsInStockFirst),
    comment_type: order.hasReviewCard ? REVIEW_CARD : 0,
    overtime_shipment_time: shipAfter,
    overtime_shipment_time_text: after(shipAfter),
    overtime_gift_time: giftAfter,
    overtime_gift_time_text: after(giftAfter),
    create_time: timeText(order.createdAt),
    pay_time: order.paidAt,
    shipping_time: order.shippedAt,
    receive_time: order.receivedAt,
    goods_service_list: order.services.map(serviceRecord),
    quality_info: order.claim,
    video_list: order.videos,
    order_image_list: order.pictures.length ? order.pictures.map((image_url) => ({ image_url })) : undefined,
  }
}

/** Newest first. */
export const logRecords = ({ logs }: Order): OrderLog[] =>
  logs
    .map(({ time, action, content }, at) => ({ id: at + 1, action, content, create_time: timeText(time) }))
    .reverse()

/** The parcel's tracking. Empty if it has a number, but is not shipped. */
export function traceRecord(order: Order): LogisticsTrace {
  const { shippedAt, receivedAt, receiver, courier, recall } = order
  if (!shippedAt) return {}
  const from = siteInfo(order.site).site_name
  // Hours are counted from shipping. The steps are made up from this table, not stored with the
  // order.
  const route: [hours: number, desc: string][] = [
    [0, `【${from}】${courier.name}已揽收`],
    [5, `【${from}】快件已到达${from}转运中心`],
    [9, `【${from}】快件已发往${receiver.city}`],
    [34, `【${receiver.city}】快件已到达${receiver.city}转运中心`],
  ]
  const steps = route.map(([hours, desc]) => ({ time: shippedAt + hours * HOUR, desc }))
  // The recall can fall between the steps of the route. Appending it is enough, since the list is
  // sorted by time at the end.
  if (recall) steps.push({ time: recall.time, desc: recall.content })
  if (receivedAt)
    steps.push(
      { time: receivedAt - 3 * HOUR, desc: `【${receiver.city}】${receiver.district}网点的快递员正在派件` },
      { time: receivedAt, desc: '快件已签收，如有疑问请联系派件网点' },
    )
  // Steps in the future are held back, so tracking grows as time passes: 10 hours after shipping
  // the steps at 0, 5 and 9 hours show, the one at 34 doesn't yet. Times leave in milliseconds,
  // though the order has seconds.
  return {
    mailNo: order.waybill,
    cpCode: courier.code,
    logisticsStatusDesc: receivedAt ? '已签收' : '运输中',
    logisticsTraceDetailList: steps
      .filter(({ time }) => time <= now())
      .sort((one, other) => other.time - one.time)
      .map(({ time, desc }) => ({ time: time * 1000, desc })),
  }
}
