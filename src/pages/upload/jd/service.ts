import type { Id } from '@/project/records/common'
import type { JdSpecRule } from '@/project/records/jingdong'
import type { ServiceOption, ShopPlan, UploadRules, UploadShop } from '@/project/records/upload'
import type { UploadForm } from '../common/form'
import { serviceOption } from '../common/services'

export interface JdService {
  ware_status: ServiceOption<number>
  supply_7day_return: ServiceOption<number>
}

export interface JdShop extends UploadShop {
  /** The type of shop; 2 for a small one. */
  main_account_id?: Id
  /** The loaded delivery promises by category. */
  promise_list: Record<Id, ShopPlan[] | undefined>
  /** The chosen delivery promise; 0 for none. */
  promise_id: Id
  promise_name: string
}

export interface JdCategoryRules {
  product_spec_rule: JdSpecRule
}

export type JdForm = UploadForm<JdService, JdShop, UploadRules & JdCategoryRules>

export const createService = (): JdService => ({
  ware_status: serviceOption(8, { 待上架: 1, 已上架: 8 }),
  supply_7day_return: serviceOption(1, { 不支持: 0, 支持: 1 }),
})
