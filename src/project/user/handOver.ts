/**
 * Records that a page stores for the page that it opens next. A save resolves when the record is stored. The getters
 * return what was stored, unchecked: read it with `read(…, shape)`.
 */
import { storageKey } from '@/common/config'
import { isNumber } from '@/common/money'
import { isSet } from '@/common/shape'
import { stored, storedList } from '@/common/stored'
import { utils } from '@/common/utils'
import { storage } from '@/platform'
import type { Id } from '../records/common'
import { platformCode } from '../records/platforms'

const keys = {
  temp: storageKey('temp_datas'),
  goodsDetails: storageKey('temp_goodsDetails'),
  marketOrder: storageKey('submitOrder_mrv'),
  platformOrder: storageKey('submitOrder_dropShipping'),
  payment: storageKey('paymentOrder'),
  dropShippingOrder: storageKey('temp_dropShippingOrder_orderItem'),
  dropShippingGoods: storageKey('temp_dropShippingOrder_goods'),
  platformShop: storageKey('platform_shop'),
}

export interface TempDatas {
  type?: string
  data: unknown
}

export interface OrdersToPay {
  /** Order ids. */
  list: Id[]
  /** Yuan. */
  payment_amount: number | string
}

/** Stores the value, or removes the key if there is nothing worth storing. */
const save = (key: string, value: unknown, hasContent: unknown): Promise<void> =>
  hasContent ? storage.setAsync(key, value) : storage.removeAsync(key)

/** A stored record without this field counts as missing: `save` would not have stored it. */
function load(key: string, field: string): unknown {
  const record = storage.get(key)
  return isSet(record, field) ? record : undefined
}

const saveTempDatas = (data?: unknown, type?: string): Promise<void> => save(keys.temp, { type, data }, data)

function getTempDatas(type?: string): TempDatas | undefined {
  const record = load(keys.temp, 'data') as TempDatas | undefined
  return !type || record?.type === type ? record : undefined
}

const removeTempDatas = (): void => storage.remove(keys.temp)

const saveGoodsDetails = (goods?: { id?: Id }): Promise<void> => save(keys.goodsDetails, goods, goods?.id)
const getGoodsDetails = (): unknown => load(keys.goodsDetails, 'id')

/** Orders entered by hand are stored under another key than those from platforms. */
const submitKey = (platform: number | string): string =>
  [platformCode.manual, platformCode.market].some((own) => own === Number(platform))
    ? keys.marketOrder
    : keys.platformOrder

const saveSubmitOrderContent = (list: unknown[], platform: number | string): Promise<void> =>
  save(submitKey(platform), list, list?.length)

function getSubmitOrderContent(platform: number | string): unknown[] | undefined {
  const list = storedList<object>(submitKey(platform), {})
  return list.length ? list : undefined
}

const savePaymentOrderContent = (list?: Id[], payment_amount: number | string = 0): Promise<void> =>
  save(keys.payment, { list, payment_amount }, list?.length)

function getPaymentOrderContent(): OrdersToPay | undefined {
  const order = stored<OrdersToPay>(keys.payment, { list: [] })
  return order.list.length && isNumber(order.payment_amount) ? order : undefined
}

const saveDropShippingOrderItemContent = (order?: { order_sn?: Id }): Promise<void> =>
  save(keys.dropShippingOrder, order, order?.order_sn)
const getDropShippingOrderItemContent = (): unknown => load(keys.dropShippingOrder, 'order_sn')

const saveDropShippingOrderGoodsContent = (goods?: { goods_id?: Id }): Promise<void> =>
  save(keys.dropShippingGoods, goods, goods?.goods_id)
const getDropShippingOrderGoodsContent = (): unknown => load(keys.dropShippingGoods, 'goods_id')

const orderGoodsKey = (orderId: Id): string => storageKey(`temp_order${orderId}_goods`)

const saveOrderGoodsItem = (order_id: Id | undefined, goods?: unknown): Promise<void> =>
  order_id
    ? save(orderGoodsKey(order_id), goods, !utils.checkNullData(goods))
    : Promise.reject(new Error('缺少订单编号'))

function getOrderGoodsItem(order_id: Id): unknown {
  const goods = storage.get(orderGoodsKey(order_id))
  return typeof goods === 'object' && !utils.checkNullData(goods) ? goods : undefined
}

const savePlatformShopContent = (shop?: { id?: Id }): Promise<void> => save(keys.platformShop, shop, shop?.id)
const getPlatformShopContent = (): unknown => load(keys.platformShop, 'id')

/** For a login with another account, which must not order, pay or change what the former one has chosen. */
const removeAll = (): void => Object.values(keys).forEach(storage.remove)

export const handOver = {
  removeAll,
  saveTempDatas,
  getTempDatas,
  removeTempDatas,
  saveGoodsDetails,
  getGoodsDetails,
  saveSubmitOrderContent,
  getSubmitOrderContent,
  savePaymentOrderContent,
  getPaymentOrderContent,
  saveDropShippingOrderItemContent,
  getDropShippingOrderItemContent,
  saveDropShippingOrderGoodsContent,
  getDropShippingOrderGoodsContent,
  saveOrderGoodsItem,
  getOrderGoodsItem,
  savePlatformShopContent,
  getPlatformShopContent,
}
