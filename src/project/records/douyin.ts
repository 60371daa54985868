/** What Douyin sends about a category and a shop, and a product as it is sent to Douyin. */
import { optional, type Fields } from '@/common/shape'
import type { Id } from './common'
import type { ProductSpecRule } from './uploadSpec'

/** An input of a property that takes a number with a unit, or a material with its percentage. */
interface DyValueModule {
  /** "enum_diy" takes a material's name, "input" a number. */
  input_type: string
  module_id: Id
  prefix: string
  suffix: string
  units: { unit_id: Id; unit_name: string }[]
}

export interface DyProperty {
  property_id: Id
  property_name: string
  required?: boolean
  /** "text", "select", "multi_select", "measure" or "multi_value_measure". */
  type: string
  options?: { name: string; value_id: Id; value: Id }[]
  multi_select_max?: number
  /** Only the first one is used. */
  measure_templates?: { template_id: Id; value_modules: DyValueModule[] }[]
}

/** `type` of a property for materials with their percentages. */
export const DY_MATERIALS = 'multi_value_measure'

export const dyPropertyShape: Fields<DyProperty> = {
  property_name: 'text',
  required: 'flag',
  type: 'text',
  options: [{ name: 'text' }],
  multi_select_max: 'number',
  measure_templates: [
    {
      value_modules: [{ input_type: 'text', prefix: 'text', suffix: 'text', units: [{ unit_name: 'text' }] }],
    },
  ],
}

export interface DySaleProperty {
  sell_property_id: Id
  sell_property_name: string
  is_required: boolean
  support_diy: boolean
  value_display_style: string
  property_values: {
    sell_property_value_id: Id
    sell_property_value_name: string
    value_pic?: { pic_type: string; pic_value: string } | null
  }[]
}

export interface DySpecRule extends ProductSpecRule {
  required_spec_details: DySaleProperty[]
}

export interface SizeChartRule {
  /** The category uses size charts. */
  is_show: boolean
  must_input: boolean
  /** The kind of chart that the category takes: `type` of a `sizeChartKinds` entry. */
  support_template_sub_type: string
}

export interface DyProductRule {
  component_template_rule: SizeChartRule
  product_spec_rule: Pick<DySpecRule, 'max_spec_num_limit' | 'support_property_diy' | 'required_spec_details'>
}

export const dyProductRuleShape: Fields<DyProductRule> = {
  component_template_rule: { is_show: 'flag', must_input: 'flag', support_template_sub_type: 'text' },
  product_spec_rule: {
    max_spec_num_limit: 'number',
    support_property_diy: 'flag',
    required_spec_details: [
      {
        sell_property_name: 'text',
        is_required: 'flag',
        support_diy: 'flag',
        value_display_style: 'text',
        property_values: [
          { sell_property_value_name: 'text', value_pic: optional({ pic_type: 'text', pic_value: 'text' }) },
        ],
      },
    ],
  },
}

export const sizeChartKinds = [
  { type: 'clothing', title: '服饰' },
  { type: 'undies', title: '内衣' },
  { type: 'shoes', title: '鞋靴' },
  { type: 'children_clothing', title: '童装' },
]

export const sizeChartKindName = (kind: string): string =>
  kind && (sizeChartKinds.find(({ type }) => type === kind)?.title ?? '未知')

/** Whether the shop allows Douyin to correct its products. */
export interface RectifyRule {
  is_grant: boolean
  ungranted_reason?: Id
}

export const rectifyRuleShape: Fields<RectifyRule> = { is_grant: 'flag' }

export const grantAnswer = { agree: 1, refuse: 2, later: 3 } as const
export type GrantAnswer = (typeof grantAnswer)[keyof typeof grantAnswer]

export const categoryLevels = ['first', 'second', 'third', 'fourth'] as const
type Level = (typeof categoryLevels)[number]

/** A category with its parents. Levels that it doesn't have are missing, or have the id 0. */
export type PredictedCategory = Partial<Record<`${Level}_cid`, Id> & Record<`${Level}_cname`, string>>

export const predictedCategoryShape: Fields<PredictedCategory> = {
  first_cname: 'text',
  second_cname: 'text',
  third_cname: 'text',
  fourth_cname: 'text',
}

export interface DyPrediction {
  recommend_id?: Id
  categoryDetails: { category_detail: PredictedCategory }[]
}

interface DyMeasureValue {
  module_id: Id
  unit_id: Id
  unit_name: string
  prefix: string
  suffix: string
  value: string
}

export interface DyPropertyValue {
  /** 1: the user's own value. Materials with a percentage are sent as such. */
  diy_type: 0 | 1
  property_id?: Id
  property_name: string
  /** The id of the value in the platform's list; 0 if it isn't there. */
  value: Id
  name: string
  measure_info?: { template_id: Id; values: DyMeasureValue[] }
}

export interface DySku {
  spec_detail_name1: string | null
  spec_detail_name2: string | null
  spec_detail_name3: string | null
  /** Whole fen. */
  price: number
  stock_num: number
  code: string
  step_stock_num: 0
  supplier_id: null
  out_sku_id: null
}

/** Fields with "mrv_" hold the market's ids and pictures, the others those in the user's shop. */
export interface DyProduct {
  mrv_goods_id: Id
  mrv_goods_image_url: string[]
  mrv_image_desc_url: string[]
  mrv_sku_image_url: Record<string, string>
  shop_id: Id
  freight_id?: Id
  size_info_template_id: Id
  name: string
  standard_brand_id: Id
  mobile: string
  recommend_id: Id
  category_leaf_id: Id
  /** By property name. */
  attr_list: Record<string, Id | string[]>
  /** By property id. */
  property_list: Record<string, DyPropertyValue[]>
  pic_images: string[]
  description_images: string[]
  spec_pic_list: Record<string, string>
  material_video_id: string
  main_image_three_to_four: string
  white_back_ground_pic_url: string
  spec_list: Record<string, string[]>
  spec_prices: DySku[]
  outer_product_id: string
  commit: boolean
  supply_7day_return: number
  pay_type: number
  presell_type: number
  delivery_delay_day: number
  appoint_delivery_day: number
  presell_end_time: string
  presell_delay: number
  reduce_type: number
  start_sale_type: number
  minimum_per_order: number
  maximum_per_order: number
  limit_per_buyer: number
}
