/** What a stock-in application is made of, and how it is sent. */
import { toAmount } from '@/common/money'
import { isSameId, type Id } from '@/project/records/common'
import type { WarehouseSku } from '@/project/records/warehouse'
import {
  applyStatus,
  priceType,
  type StockInAmounts,
  type StockInApplyItem,
  type StockInBody,
  type StockInDetail,
} from '@/project/records/warehouseStock'
import type { PickedGoods } from './pickedGoods'

/** How one SKU is priced: by quantity and unit price, or by its total. */
export const skuPricing = { unit: 0, total: 1 } as const

/** The amounts are as typed. */
export interface StockInSku extends StockInAmounts {
  sku_id: Id
  sku_code: string
  checked: boolean
  /** One of `skuPricing`. */
  storeType: number
}

export interface StockInGoodsLine {
  goods: PickedGoods
  state: 'loading' | 'failed' | 'ready'
  /** Why its details failed. */
  error: string
  /** Empty until it is ready. */
  sku_list: StockInSku[]
  /** The lines of the application that is being changed; none for goods that were newly picked. */
  saved?: readonly StockInDetail[]
}

export interface CourierRow {
  no: string
}

export interface StockInForm {
  couriers: CourierRow[]
  note: string
  /** One of `priceType`. */
  priceType: number
  /** Of the batch. */
  total: number
  /** What the number box lets through. */
  maxTotal: number
}

const USUAL_MAX_TOTAL = 10000

export const newForm = (): StockInForm => ({
  couriers: [{ no: '' }],
  note: '',
  priceType: priceType.perSku,
  total: 0,
  maxTotal: USUAL_MAX_TOTAL,
})

/** A total that was entered elsewhere may be larger than the app's own limit; it is never cut. */
export function formOf(saved: StockInApplyItem): StockInForm {
  const total = toAmount(saved.shop_total_price)
  return {
    couriers: saved.courier_no.split(',').map((no) => ({ no })),
    note: saved.apply_note,
    priceType: saved.shop_total_price_type === priceType.batch ? priceType.batch : priceType.perSku,
    total,
    maxTotal: Math.max(total, USUAL_MAX_TOTAL),
  }
}

/** In the order of their first lines. */
export const goodsOf = (saved: readonly StockInDetail[]): PickedGoods[] =>
  saved
    .map(({ user_goods_id }) => ({ id: user_goods_id }))
    .filter(({ id }, index, all) => all.findIndex((other) => isSameId(other.id, id)) === index)

/** Newly picked goods have all their SKUs ticked, those of a saved application the ones that it holds. */
export const skusOf = (
  skus: readonly Pick<WarehouseSku, 'sku_id' | 'sku_code' | 'price'>[],
  saved?: readonly StockInDetail[],
): StockInSku[] =>
  skus.map(({ sku_id, sku_code, price }) => {
    const line = saved?.find(({ user_sku_id }) => isSameId(user_sku_id, sku_id))
    return {
      sku_id,
      sku_code,
      checked: !saved || Boolean(line),
      storeType: toAmount(line?.shop_total_price) ? skuPricing.total : skuPricing.unit,
      apply_num: line?.apply_num ?? 0,
      shop_price: (line ? line.shop_price : price) ?? 0,
      shop_total_price: line?.shop_total_price ?? 0,
    }
  })

export const checkedSkus = (line: StockInGoodsLine): StockInSku[] =>
  line.sku_list.filter((sku) => sku.checked)

const courierNumbers = ({ couriers }: StockInForm): string[] =>
  couriers.map(({ no }) => no.trim()).filter(Boolean)

/** The first validation error, or ''. Quantities and prices are the server's matter. */
export function stockInFault(
  hasSupplier: boolean,
  form: StockInForm,
  lines: readonly StockInGoodsLine[],
): string {
  if (!hasSupplier) return '请选择供应商！'
  if (!courierNumbers(form).length) return '请填写快递单号！'
  if (!lines.length) return '请添加商品！'
  if (lines.some(({ state }) => state === 'failed')) return '有商品加载失败，请重新加载或删除！'
  return lines.some(({ state }) => state === 'loading') ? '商品加载中，请稍候！' : ''
}

/** By the SKU's own pricing, whatever the application's price type. */
const amountsOf = (sku: StockInSku): StockInAmounts =>
  sku.storeType === skuPricing.total
    ? { apply_num: 0, shop_price: 0, shop_total_price: sku.shop_total_price }
    : { apply_num: sku.apply_num, shop_price: toAmount(sku.shop_price), shop_total_price: 0 }

export const stockInBody = (
  supplier_id: Id,
  form: StockInForm,
  lines: readonly StockInGoodsLine[],
): StockInBody => ({
  supplier_id,
  courier_no: courierNumbers(form),
  apply_note: form.note,
  shop_total_price_type: form.priceType,
  shop_total_price: form.priceType === priceType.batch ? form.total : 0,
  detail_list: lines
    .flatMap(checkedSkus)
    .map((sku) => ({ user_sku_id: sku.sku_id, sku_code: sku.sku_code, ...amountsOf(sku) })),
})

/** Parcel numbers are unique, so an open application with the same ones and the same SKUs is this very one. */
export const isStockInOf = (saved: StockInApplyItem, body: StockInBody): boolean =>
  saved.status !== applyStatus.revoked &&
  saved.courier_no === body.courier_no.join(',') &&
  isSameId(saved.supplier_id, body.supplier_id) &&
  saved.detail_list.length === body.detail_list.length &&
  body.detail_list.every(({ user_sku_id }) =>
    saved.detail_list.some((line) => isSameId(line.user_sku_id, user_sku_id)),
  )
