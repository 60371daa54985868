/** Orders made from platform orders: their amounts, and the requests that create them. */
import { parseTime } from '@/common/date'
import { add, compare, subtract, yuanToFen } from '@/common/money'
import type { AddedSku, GiftGoods } from '@/project/records/addedGoods'
import { isSameId, type Money } from '@/project/records/common'
import { goodsType } from '@/project/records/goodsRules'
import type { DropShippingOrderBody, PlatformOrderBody } from '@/project/records/newOrder'
import { deliverType } from '@/project/records/order'
import { storedHours } from '@/project/records/orderConfigOptions'
import {
  linesOf,
  type DropShippingRow,
  type PtOrderInfo,
  type PtOrderItem,
} from '@/project/records/platformOrder'
import { platformCode, platformName } from '@/project/records/platforms'
import type { RefundAddress } from '@/project/records/platformShop'
import { calculateAmounts, goodsFigures } from '../core/amounts'
import { newOrderBody } from '../core/orderConfig'
import {
  GIFT_TURN_SITE,
  type GoodsFigures,
  type OrderDraft,
  type OrderSite,
  type SubmissionOrder,
} from '../core/submission'

/**
 * One row can merge several platform orders: `orders_info` holds them, while the draft has one
 * site, one courier and one set of figures.
 */
export type PlatformDraft = PtOrderItem & OrderDraft

export interface DropShippingDraft extends PlatformDraft {
  /** Only on Douyin: where the buyer sends returns. */
  refund_address?: RefundAddress
}
export type DropShippingOrder = DropShippingDraft & SubmissionOrder

/**
 * The price and the count give the figures of the order, and the ids go into its request.
 */
export interface ChosenGift {
  goods: GiftGoods
  sku: AddedSku
  count: number
}

export interface GiftDraft extends PlatformDraft {
  /**
   * Missing until a gift is chosen. `giftBody` takes the gift as an argument of its own, so its
   * caller must have one by then.
   */
  giftItem?: ChosenGift
}
export type GiftOrder = GiftDraft & SubmissionOrder

/** Platforms whose orders have no source name. The name is only shown when a courier doesn't take such orders. */
const UNNAMED: number[] = [
  platformCode.shopeeLocal,
  platformCode.taoFactory,
  platformCode.wechat,
  platformCode.tiktok,
]
const sourceOf = (paitai: number) => ({
  paitai,
  paitai_name: UNNAMED.includes(paitai) ? '' : platformName(paitai),
})

/**
 * Makes the draft of a row. The source, the figures and the delivery type are spread after the
 * row, so they replace fields of the same name in it.
 */
export function dropShippingDraft(row: DropShippingRow, platform: number): DropShippingDraft {
  // A line of a platform order can be bound to several SKUs, and each of them counts with its own
  // `total_count`.
  const skus = linesOf(row).flatMap((line) => line.gl_info.bind_items)
  // One normal SKU is enough to make the whole order a normal one. Without any SKU `every` is
  // true, which gives the gift type.
  return {
    ...row,
    ...sourceOf(platform),
    ...goodsFigures(skus.map((sku) => ({ ...sku, count: sku.total_count }))),
    deliver_type: skus.every(({ goods_type }) => goods_type === goodsType.gift)
      ? deliverType.gift
      : deliverType.normal,
  }
}

/**
 * Without a gift these are the figures of an empty list, with which `giftDraft` starts.
 */
export const giftFigures = (gift?: ChosenGift): GoodsFigures =>
  goodsFigures(gift ? [{ sku_price: gift.sku.sku_price, count: gift.count }] : [])

export const giftDraft = (row: PtOrderItem, platform: number, site: OrderSite): GiftDraft => ({
  ...row,
  ...site,
  ...sourceOf(platform),
  ...giftFigures(),
  deliver_type: deliverType.gift,
})

/**
 * Adds up one amount over the merged orders. An amount that an order lacks counts as nothing.
 */
const sumOf = (row: PtOrderItem, amount: (order: PtOrderInfo) => Money | undefined) =>
  add(...row.orders_info.map(amount))

/** The seller's profit in yuan; undefined while the cost is unknown. The platform pays for its own discount. */
export function profitOf(order: DropShippingOrder): number | undefined {
  // The same calculation as for the totals of the page, here for a list of one order.
  const { total_amount } = calculateAmounts([order])
  if (total_amount === undefined) return undefined
  // `goods_amount` is already the amount of the whole line, so it isn't multiplied by the count.
  const earned = add(
    ...linesOf(order).map((line) => line.goods_amount),
    sumOf(order, (one) => one.post_amount),
  )
  // The postage insurance is taken off like the seller's own discount: 26.5 + 0.3 earned, 0.1
  // given and a cost of 26.5 leave 0.2.
  const given = sumOf(order, (one) => add(one.seller_discount, one.post_insurance_amount))
  return subtract(earned, given, total_amount)
}

/**
 * Breaking even is no loss.
 */
export const isLoss = (order: DropShippingOrder): boolean => compare(profitOf(order), 0) < 0

