import type { ProductSpecRule, ServiceOption, UploadRules, UploadShop } from '@/project/records/upload'
import type { UploadForm } from '../common/form'
import { serviceOption } from '../common/services'

export interface SphService {
  start_sale_type: ServiceOption<number>
  supply_7day_return: ServiceOption<number>
}

/** The rules that each category has anew. */
export interface SphCategoryRules {
  product_spec_rule: ProductSpecRule
  /** True: returns within seven days can't be declined. */
  service_rule: { supply_7day_return: boolean }
}

export type SphForm = UploadForm<SphService, UploadShop, UploadRules & SphCategoryRules>

const TAKES_RETURNS = 1

/** The former choice stays if the category offers it. */
export function returnsOption(compulsory: boolean, former = TAKES_RETURNS): ServiceOption<number> {
  const choices = { ...(!compulsory && { 不支持: 0 }), 支持: TAKES_RETURNS, '支持(定制商品除外)': 2 }
  return serviceOption(Object.values(choices).includes(former) ? former : TAKES_RETURNS, choices)
}

export const createService = (): SphService => ({
  start_sale_type: serviceOption(1, { 不上架: 0, 立即上架: 1 }),
  supply_7day_return: returnsOption(true),
})
