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
  /** Its line in the application that is being changed. */
  saved?: StockInDetail
  /** The goods have it no more. */
  isDeleted?: boolean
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
}

export const newForm = (): StockInForm => ({
  couriers: [{ no: '' }],
  note: '',
  priceType: priceType.perSku,
  total: 0,
})

export const formOf = (saved: StockInApplyItem): StockInForm => ({
  couriers: saved.courier_no.split(',').map((no) => ({ no })),
  note: saved.apply_note,
  priceType: saved.shop_total_price_type === priceType.batch ? priceType.batch : priceType.perSku,
  total: toAmount(saved.shop_total_price),
})

/** In the order of their first lines. */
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

/**
 * Newly picked goods have all their SKUs ticked, those of a saved application the ones that it holds. Its lines for
 * SKUs that are gone come first: the user decides what becomes of their pieces.
 */
export function skusOf(
  skus: readonly Pick<WarehouseSku, 'sku_id' | 'sku_code' | 'price'>[],
  saved?: readonly StockInDetail[],
): StockInSku[] {
  const linesOf = (sku_id: Id) => saved?.filter(({ user_sku_id }) => isSameId(user_sku_id, sku_id)) ?? []
  const isGone = ({ user_sku_id }: StockInDetail) => !skus.some(({ sku_id }) => isSameId(sku_id, user_sku_id))
  const gone = saved?.filter(isGone) ?? []
  return [
    ...gone.map((line) =>
      savedSku(line, { sku_id: line.user_sku_id, sku_code: '规格已删除', isDeleted: true }),
    ),
    ...skus.flatMap(({ sku_id, sku_code, price }): StockInSku[] => {
      const lines = linesOf(sku_id)
      if (lines.length > 0) return lines.map((line) => savedSku(line, { sku_id, sku_code }))
      const amounts = { apply_num: 0, shop_price: price ?? 0, shop_total_price: 0 }
      return [{ sku_id, sku_code, checked: !saved, storeType: skuPricing.unit, ...amounts }]
    }),
  ]
}

export const checkedSkus = (line: StockInGoodsLine): StockInSku[] =>
  line.sku_list.filter((sku) => sku.checked)

export const holdsDeleted = (line: StockInGoodsLine): boolean =>
  checkedSkus(line).some(({ isDeleted }) => isDeleted)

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
  if (lines.some(({ state }) => state === 'loading')) return '商品加载中，请稍候！'
  return lines.some(holdsDeleted) ? '有商品规格已删除，请先取消勾选！' : ''
}

/** By the SKU's own pricing, whatever the application's price type. */
function amountsOf({ storeType, saved, ...typed }: StockInSku): StockInAmounts {
  if (storeType === skuPricing.unit)
    return { apply_num: typed.apply_num, shop_price: toAmount(typed.shop_price), shop_total_price: 0 }
  // Elsewhere a total may have been saved with its pieces, which this form doesn't show.
  const { apply_num = 0, shop_price = 0 } = saved && pricingOf(saved) === storeType ? saved : {}
  return { apply_num, shop_price, shop_total_price: typed.shop_total_price }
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
