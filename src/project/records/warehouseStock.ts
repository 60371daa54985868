/** The user's stock in the cloud warehouse, and his applications to bring goods in or to send them out. */
import type { Fields } from '@/common/shape'
import type { Id, Money } from './common'
import { consigneeShape, type Consignee } from './receiver'
import { supplierShape, type SupplierItem } from './warehouse'

/** The states that make a difference to the app. The server has more, and names each in `status_text`. */
export const applyStatus = { revoked: -1, submitted: 0, waiting: 1, done: 4 } as const

export interface WarehouseApplication {
  id: Id
  status: number
  status_text: string
  /** Pieces applied for. */
  total_goods_num: number
  apply_note: string
}

const applicationShape: Fields<WarehouseApplication> = {
  status: 'number',
  status_text: 'text',
  total_goods_num: 'number',
  apply_note: 'text',
}

/** `shop_total_price_type`: the price paid to the supplier is given for each SKU, or for the whole delivery. */
export const priceType = { perSku: 1, batch: 2 } as const

/** A quantity with either the price a piece or the total. Fields without a value are 0. */
export interface StockInAmounts {
  apply_num: number | string
  shop_price: Money
  shop_total_price: Money
}

export interface StockInDetail extends StockInAmounts {
  user_goods_id: Id
  user_sku_id: Id
}

export interface StockInApplyItem extends WarehouseApplication {
  /** The courier's numbers of the parcels, joined by ",". */
  courier_no: string
  /** Pieces counted on arrival; 0 or less before that. */
  arrival_goods_num: number
  supplier_id: Id
  shop_total_price_type: number
  shop_total_price: Money
  detail_list: StockInDetail[]
}

export const stockInShape: Fields<StockInApplyItem> = {
  ...applicationShape,
  courier_no: 'text',
  arrival_goods_num: 'number',
  shop_total_price_type: 'number',
  detail_list: [{}],
}

export interface StockInBody {
  id?: Id
  supplier_id: Id
  courier_no: string[]
  apply_note: string
  shop_total_price_type: number
  shop_total_price: number
  detail_list: (StockInAmounts & { user_sku_id: Id; sku_code: string })[]
}

export interface StockSku {
  sku_id: Id
  goods_id?: Id
  sku_code: string
  price: Money
  /** Pieces in stock. Negative if more were sold than there were. */
  count: number
}

export interface StockGoods {
  goods_id: Id
  goods_sn: string
  thumb_url: string
  sku_list: StockSku[]
}

/** The stock at a site from one supplier. */
export interface WarehouseStockGroup {
  sellers_id: Id
  sellers_name: string
  goods_list: StockGoods[]
}

export const stockGroupShape: Fields<WarehouseStockGroup> = {
  sellers_name: 'text',
  goods_list: [{ goods_sn: 'text', thumb_url: 'text', sku_list: [{ sku_code: 'text', count: 'number' }] }],
}

/** `supplier_type`: a supplier that the user has entered. The server knows other kinds. */
export const OWN_SUPPLIER = 1

export interface StockOutApplyItem extends WarehouseApplication, Consignee {
  supplier_info: SupplierItem
  site_info: { site_name: string }
  /** Pieces already sent. */
  out_goods_num: number
  courier_name: string
  /** Empty until it is shipped. */
  courier_no: string
  courier_price: Money
  deliver_time: string
  create_time: string
  update_time: string
  /** `arrival_num` counts the pieces sent. */
  detail_list: { sku_code: string; apply_num: number; arrival_num: number }[]
}

export const stockOutShape: Fields<StockOutApplyItem> = {
  ...applicationShape,
  ...consigneeShape,
  supplier_info: supplierShape,
  site_info: { site_name: 'text' },
  out_goods_num: 'number',
  courier_name: 'text',
  courier_no: 'text',
  deliver_time: 'text',
  create_time: 'text',
  update_time: 'text',
  detail_list: [{ sku_code: 'text', apply_num: 'number', arrival_num: 'number' }],
}

export interface StockOutBody extends Consignee {
  id?: Id
  supplier_id: Id
  supplier_type: typeof OWN_SUPPLIER
  detail_list: { sku_code: string; user_goods_id: Id; user_sku_id: Id; apply_num: number }[]
  apply_note: string
}
