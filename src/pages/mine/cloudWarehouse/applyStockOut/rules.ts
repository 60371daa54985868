/** The form of a stock-out application, its validation and its request body. */
import { isSameId, type Id } from '@/project/records/common'
import { receiverBody, toConsignee, type Consignee, type Receiver } from '@/project/records/receiver'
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
  /** Pieces that the saved application has reserved. `count` doesn't include them. */
  reserved: number
  /** Pieces to send. */
  apply_num: number
  checked: boolean
}

export interface StockOutGoods extends StockGoods {
  sku_list: StockOutSku[]
  /** Whether the SKUs are expanded. */
  show: boolean
}

type SavedLine = Pick<StockOutApplyItem['detail_list'][number], 'sku_code' | 'apply_num'>

/** The lines of a saved application that are no longer in stock. Users have to untick them before they can submit. */
const missingGoods = (lines: readonly SavedLine[]): StockOutGoods => ({
  goods_id: 0,
  goods_sn: '',
  thumb_url: '',
  show: true,
  sku_list: lines.map(({ sku_code, apply_num }, index) => ({
    sku_id: index,
    goods_id: 0,
    sku_code,
    price: '',
    count: 0,
    reserved: 0,
    apply_num,
    checked: apply_num > 0,
  })),
})

/** A supplier's stock, with the SKUs of a saved application ticked. */
export function stockOutGoods(
  stock: readonly StockGoods[],
  saved: readonly SavedLine[] = [],
): StockOutGoods[] {
  const unmatched = [...saved]
  /** Each line belongs to one SKU, although several can have the same code. */
  function takePieces(code: string): number {
    const index = unmatched.findIndex(({ sku_code }) => sku_code === code)
    return index < 0 ? 0 : unmatched.splice(index, 1)[0]!.apply_num
  }

  const list = stock.map((goods) => {
    const sku_list = goods.sku_list.map((sku) => {
      const reserved = takePieces(sku.sku_code)
      const goods_id = sku.goods_id ?? goods.goods_id
      return { ...sku, goods_id, reserved, apply_num: reserved, checked: reserved > 0 }
    })
    return { ...goods, sku_list, show: sku_list.some(({ checked }) => checked) }
  })
  return unmatched.length > 0 ? [missingGoods(unmatched), ...list] : list
}

/** How many pieces can be requested. */
export const maxPieces = ({ count, reserved }: StockOutSku): number => Math.max(count, 0) + reserved

export const isRequested = (sku: StockOutSku): boolean => sku.checked && sku.apply_num > 0

/** Ticking a SKU without a quantity requests the whole stock. */
export function toggleSku(sku: StockOutSku): void {
  sku.checked = !isRequested(sku)
  if (sku.checked && !sku.apply_num) sku.apply_num = maxPieces(sku)
}

/** A quantity above 0 ticks the SKU. 0 doesn't untick it, since the user may still be typing; it isn't sent. */
export function setSkuNumber(sku: StockOutSku, number: number): void {
  sku.apply_num = number
  if (number > 0) sku.checked = true
}

/** Changes the form to the present stock. What the user has entered stays, as far as it is there. */
export function updateStock(goods: readonly StockOutGoods[], stock: readonly StockGoods[] = []): void {
  const present = stock.flatMap(({ sku_list }) => sku_list)
  for (const sku of goods.flatMap(({ sku_list }) => sku_list)) {
    sku.count = present.find(({ sku_id }) => isSameId(sku_id, sku.sku_id))?.count ?? 0
    sku.apply_num = Math.min(sku.apply_num, maxPieces(sku))
  }
}

const requestedSkus = (goods: readonly StockOutGoods[]): StockOutSku[] =>
  goods.flatMap(({ sku_list }) => sku_list).filter(isRequested)

/** Returns the first validation error, or ''. */
export function validateStockOut(address: Receiver | undefined, goods: readonly StockOutGoods[]): string {
  if (!address) return '请先填写地址！'
  const skus = requestedSkus(goods)
  if (skus.length === 0) return '请选择要申请的商品sku和数量！'
  return skus.every(maxPieces) ? '' : '有商品规格已无库存，请先取消勾选！'
}

export const stockOutBody = (
  address: Receiver,
  supplier_id: Id,
  goods: readonly StockOutGoods[],
  apply_note: string,
): StockOutBody => ({
  ...toConsignee(receiverBody(address)),
  supplier_id,
  supplier_type: OWN_SUPPLIER,
  detail_list: requestedSkus(goods).map(({ sku_code, goods_id, sku_id, apply_num }) => ({
    sku_code,
    user_goods_id: goods_id,
    user_sku_id: sku_id,
    apply_num,
  })),
  apply_note,
})

/** Whether `saved` can have been created from `body`. Older applications may have the same content. */
export const isSameStockOut = (saved: StockOutApplyItem, body: StockOutBody): boolean =>
  saved.status !== applyStatus.revoked &&
  isSameId(saved.supplier_info.id, body.supplier_id) &&
  saved.receive_name === body.receive_name &&
  saved.receive_address === body.receive_address &&
  saved.total_goods_num === body.detail_list.reduce((total, { apply_num }) => total + apply_num, 0)

export const regionOf = (saved: Consignee): string =>
  saved.receive_province + saved.receive_city + saved.receive_area

export const isRevocable = ({ status }: WarehouseApplication): boolean =>
  status === applyStatus.submitted || status === applyStatus.waiting
