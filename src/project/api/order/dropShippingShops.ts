/** The user's shops whose orders are drop-shipped, with their settings and statistics. */
import { keyed, read } from '@/common/shape'
import type { Count, Id, ListQuery } from '../../records/common'
import {
  shopOrderConfigShape,
  type SaveShopConfigBody,
  type ShopOrderConfig,
} from '../../records/orderConfig'
import {
  orderShopShape,
  type addressScope,
  type OrderShop,
  type PlatformAddress,
  type PlatformStatistics,
  type RefundAddress,
  type shopPermission,
} from '../../records/platformShop'
import { allRows, ask, get, post, reads } from '../calls'
import { changesFirst } from '../changesFirst'
import type { OfShop } from './params'

/**
 * Loading and saving a shop's settings both go through this one object. It's created once for the
 * module, because an object made inside each call would know nothing of the other calls. It isn't
 * split by shop: the settings of all shops share it.
 */
const configs = changesFirst()

/** The number of the user's shops on a platform (the server's spelling), and that of their orders to ship. */
interface PlatformCount {
  shop_mun: number
  num: number
}

interface StatisticsShop {
  pt_shop_id: Id
  pt_shop_name: string
}

export const dropShippingShops = {
  loadDropShippingStatisticsList: (params: ListQuery) =>
    get<PlatformStatistics[]>('v1/mrvOrder/getMyOrderCensus', params)
      .then(reads([{ pt: 'text', total: 'number', list: [{ name: 'text', num: 'number' }] }]))
      .then(allRows),
  // The rows are taken from `list` on the reply itself. The spread comes first, so the checked
  // `list` replaces the raw one while the reply's other fields stay as they were.
  loadDropShippingStatisticsPlatfromShopList: (params: { paitai: Id }) =>
    get<unknown, { list: StatisticsShop[] }>('v1/mrvOrder/getOrderShopList', params).then((reply) => ({
      ...reply,
      list: read<StatisticsShop[]>(reply.list, [{ pt_shop_name: 'text' }]),
    })),
  /** By `platformCode`. */
  loadDropShippingPlatformOrderCount: (params: { is_pt_shop: 1 }) =>
    ask<Record<string, PlatformCount>>('pt/ptOrder/getOrderNumberV2', params).then(
      reads(keyed<PlatformCount>({ shop_mun: 'number', num: 'number' })),
    ),
  // `sq_type` is fixed to the permission for orders, so shops can't be asked for here by another
  // permission.
  loadDropShippingPlatformShoprList: (params: {
    pt_id: Id
    is_order_num: 0 | 1
    sq_type: typeof shopPermission.orders
  }) =>
    get<OrderShop[], Count>('pt/shop/getList', params)
      .then(reads([orderShopShape]))
      .then(allRows),
  updateDropShippingPlatformShopDefaultDF: (params: OfShop & { is_default_order: number }) =>
    post('pt/shop/setDefOrder', params),
  // `load` gets a function and not a running request, which leaves it to `configs` when the
  // request starts. Calling `get` directly in its place would send it at once.
  loadDropShippingPlatformShopConfig: (params: { paitai: Id; shop_id: Id }) =>
    configs
      .load(() => get<ShopOrderConfig>('v1/orderConfig/getShopConfig', params))
      .then(reads(shopOrderConfigShape)),
  // Here the request is already under way when `change` receives its promise. Sending it without
  // `configs` would hide the change from the loading method above.
  updateDropShippingPlatformShopConfig: (params: SaveShopConfigBody) =>
    configs.change(post('v1/orderConfig/setShopConfig', params)),
  loadDropShippingPlatformShopAddress: (params: OfShop) =>
    ask<PlatformAddress[]>('pt/shop/getRefundAddress', params).then(
      reads([{ reciever_name: 'text', pt_address: 'text', site_id: 'number' }]),
    ),
  loadDropShippingPlatformShopAddressConfig: (params: OfShop) =>
    ask<RefundAddress[]>('pt/mrvPtShopRefundAddress/getList', params).then(
      reads([{ pt_address_name: 'text', pt_address: 'text' }]),
    ),
  // `type` accepts whichever values `addressScope` holds, so an entry added to that record is
  // allowed here without an edit.
  updateDropShippingPlatformShopRefundAddress: (
    params: OfShop & RefundAddress & { type: (typeof addressScope)[keyof typeof addressScope] },
  ) => post('pt/mrvPtShopRefundAddress/add', params),
}
