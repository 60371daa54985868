/** What Pinduoduo demands in a category, with Pinduoduo's own field names. */
import { isNumber, toAmount, type Amount } from '@/common/money'
import { keyed, optional, type Fields } from '@/common/shape'
import type { Id } from './common'
import type { ProductSpecRule } from './uploadSpec'

export interface PddValue {
  value: string
  vid: Id
  parent_vids?: Id[]
  /** A colour's code. */
  extend_info?: string
  group?: { id: Id; name: string }
}

export interface PddProperty {
  ref_pid: Id
  name: string
  required?: boolean
  /** A spec, not a property. Its id as a spec is `parent_spec_id`. */
  is_sale?: boolean
  parent_spec_id?: Id
  values?: PddValue[]
  value_unit?: string[]
  /** How many values can be chosen; 0: the value is typed. */
  choose_max_num?: number
  property_value_type?: number
  max_value?: number | string
  show_condition?: { parent_ref_pid: Id; parent_vids: Id[] }[]
}

/** The price of two pieces in percent of the usual one: 95 is "9.5折". */
export interface TwoPiecesDiscountRule {
  min_two_pieces_discount: number
  max_two_pieces_discount: number
  recommend_two_pieces_discount: number
}

export interface PddCategoryRule {
  goods_properties_rule?: { properties: PddProperty[]; input_max_spec_num?: number }
  two_pieces_discount_rule?: Partial<TwoPiecesDiscountRule>
}

/** Reads a limit. If it is no number, it counts as missing, and the usual limit applies. */
const readLimit = (value: unknown): number | undefined =>
  isNumber(value as Amount) ? toAmount(value as Amount) : undefined

export const pddCategoryRuleShape: Fields<PddCategoryRule> = {
  goods_properties_rule: optional({
    input_max_spec_num: 'number',
    properties: [
      {
        name: 'text',
        required: 'flag',
        is_sale: 'flag',
        values: [{ value: 'text', parent_vids: [], extend_info: 'text', group: optional({ name: 'text' }) }],
        value_unit: ['text'],
        choose_max_num: 'number',
        property_value_type: 'number',
        show_condition: [{ parent_vids: [] }],
      },
    ],
  }),
  two_pieces_discount_rule: {
    min_two_pieces_discount: readLimit,
    max_two_pieces_discount: readLimit,
    recommend_two_pieces_discount: readLimit,
  },
}

interface PddSpecName {
  parent_spec_id: Id
  parent_spec_name: string
}

/** The specs of a category for which Pinduoduo defines none. */
export interface PddCustomSpecs {
  pt_goods_spec_list: PddSpecName[]
  /** The platform's spec for each spec of the market goods, by that spec's id. Only with `status` 1 there is one. */
  mrv_goods_spec_list: Record<string, { status: number; data?: PddSpecName }>
}

export const pddCustomSpecsShape: Fields<PddCustomSpecs> = {
  pt_goods_spec_list: [{ parent_spec_name: 'text' }],
  mrv_goods_spec_list: keyed({ status: 'number', data: optional({ parent_spec_name: 'text' }) }),
}

export interface PddSaleProperty extends PddSpecName {
  values: PddValue[]
}

export interface PddSpecRule extends ProductSpecRule {
  required_spec_details: PddSaleProperty[]
  custom_spec_result: PddCustomSpecs['mrv_goods_spec_list']
}
