/** Sets prices and stock, for one SKU or for all SKUs with certain spec values. */
import { compare, isPrice } from '@/common/money'
import type { UploadSku } from '@/project/records/upload'

export interface SkuPriceNames {
  /** The label of the sale price. */
  skuPriceText?: string
  /** There is also a group price. */
  discount?: boolean
}

export const SALE_PRICE = '销售价'

export interface SkuForm {
  price: string
  d_price: string
  store_count: string
  sku_code: string
}

/** Without `store_count`, the SKUs keep their stock. */
export type SkuValues = Pick<UploadSku, 'sku_price' | 'sku_d_price'> & Partial<Pick<UploadSku, 'store_count'>>

function validatePrice(text: string, name: string): string {
  if (!/\d/.test(text)) return `请输入${name}！`
  return isPrice(text) ? '' : `${name}不能为0！`
}

export function validateSkuForm(
  form: SkuForm,
  { skuPriceText = SALE_PRICE, discount }: SkuPriceNames,
): string {
  const error = validatePrice(form.price, skuPriceText)
  if (error || !discount) return error
  const isBelow = compare(form.d_price, form.price) < 0
  return validatePrice(form.d_price, '拼单价') || (isBelow ? '' : `${skuPriceText}必须大于拼单价！`)
}

/** Which values of a spec are chosen, when many SKUs are changed at once. */
export interface SpecChoice {
  spec_name: string
  values: string[]
  chosen: string[]
}

export const hasAllValues = ({ values, chosen }: SpecChoice): boolean => chosen.length === values.length

export function describeChoice(choice: SpecChoice): string {
  if (hasAllValues(choice)) return '全部'
  const chosen = choice.values.filter((value) => choice.chosen.includes(value))
  return chosen.slice(0, 2).join('、') + (chosen.length > 2 ? `等${chosen.length}个规格值` : '')
}

export const skusOf = (skus: UploadSku[], choices: SpecChoice[]): UploadSku[] =>
  skus.filter((sku) =>
    choices.every(
      (choice, index) => hasAllValues(choice) || choice.chosen.includes(sku.specs[index]?.value ?? ''),
    ),
  )

/** Also clears the status, since the result of the last check doesn't apply to the new values. */
export function setSkuValues(sku: UploadSku, values: SkuValues): void {
  Object.assign(sku, values, { status: '' })
}

/** Sets the same values for many SKUs, but no stock for those that the market can't deliver. Returns whether there are any. */
export function setSameValues(skus: UploadSku[], values: SkuValues): boolean {
  const soldOut = values.store_count ? skus.filter((sku) => sku.is_sold_out) : []
  for (const sku of skus) setSkuValues(sku, soldOut.includes(sku) ? { ...values, store_count: 0 } : values)
  return soldOut.length > 0
}
