import type { ManualOrderBody, NewOrder } from '../../src/project/records/newOrder'
import { deliverType } from '../../src/project/records/order'
import { platformCode } from '../../src/project/records/platforms'
import { secondsOf } from '../data/clock'
import { findGoods } from '../data/goods'
import { ordersFor } from '../data/orders'
import { createOrder, type WantedLine } from '../data/orders/create'
import { amountsOf, type OrderSource, type SoldSku, sourceOf } from '../data/orders/order'
import { outsideShop } from '../data/outsideShops'
import { waitingOrders } from '../data/platformOrders'
import { manualSources, platformName } from '../data/platforms'
import { ok, refuse } from '../reply'
import type { Group, MemberCall } from '../router'
import { receiverOf } from './receiver'

const REPEATED = '该关联订单号已经设置过代发'

interface SentLine {
  goods_id?: unknown
  sku_id?: unknown
  product_count?: unknown
}

interface SentPlatformLine extends SentLine {
  out_order_sn?: string
  pt_sku_id?: string | number
}

type SentRelations = Record<string, { sub_platform_order_id: string; sub_platform_type: number }>

const wantedLine = ({ goods_id, sku_id, product_count }: SentLine): WantedLine => ({
  goodsId: Number(goods_id),
  skuId: Number(sku_id),
  count: Number(product_count),
})

/** Creates the order from the fields that manual, drop-shipping and gift orders share. */
function create(call: MemberCall, source: OrderSource, lines: WantedLine[]) {
  const { number, text, list } = call
  const order = createOrder(call, {
    source,
    lines,
    isGift: number('deliver_type') === deliverType.gift,
    receiver: receiverOf(call),
    services: (list('lp_list') as SentLine[]).map(wantedLine),
    courierId: number('wp_id'),
    inspection: number('is_check_goods'),
    returnService: number('is_refund_insurance'),
    couponId: number('activity_id'),
    shipsInStockFirst: number('is_out_stock_refund') > 0,
    hasReviewCard: number('comment_type') > 0,
    shipAfter: number('overtime_shipment_hour'),
    giftAfter: number('overtime_gift_time_hour'),
    remark: text('remark'),
  })
  return ok({ order_id: order.id, payment_money: amountsOf(order).total } satisfies NewOrder)
}

/** Where a manual order comes from. Shop and order number are ignored when that is the market itself. */
function manualSource(call: MemberCall, site?: string) {
  const { number, text, list } = call
  const platform = number('paitai')
  if (!manualSources.includes(platform)) refuse('请选择订单来源')
  if (platform === platformCode.market) return sourceOf()

  const typed = text('pt_order_sn')
  if (platform === platformCode.douyin && !typed) refuse('抖音订单需填写来源单号')
  // When goods of several sites are ordered together, each site gets an order, all with the same source number.
  const isShared = list('no_check_order_sn_list').some((one) => String(one).trim() === typed)
  const earlier = ordersFor(call, typed).filter((order) => !isShared || order.site === site)
  if (earlier.length && !number('is_ignore_repeat')) refuse(REPEATED)
  return sourceOf({
    platform,
    shopId: number('pt_shop_id'),
    shopName: text('pt_shop_name'),
    numbers: typed ? [typed] : [],
  })
}

const isSame = (one: SoldSku) => (other: SoldSku) => one.number === other.number && one.sku === other.sku

/**
 * What the request ships of these platform orders, each SKU once: its own lines if they are split, else all that is
 * left. Undefined for a gift, which names no SKU.
 */
function soldSkus(call: MemberCall, shopId: number, numbers: string[]): SoldSku[] | undefined {
  const sent = (call.list('items') as SentPlatformLine[]).flatMap(({ out_order_sn, pt_sku_id }) =>
    out_order_sn ? { number: out_order_sn, sku: String(pt_sku_id) } : [],
  )
  if (call.number('is_split')) {
    const earlier = numbers.flatMap((one) => ordersFor(call, one)).flatMap(({ source }) => source.sold ?? [])
    return sent.some((one) => earlier.some(isSame(one))) ? refuse(REPEATED) : sent
  }
  const waiting = waitingOrders(call)
    .filter((order) => order.shopId === shopId && numbers.includes(order.number))
    .flatMap(({ number, lines }) => lines.map(({ listing }) => ({ number, sku: listing.skuId })))
  const isWaiting = (order: string) => waiting.some(({ number }) => number === order)
  if (!numbers.every(isWaiting) || !sent.every((one) => waiting.some(isSame(one)))) refuse(REPEATED)
  return sent.length ? waiting : undefined
}

/** The platform orders that a drop-shipping order is made from. */
function linkedSource(call: MemberCall) {
  const { number, text, list, record } = call
  const shop = outsideShop(call, number('shop_id'))
  const numbers = list('order_sns').map(String)
  if (!numbers.length) refuse('请选择要代发的订单')

  return sourceOf({
    platform: shop.pt_id,
    isLinked: true,
    shopId: shop.id,
    shopName: shop.shop_name,
    numbers,
    sold: soldSkus(call, shop.id, numbers),
    paidAt: secondsOf(text('order_pay_time')),
    deadline: secondsOf(text('pt_deliver_out_time')),
    relations: Object.entries(record('sub_platform_order_list') as SentRelations).map(([own, sub]) => ({
      platform_order_id: own,
      sub_platform_order_id: sub.sub_platform_order_id,
      sub_platform_type_text: platformName(Number(sub.sub_platform_type)),
    })),
  })
}

export const orderCreation: Group = ({ member }) => {
  member('POST', 'v1/mrvOrder/saveOrderV2', (call) => {
    const lines = (call.list('items') as Partial<ManualOrderBody['items'][number]>[]).flatMap(
      ({ goods_id, sku_list = [] }) => sku_list.map((sku) => wantedLine({ ...sku, goods_id })),
    )
    const site = lines.length ? findGoods(lines[0].goodsId)?.site : undefined
    return create(call, manualSource(call, site), lines)
  })

  member('POST', 'pt/ptOrder/setDf', (call) =>
    create(call, linkedSource(call), (call.list('items') as SentLine[]).map(wantedLine)),
  )
}
