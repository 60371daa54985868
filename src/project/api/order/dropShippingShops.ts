/** The outside shops whose orders are drop-shipped, with their settings and figures. */
import type { Count, Id, ListQuery, Loose } from '../../records/common'
import { get, post } from '../calls'
import type { OfShop } from './params'

export const dropShippingShops = {
  loadDropShippingStatisticsList: (params: ListQuery) => get<Loose[]>('v1/mrvOrder/getMyOrderCensus', params),
  loadDropShippingStatisticsPlatfromShopList: (params: { paitai: Id }) =>
    get<unknown, { list: { pt_shop_id: Id; pt_shop_name: string }[] }>(
      'v1/mrvOrder/getOrderShopList',
      params,
    ),
  /** By platform code. */
  loadDropShippingPlatformOrderCount: (params: { is_pt_shop: 1 }) =>
    post<Record<string, { shop_mun: number; num: number }>>('pt/ptOrder/getOrderNumberV2', params),
  loadDropShippingPlatformShoprList: (params: object) => get<Loose[], Count>('pt/shop/getList', params),
  updateDropShippingPlatformShopDefaultDF: (params: OfShop & { is_default_order: number }) =>
    post('pt/shop/setDefOrder', params),
  loadDropShippingPlatformShopConfig: (params: { paitai: Id; shop_id: Id }) =>
    get<Loose>('v1/orderConfig/getShopConfig', params),
  updateDropShippingPlatformShopConfig: (params: object) => post('v1/orderConfig/setShopConfig', params),
  loadDropShippingPlatformShopAddress: (params: OfShop) =>
    post<{ address_id: Id; site_id: number; reciever_name: string; pt_address: string }[]>(
      'pt/shop/getRefundAddress',
      params,
    ),
  loadDropShippingPlatformShopAddressConfig: (params: OfShop) =>
    post<Loose[]>('pt/mrvPtShopRefundAddress/getList', params),
  updateDropShippingPlatformShopRefundAddress: (params: object) =>
    post('pt/mrvPtShopRefundAddress/add', params),
}
