import type { Id } from '@/project/records/common'
import type { TbField, TbOption, TbSpecRule } from '@/project/records/taobao'
import type { ServiceOption, TextRule, UploadRules, UploadShop } from '@/project/records/upload'
import type { UploadForm } from '../common/form'
import { serviceOption } from '../common/services'

export type TbService = Record<
  'start_time' | 'seven_day_optional' | 'warranty' | 'sell_promise' | 'sub_stock',
  ServiceOption<number>
>

/** The rules in a category's item schema. */
export interface SchemaRules {
  product_spec_rule: TbSpecRule
  /** Whether each SKU is sent with a title and a picture for the search. */
  product_sku_rule: { is_upload_sku_title: boolean; is_upload_sku_image: boolean }
  /** Undefined if the schema doesn't mention a size chart. */
  size_mapping_rule:
    { is_required: boolean; required_size_details: Pick<TbField, 'id' | 'type'>[] } | undefined
}

/** The rules that differ from category to category. */
export interface TbCategoryRules extends SchemaRules {
  /** Undefined if the category doesn't mention a certificate. */
  auth_ccc_code_rule: { is_required: boolean } | undefined
}

export interface TbShop extends UploadShop {
  /** Its options are the shop's own categories. Undefined until a schema was loaded. */
  category_rule?: TbField
  /** The shop's own categories that are ticked. */
  category_list: TbOption[]
  /** The rules by category. They don't depend on the brand, unlike the properties. */
  schemas: Record<Id, SchemaRules | undefined>
}

export type TbForm = UploadForm<
  TbService,
  TbShop,
  UploadRules & TbCategoryRules & { desc_text_rule: TextRule }
>

export const valuation = { weight: 1, volume: 3 } as const

/** The weight or volume that the shop's freight template needs, if any. */
export function freightMeasure({ template_valuation }: TbShop): { title: string; unit: string } | undefined {
  if (Number(template_valuation) === valuation.weight) return { title: '物流重量', unit: 'kg' }
  return Number(template_valuation) > 0 ? { title: '物流体积', unit: 'm³' } : undefined
}

const yesOrNo = (value: number) => serviceOption(value, { 否: 0, 是: 1 })

export const createService = (): TbService => ({
  start_time: serviceOption(0, { 立刻上架: 0, 放入仓库: 2 }),
  seven_day_optional: yesOrNo(1),
  warranty: yesOrNo(1),
  sell_promise: yesOrNo(0),
  sub_stock: serviceOption(0, { 付款减库存: 0, 拍下减库存: 1 }),
})
