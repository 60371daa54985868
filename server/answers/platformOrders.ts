/*
 * Answers member requests about orders from outside platforms and about the SKUs their listings
 * are bound to. The list request passes waiting orders through `filters`, sorts and groups them,
 * then builds rows. Requests that change something find one order or listing and write to the
 * object found. `findOrder` and `findListing` both search `platformOrdersOf(call)` and refuse if
 * nothing matches. Listings hang on order lines, so a binding made here is also seen through the
 * order.
 */
import { findGoods } from '../data/goods'
import { findSku, goodsRow } from '../data/goodsRecords'
import { grouped, sumOf } from '../data/lists'
import { outsideShop, shopByPlatformId, shopsOf, shopStatus } from '../data/outsideShops'
import { bindingRecord, boundRecord, hoursLeft, paidFor, rowRecord } from '../data/platformOrderRecords'
import {
  type BoundSku,
  idOfOuterCode,
  type Listing,
  orderCountsOf,
  type PlatformOrder,
  platformOrdersOf,
  waitingOrders,
} from '../data/platformOrders'
import { isWithin } from '../filters'
import { counted, ok, refuse } from '../reply'
import type { Group, MemberCall, Routes } from '../router'
import { viewerOf } from './viewer'

/**
 * Splits at the ASCII and the full-width comma, so "12, 15，18" gives "12", "15" and "18".
 */
const parts = (text: string) => text.split(/[,，]/).map((part) => part.trim())
/**
 * Counts units rather than lines: two lines with counts 1 and 2 give 3.
 */
const pieces = ({ lines }: PlatformOrder) => sumOf(lines, ({ count }) => count)

/** A test for each filter parameter. Empty parameters are skipped. In some "0" means all, in others yes. */
const filters: Record<string, (order: PlatformOrder, value: string) => boolean> = {
  shop_id: ({ shopId }, ids) => parts(ids).includes(String(shopId)),
  // There is no "all" here: "0" selects orders that are not suspended, other values suspended
  // ones.
  daifa_status: ({ isSuspended }, value) => isSuspended === (value !== '0'),
  order_sn: ({ number }, value) => number.includes(value),
  goods_id: ({ lines }, ids) => lines.some(({ listing }) => parts(ids).includes(listing.goodsId)),
  // "0" lets all pass, "1" needs a buyer remark, and other values need its absence.
  is_buyer_remark: ({ buyerRemark }, value) => value === '0' || Boolean(buyerRemark) === (value === '1'),
  is_seller_words: ({ remark }, value) => Boolean(remark) === (value === '0'),
  // "1" selects orders of exactly one piece, so a single line with count 2 belongs to the other
  // group.
  goods_num_type: (order, value) => value === '0' || (pieces(order) === 1) === (value === '1'),
  // "0" means not shipped, like all of these orders.
  orderStatus: (_, value) => value === '0',
  // "3" selects overdue orders. Other values are days: "2" accepts 0 to 48 hours left and leaves
  // out overdue orders.
  deliverTimeType(order, value) {
    const hours = hoursLeft(order)
    return value === '3' ? hours < 0 : hours >= 0 && hours <= 24 * Number(value)
  },
  create_time: ({ paidAt }, range) => isWithin(range, paidAt),
}

/**
 * Keyed by the text of `createTimeOrder`. An unknown or missing key finds no entry, and the list
 * keeps its order.
 */
const sorts: Record<string, (one: PlatformOrder, other: PlatformOrder) => number> = {
  0: (one, other) => other.paidAt - one.paidAt,
  1: (one, other) => one.paidAt - other.paidAt,
  2: (one, other) => paidFor(other) - paidFor(one),
  3: (one, other) => paidFor(one) - paidFor(other),
}

/**
 * Number and shop must both match, so a known number sent with another `shop_id` is refused.
 */
function findOrder(call: MemberCall, number: string) {
  const order = platformOrdersOf(call).find(
    (one) => one.number === number && one.shopId === call.number('shop_id'),
  )
  return order ?? refuse('平台订单不存在')
}

