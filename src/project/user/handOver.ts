/** Records that a page leaves for the page it opens: each save resolves when the record is on the phone. */
import { storageKey } from '@/common/config'
import { utils } from '@/common/utils'
import { storage } from '@/platform'
import type { Id } from '../records/common'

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

export interface TempDatas<T = unknown> {
  type?: string
  data: T
}

export interface PaymentOrder {
  /** Order ids. */
  list: Id[]
  /** Yuan. */
  payment_amount: number | string
}

/** Without a value worth keeping the key goes. */
const keep = (key: string, value: unknown, isWorth: unknown): Promise<void> =>
  isWorth ? storage.setAsync(key, value) : storage.removeAsync(key)

const saveTempDatas = (data?: unknown, type?: string): Promise<void> => keep(keys.temp, { type, data }, data)

function getTempDatas<T = unknown>(type?: string): TempDatas<T> | undefined {
  const stored = storage.get<TempDatas<T>>(keys.temp)
  return !type || stored?.type === type ? stored : undefined
}

const removeTempDatas = (): void => storage.remove(keys.temp)

const saveGoodsDetails = (goods?: { id?: Id }): Promise<void> => keep(keys.goodsDetails, goods, goods?.id)
const getGoodsDetails = <T>(): T | undefined => storage.get<T>(keys.goodsDetails)

/** Manual orders (0) and the market's own (8) lie apart from those of outside platforms. */
const submitKey = (platform: number | string): string =>
  [0, 8].includes(Number(platform)) ? keys.marketOrder : keys.platformOrder

const saveSubmitOrderContent = (list: unknown[], platform: number | string): Promise<void> =>
  keep(submitKey(platform), list, list?.length)
const getSubmitOrderContent = <T>(platform: number | string): T | undefined =>
  storage.get<T>(submitKey(platform))

const savePaymentOrderContent = (list?: Id[], payment_amount: number | string = 0): Promise<void> =>
  keep(keys.payment, { list, payment_amount }, list?.length)
const getPaymentOrderContent = (): PaymentOrder | undefined => storage.get<PaymentOrder>(keys.payment)

const saveDropShippingOrderItemContent = (order?: { order_sn?: Id }): Promise<void> =>
  keep(keys.dropShippingOrder, order, order?.order_sn)
const getDropShippingOrderItemContent = <T>(): T | undefined => storage.get<T>(keys.dropShippingOrder)

const saveDropShippingOrderGoodsContent = (goods?: { goods_id?: Id }): Promise<void> =>
  keep(keys.dropShippingGoods, goods, goods?.goods_id)
const getDropShippingOrderGoodsContent = <T>(): T | undefined => storage.get<T>(keys.dropShippingGoods)

const orderGoodsKey = (orderId: Id): string => storageKey(`temp_order${orderId}_goods`)

const saveOrderGoodsItem = (order_id: Id | undefined, goods?: unknown): Promise<void> =>
  order_id
    ? keep(orderGoodsKey(order_id), goods, !utils.checkNullData(goods))
    : Promise.reject(new Error('缺少订单编号'))
const getOrderGoodsItem = <T>(order_id: Id): T | undefined => storage.get<T>(orderGoodsKey(order_id))

const savePlatformShopContent = (shop?: { id?: Id }): Promise<void> => keep(keys.platformShop, shop, shop?.id)
const getPlatformShopContent = <T>(): T | undefined => storage.get<T>(keys.platformShop)

export const handOver = {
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
