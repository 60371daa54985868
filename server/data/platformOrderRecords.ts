/*
 * Turns stored platform orders into the records of the order list. `rowRecord` is the entry: it
 * takes the shop, receiver and flags from the first order, then builds a record for each order,
 * whose lines carry the market goods they are bound to. Amounts stay in fen until `orderRecord`
 * converts them, to ringgit for TikTok and to yuan otherwise. Nothing here changes an order or a
 * listing.
 */
import { platformCode } from '../../src/project/records/platforms'
import { toPlatformReceiver } from '../../src/project/records/receiver'
import { HOUR, now, timeText } from './clock'
import { anyMember, findSku, goodsRow, skuCodeOf } from './goodsRecords'
import { sumOf } from './lists'
import { configRecord, orderConfigOf } from './orderConfig'
import { outsideShop, type OutsideShop } from './outsideShops'
import type { Owner } from './owner'
import { type BoundSku, type Listing, outerCodeOf, type PlatformOrder } from './platformOrders'
import { platformName } from './platforms'

/** The TikTok shop sells in ringgit. This is the price of one in yuan. */
const YUAN_PER_RINGGIT = 1.6

/** The market SKU that a platform SKU is bound to. */
export function boundRecord({ skuId, count }: BoundSku) {
  // `skuId` has to be one that `findSku` knows, since destructuring a missing result would throw.
  const { goods, sku } = findSku(skuId)!
  const { id: _id, price, img_url, ...plain } = sku
  // Later entries win: SKU fields replace goods fields of the same name, and the four named fields
  // replace both. `price` and `img_url` appear only under their new names as far as the SKU is
  // concerned.
  return {
    ...goodsRow(goods, anyMember),
    ...plain,
    sku_code: skuCodeOf(goods, sku),
    sku_price: Number(price),
    goods_img: img_url,
    product_count: count,
  }
}

/**
 * A listing with nothing bound gives status 0 and two empty lists. With several bound SKUs, the
 * site info is that of the first.
 */
export function bindingRecord({ bound }: Listing) {
  const gl_info = bound.map(boundRecord)
  return {
    bind_status: Number(bound.length > 0),
    gl_info,
    goods_site_info: gl_info[0]?.goods_site_info ?? [],
  }
}

/** The shop's defaults for its drop-shipping orders. A shop without its own has the user's. */
export function shopConfigRecord(owner: Owner, shop: OutsideShop) {
  const own = orderConfigOf(owner)
  // A shop's own defaults replace the user's as a whole; the two are not merged field by field.
  return configRecord(shop.orderDefaults ?? { ...own, pt_remark: own.def_df_remark })
}

/**
 * Negative once the deadline has passed: three hours overdue gives -3.
 */
export const hoursLeft = ({ deadline }: PlatformOrder) => Math.round((deadline - now()) / HOUR)

/** What the buyer paid, in fen. */
export const paidFor = ({ lines, discount }: PlatformOrder) =>
  sumOf(lines, ({ listing, count }) => listing.price * count) - discount

function orderRecord(order: PlatformOrder, platform: number) {
  // Rounds once, after the conversion, to two decimals. 9990 fen becomes 99.9, or for TikTok 9990
  // / 1.6 = 6243.75, rounded to 6244, so 62.44. Because each amount is rounded separately,
  // converted items may not add up exactly to `pay_amount`.
  const money = (fen: number) =>
    Math.round(fen / (platform === platformCode.tiktok ? YUAN_PER_RINGGIT : 1)) / 100
  return {
    order_sn: order.number,
    buyer_remark: order.buyerRemark,
    remark: order.remark,
    order_create_time: timeText(order.paidAt - 90),
    order_pay_time: timeText(order.paidAt),
    pt_deliver_out_time: timeText(order.deadline),
    order_deliver_after_time: hoursLeft(order),
    seller_discount: money(order.discount),
    platform_discount: 0,
    post_insurance_amount: 0,
    post_amount: 0,
    pay_amount: money(paidFor(order)),
    ...(platform === platformCode.alibaba1688 && {
      sub_platform_order_id: `26${order.number.slice(-8)}`,
      sub_platform_type: platformCode.pinduoduo,
      sub_platform_type_text: platformName(platformCode.pinduoduo),
    }),
    items: order.lines.map(({ listing, count, isRefunding }) => ({
      id: `${order.number}${listing.skuId}`,
      goods_id: listing.goodsId,
      sku_id: listing.skuId,
      outer_id: listing.hasOuterCode ? outerCodeOf(listing.goods.site, listing.goods.id) : '',
      outer_sku_id: listing.hasOuterCode ? outerCodeOf(listing.goods.site, listing.sku.sku_id) : '',
      goods_name: listing.goods.title,
      goods_img: listing.sku.img_url,
      goods_spec: listing.sku.key_name,
      goods_price: money(listing.price),
      goods_amount: money(listing.price * count),
      goods_count: count,
      is_set_df: Number(listing.isDropShipped),
      inventory_type: 1,
      refundStatus: Number(Boolean(isRefunding)),
      sub_out_order_sn: '',
      gl_info: bindingRecord(listing),
      gl_info_site_code: '',
    })),
  }
}

/** A row of the list: one order, or several of the same shop and buyer that are merged. */
export function rowRecord(owner: Owner, orders: PlatformOrder[]) {
  // `orders` must not be empty. Receiver, region flag and suspension are read from the first order
  // only, so merged orders have to agree in them.
  const [{ shopId, receiver, hasRegionIds, isSuspended, number }] = orders
  const shop = outsideShop(owner, shopId)
  // The zero region ids must come after the receiver's fields, or they would not replace them.
  return {
    s_id: shop.id,
    s_name: shop.shop_name,
    pt_id: String(shop.pt_id),
    ...(orders.length === 1 && { one_order_sn: number }),
    orders: orders.map((order) => order.number),
    orders_info: orders.map((order) => orderRecord(order, shop.pt_id)),
    is_gq: Number(isSuspended),
    ...(shop.pt_id === platformCode.tiktok && {
      convert_order_money: { forexEnum: { oneMyToRmb: YUAN_PER_RINGGIT } },
    }),
    ...toPlatformReceiver(receiver),
    ...(!hasRegionIds && { province_id: 0, city_id: 0, district_id: 0 }),
    df_config: shopConfigRecord(owner, shop),
  }
}
