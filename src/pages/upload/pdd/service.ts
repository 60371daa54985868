import { DAY_SECONDS } from '@/common/date'
import type { PddSpecRule, TwoPiecesDiscountRule } from '@/project/records/pinduoduo'
import type { ServiceOption, UploadRules, UploadShop } from '@/project/records/upload'
import type { UploadForm } from '../common/form'
import { serviceOption } from '../common/services'

export interface PddService {
  upload_mode: ServiceOption<number>
  shipment_limit_second: ServiceOption<number>
  is_refundable: ServiceOption<number>
  /** The service "假一赔十". */
  is_folt: ServiceOption<number>
  /** In grams. */
  weight: number
  order_limit: { customer_num: number; order_limit: number; buy_limit: number }
}

export interface PddShop extends UploadShop {
  /** The price of two pieces in percent of the usual one. Undefined until the category recommends one. */
  two_discount?: number
}

/** The rules that differ from category to category. */
export interface PddCategoryRules {
  product_spec_rule: PddSpecRule
  two_pieces_discount_rule: TwoPiecesDiscountRule
}

export type PddForm = UploadForm<PddService, PddShop, UploadRules & PddCategoryRules>

export const NO_LIMIT = 999999

const yesOrNo = () => serviceOption(1, { 否: 0, 是: 1 })

export const createService = (): PddService => ({
  upload_mode: serviceOption(1, { 立即上架: 1, 放入库存: 2 }),
  shipment_limit_second: serviceOption(2 * DAY_SECONDS, { '24小时': DAY_SECONDS, '48小时': 2 * DAY_SECONDS }),
  is_refundable: yesOrNo(),
  is_folt: yesOrNo(),
  weight: 0,
  order_limit: { customer_num: 2, order_limit: NO_LIMIT, buy_limit: NO_LIMIT },
})

export const usualWeight = (categoryPath: string): number => (categoryPath.includes('手机配件') ? 50 : 500)
