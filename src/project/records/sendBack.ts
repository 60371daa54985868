/** Parcels and returned goods that a site keeps, and the user's applications to get them back. Amounts are fen. */
import type { Fields } from '@/common/shape'
import { siteInfoShape, type Id, type Money, type SiteInfo } from './common'
import { consigneeShape, type Consignee } from './receiver'

/** `courier_type`: what happens to them. */
export const sendBackWay = { courier: 1, pickUp: 2, destroy: 3 } as const
/** `goods_type`: a parcel that arrived by mistake, or returned goods that the stall has refused. */
export const sendBackKind = { parcel: 1, stock: 2 } as const
/** `order_status` of an application. */
export const sendBackStatus = { waiting: 0, collected: 1 } as const

export interface SendBackFee {
  /** The whole fee. If the goods are destroyed, what the user gets for them, which the server may send as negative. */
  payment_money: Money
  courier_price: Money
  service_price: Money
  rent_price: Money
}

export interface SendBackItem extends SendBackFee, Consignee {
  id: Id
  goods_type: number
  goods_type_text: string
  courier_type: number
  courier_type_text: string
  order_status: number
  order_status_text: string
  site_info: SiteInfo
  create_time: string
  /** The number of the parcel when it arrived. */
  refund_record_no: string
  /** Number and courier of the parcel that goes back. */
  courier_no: string
  wp_name: string
  detail_list: { sku_code: string; service_price: Money; rent_price: Money; pick_status: string }[]
}

export const sendBackShape: Fields<SendBackItem> = {
  ...consigneeShape,
  goods_type: 'number',
  goods_type_text: 'text',
  courier_type: 'number',
  courier_type_text: 'text',
  order_status: 'number',
  order_status_text: 'text',
  site_info: siteInfoShape,
  create_time: 'text',
  refund_record_no: 'text',
  courier_no: 'text',
  wp_name: 'text',
  detail_list: [{ sku_code: 'text', pick_status: 'text' }],
}

export interface CheckedParcel {
  courier_no: string
  site_info: SiteInfo
  /** What can be done with it. `destory_money` is what the user gets for having it destroyed, in yuan. */
  courier_type_arr: { courier_type: number; courier_name: string; destory_money?: Money }[]
}

export const checkedParcelShape: Fields<CheckedParcel> = {
  courier_no: 'text',
  site_info: siteInfoShape,
  courier_type_arr: [{ courier_type: 'number', courier_name: 'text' }],
}

export interface ReturnStockGoodsItem {
  sku_id: Id
  sku_code: string
  goods_no: string
  goods_count: number
}

export const returnStockShape: Fields<ReturnStockGoodsItem> = {
  sku_code: 'text',
  goods_no: 'text',
  goods_count: 'number',
}

/** What is sent to ask for the fee, and to save an application. */
export interface SendBackBody extends Consignee {
  goods_type: number
  courier_type: number
  province_id: Id
  city_id: Id
  district_id: Id
  wp_id: Id
  v: 2
  /** Only for a parcel. */
  courier_no?: string
  /** Only for returned goods. */
  items?: { sku_id: Id; goods_num: number }[]
}