/**
 * Empty times are dropped before sorting, so that they can't come first. The times are compared as
 * numbers, but the text is returned as it came, or '' if no order has one. `flatMap` makes a new
 * array, so the sort leaves the row as it is.
 */
const earliest = (row: PtOrderItem, field: 'order_pay_time' | 'pt_deliver_out_time'): string =>
  row.orders_info
    .flatMap((order) => order[field] || [])
    .sort((one, other) => Number(parseTime(one)) - Number(parseTime(other)))[0] ?? ''

/**
 * What both kinds of requests have in common. The remark of the user goes into `pt_remark`, and
 * `remark` stays empty. The order time is that of the last merged order, not the earliest.
 * `is_edit_address` is left out altogether unless the address is a temporary one, as spreading
 * `false` adds nothing.
 */
const sharedBody = (order: PlatformDraft & SubmissionOrder): Omit<PlatformOrderBody, 'items'> => ({
  ...newOrderBody(order),
  ...storedHours(order.config_info),
  remark: '',
  pt_remark: order.config_info.remark,
  order_pay_time: earliest(order, 'order_pay_time'),
  pt_order_time: order.orders_info.at(-1)?.order_create_time ?? '',
  order_sns: order.orders,
  shop_id: order.s_id,
  ...(order.is_temp_address === 1 && { is_edit_address: 1 }),
})

/**
 * Gives one item for each bound SKU, and repeats the data of the platform's line in each.
 * `pt_goods_count` is the count sold on the platform, `product_count` the count to ship. The price
 * is for one piece: 19.9 yuan become 1990 fen.
 */
const linesToShip = ({ order_sn, items }: PtOrderInfo) =>
  items.flatMap((line) =>
    line.gl_info.bind_items.map(({ goods_id, sku_id, key_name, sku_code, total_count, goods_img }) => ({
      out_order_sn: order_sn,
      pt_deliver_goods_num: line.goods_count,
      sub_out_order_sn: line.sub_out_order_sn ?? '',
      pt_sku_id: line.sku_id,
      pt_sku_price: yuanToFen(line.goods_price),
      pt_goods_count: line.goods_count,
      goods_id,
      sku_id,
      key_name,
      sku_code,
      product_count: total_count,
      goods_img,
    })),
  )

export function dropShippingBody(order: DropShippingOrder): DropShippingOrderBody {
  const shared = sharedBody(order)
  // Adds up in yuan and converts only the sum: 0.1 and 19.9 become 2000 fen.
  const fen = (amount: (one: PtOrderInfo) => Money | undefined) => yuanToFen(sumOf(order, amount))
  // Both the hours and the gift SKU depend on this, so that neither is sent without the other
  // being allowed.
  const turnsToGift = shared.overtime_gift_time_hour > 0 && isSameId(order.site_id, GIFT_TURN_SITE)
  // `pt_id` can be text, hence the conversion. For other platforms the list is empty, and so is
  // the object made from it.
  const supplying =
    Number(order.pt_id) === platformCode.alibaba1688
      ? order.orders_info.filter((one) => one.sub_platform_order_id)
      : []
  // `shared` has to come first, because the gift hours below replace the stored ones.
  return {
    ...shared,
    overtime_gift_time_hour: turnsToGift ? shared.overtime_gift_time_hour : 0,
    gift_sku_id: turnsToGift ? order.config_info.gift_sku_id : 0,
    pt_deliver_out_time: earliest(order, 'pt_deliver_out_time'),
    items: order.orders_info.flatMap(linesToShip),
    pt_order_seller_discount: fen((one) => one.seller_discount),
    pt_order_platform_discount: fen((one) => one.platform_discount),
    post_insurance_amount: fen((one) => one.post_insurance_amount),
    pt_post_amount: fen((one) => one.post_amount),
    pt_pay_amount: fen((one) => one.pay_amount),
    sub_platform_order_list: Object.fromEntries(
      supplying.map(({ order_sn, sub_platform_order_id, sub_platform_type }) => [
        order_sn,
        { sub_platform_order_id, sub_platform_type },
      ]),
    ),
    ...(order.paitai === platformCode.douyin && {
      refund_address_id: order.refund_address?.pt_address_id ?? '',
    }),
    is_split: order.orders_info.some((one) => one.is_split) ? 1 : 0,
  }
}

/**
 * The stored gift hours of `sharedBody` are sent unchanged here, unlike in `dropShippingBody`.
 */
export function giftBody(order: GiftOrder, { goods, sku, count }: ChosenGift): PlatformOrderBody {
  const { sku_id, key_name, sku_code, sku_img } = sku
  const line = {
    goods_id: goods.goods_id,
    sku_id,
    key_name,
    sku_code,
    product_count: count,
    goods_img: sku_img,
  }
  // The gift belongs to no line of the platform order, so the fields that would name one are
  // empty.
  return { ...sharedBody(order), items: [{ out_order_sn: '', pt_sku_id: '', ...line }], is_lpdf: 1 }
}
