/** Rules for replacing short goods in orders by other goods. */
import type { RequestError } from '@/common/errors'
import { add, subtract } from '@/common/money'
import { isSameId } from '@/project/records/common'
import type { SkuItem } from '@/project/records/goods'
import { exchangeDifference } from '@/project/records/orderRules'
import type { LackOrderItem, LackSkuItem } from '@/project/records/shortage'

export interface ReplacementLine extends LackOrderItem {
  sku_img?: string
  /** The SKU that replaces the short one. */
  reset_sku?: SkuItem
  isSelect?: boolean
  /** Why the last attempt failed. */
  error?: RequestError
}

export const skuWithSpec = (skus: SkuItem[], spec: string): SkuItem | undefined =>
  skus.find(({ key_name }) => key_name === spec)

/** In yuan; below 0 the user gets money back. A stall's discount doesn't apply to replacements. */
export function differenceOf(line: ReplacementLine): number {
  if (!line.reset_sku) return 0
  const { price, additional_price } = line.reset_sku
  return exchangeDifference(line, { price, additional_price })
}

export function validateBatch(batch: ReplacementLine[]): string {
  if (batch.some((line) => !line.reset_sku)) return '请先选择订单换款商品规格！'
  return batch.length ? '' : '请先选择要换款的订单！'
}

export const batchQuestion = (batch: ReplacementLine[]): string =>
  `当前共需换款 ${batch.length} 单，总差价 ${add(...batch.map(differenceOf))} 元。您是否确定进行批量换款?\n\n` +
  ' 差价将根据订单实际情况通过钱包余额进行多退少补，请保证用户钱包余额充足。'

/** The short SKUs after `line` was changed. */
export const stillShort = (skus: LackSkuItem[], line: LackOrderItem): LackSkuItem[] =>
  skus.flatMap((sku) => {
    if (!isSameId(sku.sku_id, line.sku_id)) return sku
    const product_count = subtract(sku.product_count, line.product_count)
    return product_count > 0 ? { ...sku, product_count } : []
  })