function orders({ member }: Routes) {
  member('POST', 'pt/ptOrder/getOrderNumberV2', (call) => {
    const counts: Record<number, { shop_mun: number; num: number }> = {}
    for (const { id, pt_id } of shopsOf(call)) {
      // The first shop of a platform creates its tally. Two shops with 3 and 4 orders end as
      // `shop_mun` 2 and `num` 7; a platform without shops gets no entry.
      counts[pt_id] ??= { shop_mun: 0, num: 0 }
      counts[pt_id].shop_mun += 1
      counts[pt_id].num += orderCountsOf(call, id).order_num
    }
    return ok(counts)
  })

  member('POST', 'pt/ptOrder/getList', (call) => {
    const { text, number } = call
    // The platform must match even if `pt_id` is missing, unlike the tests in `filters`. A value
    // of "0" is a non-empty text, so it does reach its test.
    const found = waitingOrders(call)
      .filter((order) => outsideShop(call, order.shopId).pt_id === number('pt_id'))
      .filter((order) =>
        Object.entries(filters).every(([name, test]) => !text(name) || test(order, text(name))),
      )
      .sort(sorts[text('createTimeOrder')] ?? (() => 0))
    // The receiver is compared by content, as JSON text, so orders to the same receiver share a
    // row only within one shop.
    const rows = grouped(found, (order) =>
      number('is_group_order') ? JSON.stringify([order.shopId, order.receiver]) : order.number,
    )
    return counted(rows, call, (row) => rowRecord(call, row))
  })

  member('POST', 'pt/ptOrder/syncOrder', (call) => {
    const shop = shopByPlatformId(call, call.number('shop_id'))
    return shop.status === shopStatus.expired ? refuse(shop.status_msg) : ok()
  })

  member('POST', 'pt/ptOrder/setGqStatus', (call) => {
    findOrder(call, call.text('order_sn')).isSuspended = call.number('daifa_status') > 0
    return ok()
  })

  // In the app `is_append` is the switch "是否覆盖" (overwrite): if set, replace the old remark.
  member('POST', 'pt/ptOrder/updateSellerRemark', (call) => {
    const order = findOrder(call, call.text('platform_order_id'))
    // Old "A" and new "B" become "A；B", or just "B" with the switch set. The filter drops empty
    // parts, so no separator is left dangling.
    order.remark = [call.number('is_append') ? '' : order.remark, call.text('remark')]
      .filter(Boolean)
      .join('；')
    return ok({}, '备注已同步到平台')
  })
}

/**
 * Searches the lines of the member's orders, so a listing that occurs in none is refused. Callers
 * change the returned object directly.
 */
function findListing(call: MemberCall): Listing {
  const listings = platformOrdersOf(call).flatMap(({ lines }) => lines.map(({ listing }) => listing))
  const isAsked = ({ shopId, skuId }: Listing) =>
    shopId === call.number('shop_id') && skuId === call.text('sku_id')
  return listings.find(isAsked) ?? refuse('平台商品不存在')
}

function bind(listing: Listing, bound: BoundSku[]) {
  listing.bound = bound
  // New ids go first and the set drops later repeats: binding 5 with history [3, 5] gives [5, 3].
  // Former bindings stay in the history.
  listing.history = [...new Set([...bound.map(({ skuId }) => skuId), ...listing.history])]
}

function bindings({ member }: Routes) {
  member('POST', 'pt/ptGoods/setIsSkuDf', (call) => {
    findListing(call).isDropShipped = call.number('is_set_df') === 1
    return ok()
  })

  member('GET', 'pt/ptGoods/getSkuGlInfo', (call) => {
    // An unknown SKU has no site to compare and drops out like those of other sites.
    const here = findListing(call).history.filter((skuId) => findSku(skuId)?.goods.site === call.site)
    return ok({ bd_goods_list_info: here.map((skuId) => boundRecord({ skuId, count: 1 })) })
  })

  member('POST', 'pt/ptGoods/sysSetSkuGl', (call) => {
    const listing = findListing(call)
    // Fills in a binding only where none exists, so a repeated call leaves a member's own choice
    // alone. If a condition fails, the answer shows the unchanged state.
    if (!listing.bound.length && listing.hasOuterCode && listing.goods.site === call.site)
      bind(listing, [{ skuId: listing.sku.sku_id, count: 1 }])
    const { bind_status, gl_info } = bindingRecord(listing)
    return ok({ bind_status, gl_info })
  })

  member('POST', 'pt/ptGoods/saveSkuGl', (call) => {
    const bound = (call.list('items') as Record<string, unknown>[]).map((item) => ({
      skuId: Number(item.sku_id),
      count: Number(item.product_count),
    }))
    // Written as `!(count > 0)` to catch NaN too, which a missing count becomes; `count <= 0`
    // would let it through.
    if (!bound.length || bound.some(({ count }) => !(count > 0))) refuse('请设置代发商品及数量')
    // Also refuses unknown SKUs, whose site is undefined. The checks precede `bind`, so a refused
    // request keeps the old binding.
    if (bound.some(({ skuId }) => findSku(skuId)?.goods.site !== call.site)) refuse('当前站点没有该商品')
    bind(findListing(call), bound)
    return ok()
  })

  member('GET', 'v1/pddGoods/outCodeGetGlData', (call) => {
    // An unknown code or goods of another site lead to an empty list, not to a refusal.
    const goods = findSku(idOfOuterCode(call.text('outer_goods_id')))?.goods
    return counted(goods?.site === call.site ? [goodsRow(goods, viewerOf(call))] : [], call)
  })

  member('GET', 'v1/pddGoods/decryptBySkuId', (call) => {
    const goods = findGoods(idOfOuterCode(call.text('outer_goods_id'))) ?? refuse('编码无法解析')
    return ok({ sku_code: `${goods.shop.name}#${goods.number}` })
  })
}

export const platformOrders: Group = (routes) => {
  orders(routes)
  bindings(routes)
}
