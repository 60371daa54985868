import type { Id } from '@/project/records/common'
import type { DySpecRule, RectifyRule, SizeChartRule } from '@/project/records/douyin'
import type { SizeTemplate } from '@/project/records/shopSettings'
import type { ServiceOption, UploadRules, UploadShop } from '@/project/records/upload'
import type { UploadForm } from '../common/form'
import { serviceOption } from '../common/services'

export interface DyService {
  reduce_type: ServiceOption<number>
  supply_7day_return: ServiceOption<number>
  presell_type: ServiceOption<number>
  delivery_delay_day: ServiceOption<number>
  start_sale_type: ServiceOption<number>
  pay_type: ServiceOption<number>
  /** In the format "yyyy-MM-dd 00:00:00". */
  presell_end_time: string
  /** Days from the end of the presale to shipping. */
  presell_delay: number
  /** Numbers of pieces; 0 for no limit. The first two need a `limit_per_buyer` that is at least as large. */
  order_limit: { minimum_per_order: number; maximum_per_order: number; limit_per_buyer: number }
}

export interface DyShop extends UploadShop {
  audit_auto_rectify_rule?: RectifyRule
  /** The chosen size chart; empty for none. */
  size_info_template_id: Id
  size_info_template_name: string
  /** The shop's size charts. Undefined until they are loaded. */
  size_info_template_list?: SizeTemplate[]
  /** Phone number of the customer service. */
  server_mobile: string
}

/** The rules that differ from category to category. */
export interface DyCategoryRules {
  product_spec_rule: DySpecRule
  component_template_rule: SizeChartRule
}

export type DyForm = UploadForm<DyService, DyShop, UploadRules & DyCategoryRules>

/** The id of the brand "无", which stands for none. */
export const NO_BRAND = '596120136'

export const presellDelay = { min: 2, max: 15 }

export const isPresale = ({ presell_type }: DyService): boolean => presell_type.value === 1

export const createService = (): DyService => ({
  reduce_type: serviceOption(1, { 下单减库存: 1, 付款减库存: 2 }),
  supply_7day_return: serviceOption(1, { 不支持: 0, 支持: 1, '支持（拆封后不支持）': 2 }),
  presell_type: serviceOption(0, { 现货发货: 0, 预售发货: 1, 阶梯发货: 2 }),
  delivery_delay_day: serviceOption(2, { 当日发: 999, 次日发: 1, '48小时': 2 }),
  start_sale_type: serviceOption(0, { 立即上架: 0, 放入仓库: 1 }),
  pay_type: serviceOption(1, { 货到付款: 0, 在线支付: 1, '货到付款 + 在线支付': 2 }),
  presell_end_time: '',
  presell_delay: presellDelay.min,
  order_limit: { minimum_per_order: 0, maximum_per_order: 0, limit_per_buyer: 0 },
})
