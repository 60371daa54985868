/** Setting prices and stock, for one SKU or for all that some spec values combine to. */
import { compare, isPrice } from '@/common/money'
import type { UploadSku } from '@/project/records/upload'

export interface SkuPriceNames {
  /** What the sale price is called. */
  skuPriceText?: string
  /** There is a group price too. */
  discount?: boolean
}

export const SALE_PRICE = '销售价'

export interface SkuForm {
  price: string
  d_price: string
  store_count: string
  sku_code: string
}

/** Without a stock, the SKUs keep theirs. */
export type SkuValues = Pick<UploadSku, 'sku_price' | 'sku_d_price'> & Partial<Pick<UploadSku, 'store_count'>>

function priceFault(text: string, name: string): string {
  if (!/\d/.test(text)) return `请输入${name}！`
  return isPrice(text) ? '' : `${name}不能为0！`
}

export function skuFormFault(form: SkuForm, { skuPriceText = SALE_PRICE, discount }: SkuPriceNames): string {
  const fault = priceFault(form.price, skuPriceText)
  if (fault || !discount) return fault
  const isBelow = compare(form.d_price, form.price) < 0
  return priceFault(form.d_price, '拼单价') || (isBelow ? '' : `${skuPriceText}必须大于拼单价！`)
}

export interface SpecChoice {
  spec_name: string
  values: string[]
  chosen: string[]
}

export const isWhole = ({ values, chosen }: SpecChoice): boolean => chosen.length === values.length

export function describeChoice(choice: SpecChoice): string {
  if (isWhole(choice)) return '全部'
  const chosen = choice.values.filter((value) => choice.chosen.includes(value))
  return chosen.slice(0, 2).join('、') + (chosen.length > 2 ? `等${chosen.length}个规格值` : '')
}

export const skusOf = (skus: UploadSku[], choices: SpecChoice[]): UploadSku[] =>
  skus.filter((sku) =>
    choices.every(
      (choice, index) => isWhole(choice) || choice.chosen.includes(sku.specs[index]?.value ?? ''),
    ),
  )

/** What the last check found of a SKU no longer holds once it has new values. */
export function setSkuValues(sku: UploadSku, values: SkuValues): void {
  Object.assign(sku, values, { status: '' })
}
