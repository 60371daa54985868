/** The form of a stock-in application, its validation and its request body. */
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

/** How users enter what a SKU has cost: quantity and unit price, or the total. */
export const skuPricing = { unit: 0, total: 1 } as const

/** Quantity and prices are texts once the user has typed them. */
export interface StockInSku extends StockInAmounts {
  sku_id: Id
  sku_code: string
  checked: boolean
  /** One of `skuPricing`. */
  storeType: number
  /** Its line in the saved application. */
  saved?: StockInDetail
  /** The saved application has this SKU, but it has been deleted from the goods. */
  isDeleted?: boolean
}

export interface StockInGoodsLine {
  goods: PickedGoods
  state: 'loading' | 'failed' | 'ready'
  /** Why the goods' details could not be loaded. */
  error: string
  /** Empty until `state` is 'ready'. */
  sku_list: StockInSku[]
  /** The goods' lines in the saved application. Missing for newly chosen goods. */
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
  /** What the whole batch has cost, in yuan. Only for `priceType.batch`. */
  batchTotal: number
}

export const newForm = (): StockInForm => ({
  couriers: [{ no: '' }],
  note: '',
  priceType: priceType.perSku,
  batchTotal: 0,
})

export const formOf = (saved: StockInApplyItem): StockInForm => ({
  couriers: saved.courier_no.split(',').map((no) => ({ no })),
  note: saved.apply_note,
  priceType: saved.shop_total_price_type === priceType.batch ? priceType.batch : priceType.perSku,
  batchTotal: toAmount(saved.shop_total_price),
})

/** The goods of a saved application. It has several lines for goods with several SKUs. */
export const goodsOf = (saved: readonly StockInDetail[]): PickedGoods[] =>
  saved
    .map(({ user_goods_id }) => ({ id: user_goods_id }))
    .filter(({ id }, index, all) => all.findIndex((other) => isSameId(other.id, id)) === index)

const pricingOf = ({ shop_total_price }: StockInDetail): number =>
  toAmount(shop_total_price) ? skuPricing.total : skuPricing.unit

const savedSku = (
  saved: StockInDetail,
  sku: Pick<StockInSku, 'sku_id' | 'sku_code' | 'isDeleted'>,
): StockInSku => ({
  ...sku,
  saved,
  checked: true,
  storeType: pricingOf(saved),
  apply_num: saved.apply_num ?? 0,
  shop_price: saved.shop_price ?? 0,
  shop_total_price: saved.shop_total_price ?? 0,
})

type GoodsSku = Pick<WarehouseSku, 'sku_id' | 'sku_code' | 'price'>

const newSku = ({ sku_id, sku_code, price }: GoodsSku, checked: boolean): StockInSku => ({
  sku_id,
  sku_code,
  checked,
  storeType: skuPricing.unit,
  apply_num: 0,
  shop_price: price ?? 0,
  shop_total_price: 0,
})

/** The saved lines whose SKU has been deleted. Users have to untick them before they can submit. */
const deletedSkus = (skus: readonly GoodsSku[], saved: readonly StockInDetail[]): StockInSku[] =>
  saved
    .filter(({ user_sku_id }) => !skus.some(({ sku_id }) => isSameId(sku_id, user_sku_id)))
    .map((line) => savedSku(line, { sku_id: line.user_sku_id, sku_code: '规格已删除', isDeleted: true }))

/** The rows for the SKUs of some goods. In newly chosen goods all are ticked, in saved ones those that were saved. */
export function skusOf(skus: readonly GoodsSku[], saved?: readonly StockInDetail[]): StockInSku[] {
  if (!saved) return skus.map((sku) => newSku(sku, true))
  const existing = skus.flatMap((sku) => {
    const { sku_id, sku_code } = sku
    const lines = saved.filter(({ user_sku_id }) => isSameId(user_sku_id, sku_id))
    return lines.length ? lines.map((line) => savedSku(line, { sku_id, sku_code })) : [newSku(sku, false)]
  })
  return [...deletedSkus(skus, saved), ...existing]
}

/** Sets what the user has typed. An amount above 0 ticks the SKU, as in a stock-out. */
export function setAmount(sku: StockInSku, field: 'apply_num' | 'shop_total_price', typed: string): void {
  sku[field] = typed
  if (toAmount(typed) > 0) sku.checked = true
}

export const checkedSkus = (line: StockInGoodsLine): StockInSku[] =>
  line.sku_list.filter((sku) => sku.checked)

export const hasDeletedSku = (line: StockInGoodsLine): boolean =>
  checkedSkus(line).some(({ isDeleted }) => isDeleted)

const courierNumbers = ({ couriers }: StockInForm): string[] =>
  couriers.map(({ no }) => no.trim()).filter(Boolean)

/** Returns the first validation error, or ''. Quantities and prices are checked by the server. */
export function validateStockIn(
  hasSupplier: boolean,
  form: StockInForm,
  lines: readonly StockInGoodsLine[],
): string {
  if (!hasSupplier) return '请选择供应商！'
  if (!courierNumbers(form).length) return '请填写快递单号！'
  if (!lines.length) return '请添加商品！'
  if (lines.some(({ state }) => state === 'failed')) return '有商品加载失败，请重新加载或删除！'
  if (lines.some(({ state }) => state === 'loading')) return '商品加载中，请稍候！'
  return lines.some(hasDeletedSku) ? '有商品规格已删除，请先取消勾选！' : ''
}

/** Depends on how the SKU's price was entered, not on the application's price type. */
function amountsOf({ storeType, saved, ...typed }: StockInSku): StockInAmounts {
  if (storeType === skuPricing.unit)
    return { apply_num: typed.apply_num, shop_price: toAmount(typed.shop_price), shop_total_price: 0 }
  // Other clients save a quantity with the total. This form doesn't show it, but must not delete it.
  const { apply_num = 0, shop_price = 0 } = saved && pricingOf(saved) === storeType ? saved : {}
  return {
    apply_num,
    shop_price: toAmount(shop_price),
    shop_total_price: toAmount(typed.shop_total_price),
  }
}

export const stockInBody = (
  supplier_id: Id,
  form: StockInForm,
  lines: readonly StockInGoodsLine[],
): StockInBody => ({
  supplier_id,
  courier_no: courierNumbers(form),
  apply_note: form.note,
  shop_total_price_type: form.priceType,
  shop_total_price: form.priceType === priceType.batch ? form.batchTotal : 0,
  detail_list: lines
    .flatMap(checkedSkus)
    .map((sku) => ({ user_sku_id: sku.sku_id, sku_code: sku.sku_code, ...amountsOf(sku) })),
})

/** Whether `saved` can have been created from `body`. The server may write quantities and prices in another way. */
export const isSameStockIn = (saved: StockInApplyItem, body: StockInBody): boolean =>
  saved.status !== applyStatus.revoked &&
  saved.courier_no === body.courier_no.join(',') &&
  isSameId(saved.supplier_id, body.supplier_id) &&
  saved.detail_list.length === body.detail_list.length &&
  body.detail_list.every(({ user_sku_id }) =>
    saved.detail_list.some((line) => isSameId(line.user_sku_id, user_sku_id)),
  )
