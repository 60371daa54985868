import type { ProductSpecRule, ServiceOption, UploadRules, UploadShop } from '@/project/records/upload'
import type { UploadForm } from '../common/form'
import { allowedOption, serviceOption } from '../common/services'

export interface SphService {
  start_sale_type: ServiceOption<number>
  /** What the user has chosen. The ticked shops decide whether it applies, see `returnsOption`. */
  supply_7day_return: number
}

/** The rules that differ from category to category. */
export interface SphCategoryRules {
  product_spec_rule: ProductSpecRule
  /** True if returns within seven days have to be accepted. */
  service_rule: { supply_7day_return: boolean }
}

export type SphForm = UploadForm<SphService, UploadShop, UploadRules & SphCategoryRules>

const ACCEPTS_RETURNS = 1

export function returnsOption({ serviceDatas, uploadRules }: SphForm): ServiceOption<number> {
  const isRequired = uploadRules.service_rule.supply_7day_return
  const choices = { ...(!isRequired && { 不支持: 0 }), 支持: ACCEPTS_RETURNS, '支持(定制商品除外)': 2 }
  return allowedOption(serviceOption(serviceDatas.supply_7day_return, choices))
}

export const createService = (): SphService => ({
  start_sale_type: serviceOption(1, { 不上架: 0, 立即上架: 1 }),
  supply_7day_return: ACCEPTS_RETURNS,
})
