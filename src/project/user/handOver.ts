/**
 * Records that a page leaves for the page it opens: each save resolves when the record is on the phone. They come back
 * unread, as replies do: `read(…, shape)` puts them right.
 */
import { storageKey } from '@/common/config'
import { isNumber } from '@/common/money'
import { isSet } from '@/common/shape'
import { stored, storedList } from '@/common/stored'
import { utils } from '@/common/utils'
import { storage } from '@/platform'
import { platformCode } from '@/project/records/platforms'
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

export interface TempDatas {
  type?: string
  data: unknown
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

/** What `keep` would not have kept counts as absent: here a record without that field. */
function kept(key: string, field: string): unknown {
  const record = storage.get(key)
  return isSet(record, field) ? record : undefined
}

const saveTempDatas = (data?: unknown, type?: string): Promise<void> => keep(keys.temp, { type, data }, data)

function getTempDatas(type?: string): TempDatas | undefined {
  const record = kept(keys.temp, 'data') as TempDatas | undefined
  return !type || record?.type === type ? record : undefined
}

const removeTempDatas = (): void => storage.remove(keys.temp)

const saveGoodsDetails = (goods?: { id?: Id }): Promise<void> => keep(keys.goodsDetails, goods, goods?.id)
const getGoodsDetails = (): unknown => kept(keys.goodsDetails, 'id')

/** Manual orders and the market's own lie apart from those of outside platforms. */
const submitKey = (platform: number | string): string =>
  [platformCode.manual, platformCode.market].some((own) => own === Number(platform))
    ? keys.marketOrder
    : keys.platformOrder

const saveSubmitOrderContent = (list: unknown[], platform: number | string): Promise<void> =>
  keep(submitKey(platform), list, list?.length)

function getSubmitOrderContent(platform: number | string): unknown[] | undefined {
  const list = storedList<object>(submitKey(platform), {})
  return list.length ? list : undefined
}

const savePaymentOrderContent = (list?: Id[], payment_amount: number | string = 0): Promise<void> =>
  keep(keys.payment, { list, payment_amount }, list?.length)

function getPaymentOrderContent(): PaymentOrder | undefined {
  const order = stored<PaymentOrder>(keys.payment, { list: [] })
  return order.list.length && isNumber(order.payment_amount) ? order : undefined
}

const saveDropShippingOrderItemContent = (order?: { order_sn?: Id }): Promise<void> =>
  keep(keys.dropShippingOrder, order, order?.order_sn)
const getDropShippingOrderItemContent = (): unknown => kept(keys.dropShippingOrder, 'order_sn')

const saveDropShippingOrderGoodsContent = (goods?: { goods_id?: Id }): Promise<void> =>
  keep(keys.dropShippingGoods, goods, goods?.goods_id)
const getDropShippingOrderGoodsContent = (): unknown => kept(keys.dropShippingGoods, 'goods_id')

const orderGoodsKey = (orderId: Id): string => storageKey(`temp_order${orderId}_goods`)

const saveOrderGoodsItem = (order_id: Id | undefined, goods?: unknown): Promise<void> =>
  order_id
    ? keep(orderGoodsKey(order_id), goods, !utils.checkNullData(goods))
    : Promise.reject(new Error('缺少订单编号'))

function getOrderGoodsItem(order_id: Id): unknown {
  const goods = storage.get(orderGoodsKey(order_id))
  return typeof goods === 'object' && !utils.checkNullData(goods) ? goods : undefined
}

const savePlatformShopContent = (shop?: { id?: Id }): Promise<void> => keep(keys.platformShop, shop, shop?.id)
const getPlatformShopContent = (): unknown => kept(keys.platformShop, 'id')

/** Another account has logged in, which must not order, pay or change what they name. */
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
