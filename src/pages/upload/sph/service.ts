import type { ProductSpecRule, ServiceOption, UploadRules, UploadShop } from '@/project/records/upload'
import type { UploadForm } from '../common/form'
import { serviceOption } from '../common/services'

export interface SphService {
  start_sale_type: ServiceOption<number>
  supply_7day_return: ServiceOption<number>
}

/** The rules that differ from category to category. */
export interface SphCategoryRules {
  product_spec_rule: ProductSpecRule
  /** True if returns within seven days have to be accepted. */
  service_rule: { supply_7day_return: boolean }
}

export type SphForm = UploadForm<SphService, UploadShop, UploadRules & SphCategoryRules>

const ACCEPTS_RETURNS = 1

/** The options for returns. The present choice is kept if the category still allows it. */
export function returnsOption(isRequired: boolean, current = ACCEPTS_RETURNS): ServiceOption<number> {
  const choices = { ...(!isRequired && { 不支持: 0 }), 支持: ACCEPTS_RETURNS, '支持(定制商品除外)': 2 }
  return serviceOption(Object.values(choices).includes(current) ? current : ACCEPTS_RETURNS, choices)
}

export const createService = (): SphService => ({
  start_sale_type: serviceOption(1, { 不上架: 0, 立即上架: 1 }),
  supply_7day_return: returnsOption(true),
})
