/** What a stock-out application takes from the stock, and how it is sent. */
import { type Receiver, receiverBody, toConsignee } from '@/components/address/receiver'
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
  /** Pieces that the application has already, when one is being changed. The stock is without them. */
  held: number
  /** Pieces to send. */
  apply_num: number
  checked: boolean
}

export interface StockOutGoods extends StockGoods {
  sku_list: StockOutSku[]
  /** Its SKUs are open. */
  show: boolean
}

type SavedLine = Pick<StockOutApplyItem['detail_list'][number], 'sku_code' | 'apply_num'>

const asking = (apply_num: number) => ({ apply_num, checked: apply_num > 0 })

/** A supplier's stock, ticked as in a saved application. Its lines that the stock no longer has come first. */
export function offered(stock: readonly StockGoods[], saved: readonly SavedLine[] = []): StockOutGoods[] {
  const lines = [...saved]
  /** The pieces of the first line with the code: two SKUs can have the same one. */
  function take(code: string): number {
    const at = lines.findIndex(({ sku_code }) => sku_code === code)
    return at < 0 ? 0 : lines.splice(at, 1)[0]!.apply_num
  }

  const list = stock.map((goods) => {
    const sku_list = goods.sku_list.map((sku) => {
      const held = take(sku.sku_code)
      return { ...sku, goods_id: sku.goods_id ?? goods.goods_id, held, ...asking(held) }
    })
    return { ...goods, sku_list, show: sku_list.some(({ checked }) => checked) }
  })
  if (lines.length === 0) return list
  const gone = lines.map(({ sku_code, apply_num }, sku_id) => {
    const nothing = { goods_id: 0, price: '', count: 0, held: 0 }
    return { sku_id, sku_code, ...nothing, ...asking(apply_num) }
  })
  return [{ goods_id: 0, goods_sn: '', thumb_url: '', sku_list: gone, show: true }, ...list]
}

/** The pieces that can be asked for. */
export const mostOf = ({ count, held }: StockOutSku): number => Math.max(count, 0) + held

export const isAsked = (sku: StockOutSku): boolean => sku.checked && sku.apply_num > 0

/** A tick without a number takes all that there is. */
export function toggleSku(sku: StockOutSku): void {
  sku.checked = !isAsked(sku)
  if (sku.checked && !sku.apply_num) sku.apply_num = mostOf(sku)
}

/** A number ticks the SKU. A 0 may be on its way to another number, and is not sent. */
export function setSkuNumber(sku: StockOutSku, number: number): void {
  sku.apply_num = number
  if (number > 0) sku.checked = true
}

export const askedSkus = (goods: readonly StockOutGoods[]): StockOutSku[] =>
  goods.flatMap(({ sku_list }) => sku_list).filter(isAsked)

/** The first validation error, or ''. */
export function stockOutFault(address: Receiver | undefined, goods: readonly StockOutGoods[]): string {
  if (!address) return '请先填写地址！'
  const asked = askedSkus(goods)
  if (asked.length === 0) return '请选择要申请的商品sku和数量！'
  return asked.every(mostOf) ? '' : '有商品规格已无库存，请先取消勾选！'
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
