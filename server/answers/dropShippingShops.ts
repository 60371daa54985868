/*
 * Covers the member's own shops on other platforms, in two halves: settings for a shop's orders
 * and return addresses, and statistics of the orders that came from the shops. Settings are
 * written straight into the shop or into the member's list of assignments, and the requests that
 * load them read the same objects. Statistics are computed from the member's orders on each
 * request, with `countedOrders` as the common filter, so that the figures and the choice of shops
 * cover the same orders.
 */
import { orderStatus } from '../../src/project/records/order'
import type {
  PlatformAddress,
  PlatformStatistics,
  RefundAddress,
} from '../../src/project/records/platformShop'
import { platformCode } from '../../src/project/records/platforms'
import { sumOf } from '../data/lists'
import { plainDefaults } from '../data/orderConfig'
import { ordersOf } from '../data/orders'
import { amountsOf, type Order } from '../data/orders/order'
import { ownList } from '../data/owner'
import { shopConfigRecord } from '../data/platformOrderRecords'
import { platformName } from '../data/platforms'
import { yuan } from '../data/wallet'
import { isWithin } from '../filters'
import { ok, refuse } from '../reply'
import type { Group, MemberCall, Routes } from '../router'
import { requestedShop } from './requestedShops'

/** The return addresses that each shop has on its platform. */
const addresses: PlatformAddress[] = [
  {
    address_id: 9001,
    site_id: 1,
    reciever_name: '广州退货仓',
    pt_address: '广东省广州市白云区石井街道庆丰一路18号3栋',
  },
  {
    address_id: 9002,
    site_id: 2,
    reciever_name: '杭州退货仓',
    pt_address: '浙江省杭州市上城区九堡街道九环路31号2层',
  },
  {
    address_id: 9003,
    site_id: 0,
    reciever_name: '陈晓',
    pt_address: '广东省广州市天河区体育西路66号天誉花园B座1802',
  },
]

/** The return address that a shop uses for the orders of a site. The demo account: shop 41 for 广州 only. */
const assignmentsOf = ownList((): RefundAddress[] => {
  // Takes the first address, 9001, which is the one for site 1.
  const [{ address_id, reciever_name, pt_address }] = addresses
  return [
    { id: 1, shop_id: 41, site_id: 1, pt_address_id: address_id, pt_address_name: reciever_name, pt_address },
  ]
})

function settings({ member }: Routes) {
  member('POST', 'pt/shop/setDefOrder', (call) => {
    requestedShop(call).is_default_order = call.number('is_default_order')
    return ok()
  })

  member('GET', 'v1/orderConfig/getShopConfig', (call) => ok(shopConfigRecord(call, requestedShop(call))))

  member('POST', 'v1/orderConfig/setShopConfig', (call) => {
    const shop = requestedShop(call)
    // Later spreads win: the general defaults, then an empty remark, then what the shop has saved.
    // The result also fixes which names can be set.
    const config = { ...plainDefaults(), pt_remark: '', ...shop.orderDefaults }
    // Drops parameters that aren't settings, such as those that only serve the request. Settings
    // that weren't sent keep their value from `config`.
    const known = Object.entries(call.params).filter(([name]) => Object.hasOwn(config, name))
    shop.orderDefaults = { ...config, ...Object.fromEntries(known) }
    return ok()
  })

  // The addresses are the same for each shop; the shop is looked up first all the same.
  member('POST', 'pt/shop/getRefundAddress', (call) => ok(requestedShop(call) && addresses))

  member('POST', 'pt/mrvPtShopRefundAddress/getList', (call) =>
    ok(assignmentsOf(call).filter(({ shop_id }) => shop_id === requestedShop(call).id)),
  )

  member('POST', 'pt/mrvPtShopRefundAddress/add', (call) => {
    const { address_id, reciever_name, pt_address } =
      addresses.find((one) => one.address_id === call.number('pt_address_id')) ?? refuse('请选择售后地址')
    const all = assignmentsOf(call)
    const place = { shop_id: requestedShop(call).id, site_id: call.number('site_id') }
    // A shop has at most one address per site. A second choice for the same pair replaces the
    // first in place.
    const found = all.findIndex(
      ({ shop_id, site_id }) => shop_id === place.shop_id && site_id === place.site_id,
    )
    const at = found < 0 ? all.length : found
    // Nothing is removed from this list, so an entry's id is its position plus 1. A replaced entry
    // keeps its id, and a new one after the demo entry gets 2.
    all[at] = { id: at + 1, ...place, pt_address_id: address_id, pt_address_name: reciever_name, pt_address }
    return ok({}, '设置成功')
  })
}

/**
 * Labels and their order in the reply. An order in a state that isn't listed here counts in a
 * platform's total but in none of its parts, so the parts can add up to less.
 */
const states = {
  待付款: orderStatus.unpaid,
  待发货: orderStatus.unshipped,
  已发货: orderStatus.shipped,
  售后: orderStatus.afterSales,
}

/** The filter has codes up to the market's own (8), which also stands for all platforms with a higher code. */
const groupOf = ({ source }: Order) => Math.min(source.platform, platformCode.market)

/**
 * A `paitai` of 0 takes all platforms. Otherwise the order's group has to match, not its own
 * platform code: an order with a code above the market's is found under the market's.
 */
const countedOrders = (call: MemberCall) =>
  ordersOf(call).filter(
    (order) => order.status !== orderStatus.cancelled && [0, groupOf(order)].includes(call.number('paitai')),
  )

const moneyOf = (orders: Order[]) => yuan(sumOf(orders, (order) => amountsOf(order).total))

function statistics({ member }: Routes) {
  member('GET', 'v1/mrvOrder/getMyOrderCensus', (call) => {
    const orders = countedOrders(call).filter(
      ({ source, createdAt }) =>
        [0, source.shopId].includes(call.number('pt_shop_id')) &&
        isWithin(call.text('create_time'), createdAt),
    )
    // Only platforms with a matching order get an entry. The compare function is needed because
    // `sort` compares numbers as text by default.
    const groups = [...new Set(orders.map(groupOf))].sort((one, other) => one - other)
    return ok(
      groups.map((group): PlatformStatistics => {
        const own = orders.filter((order) => groupOf(order) === group)
        const list = Object.entries(states).map(([name, status]) => {
          const part = own.filter((order) => order.status === status)
          return { name, num: part.length, money: moneyOf(part) }
        })
        // Two groups have names of their own here, because each stands for more than one
        // platform's name.
        const pt =
          { [platformCode.market]: '其他', [platformCode.taobao]: '淘宝/天猫' }[group] ?? platformName(group)
        return { pt, total: own.length, total_money: moneyOf(own), list }
      }),
    )
  })

  member('GET', 'v1/mrvOrder/getOrderShopList', (call) => {
    // The map leaves one entry per shop. If orders give different names for the same shop, the
    // name in the last one counts.
    const shops = new Map(countedOrders(call).map(({ source }) => [source.shopId, source.shopName]))
    // 0 is not a choice of shop: the statistics take it as all shops.
    shops.delete(0)
    // The list stands beside the fields of `ok()`, not inside its data.
    return { ...ok(), list: [...shops].map(([pt_shop_id, pt_shop_name]) => ({ pt_shop_id, pt_shop_name })) }
  })
}

export const dropShippingShops: Group = (routes) => {
  settings(routes)
  statistics(routes)
}
