/** What a stock-out application takes from the stock, and how it is sent. */
import { type Receiver, toConsignee } from '@/components/address/receiver'
import { isSameId, type Consignee, type Id } from '@/project/records/common'
import {
  applyStatus,
  OWN_SUPPLIER,
  type StockGoods,
  type StockOutApplyItem,
  type StockOutBody,
  type StockSku,
  type WarehouseApplication,
} from '@/project/records/warehouseStock'

export interface StockOutSku extends StockSku {
  goods_id: Id
  /** Pieces to send. */
  apply_num: number
  checked: boolean
}

export interface StockOutGoods extends StockGoods {
  sku_list: StockOutSku[]
  /** Its SKUs are open. */
  show: boolean
}

export const offered = (goods: StockGoods): StockOutGoods => ({
  ...goods,
  show: false,
  sku_list: goods.sku_list.map((sku) => ({
    ...sku,
    goods_id: sku.goods_id ?? goods.goods_id,
    apply_num: 0,
    checked: false,
  })),
})

export const isInStock = (sku: StockSku): boolean => sku.count > 0

/** A tick without a number takes the whole stock. */
export function toggleSku(sku: StockOutSku): void {
  if (!isInStock(sku)) return
  sku.checked = !sku.checked
  if (sku.checked && !sku.apply_num) sku.apply_num = sku.count
}

/** 0 takes the tick away; no number sets it. */
export function setSkuNumber(sku: StockOutSku, number: number): void {
  sku.apply_num = number
  if (!number) sku.checked = false
}

export const askedSkus = (goods: readonly StockOutGoods[]): StockOutSku[] =>
  goods.flatMap(({ sku_list }) => sku_list).filter((sku) => sku.checked && sku.apply_num > 0)

export const stockOutBody = (
  address: Receiver,
  supplier_id: Id,
  goods: readonly StockOutGoods[],
  apply_note: string,
): StockOutBody => ({
  ...toConsignee(address),
  supplier_id,
  supplier_type: OWN_SUPPLIER,
  detail_list: askedSkus(goods).map(({ sku_code, goods_id, sku_id, apply_num }) => ({
    sku_code,
    user_goods_id: goods_id,
    user_sku_id: sku_id,
    apply_num,
  })),
  apply_note,
})

/** Same supplier, receiver and pieces. The same may be sent out again, so it says nothing of older applications. */
export const isStockOutOf = (saved: StockOutApplyItem, body: StockOutBody): boolean =>
  saved.status !== applyStatus.revoked &&
  isSameId(saved.supplier_info.id, body.supplier_id) &&
  saved.receive_name === body.receive_name &&
  saved.receive_address === body.receive_address &&
  saved.total_goods_num === body.detail_list.reduce((total, { apply_num }) => total + apply_num, 0)

export const regionOf = (saved: Consignee): string =>
  saved.receive_province + saved.receive_city + saved.receive_area

export const isRevocable = ({ status }: WarehouseApplication): boolean =>
  status === applyStatus.submitted || status === applyStatus.waiting
