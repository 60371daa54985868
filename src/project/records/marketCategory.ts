/** What a category of the market asks of warehouse goods. */
import { optional, type Fields } from '@/common/shape'
import type { Id } from './common'

/** A value to choose or, for materials, a field of which one lists them. */
export interface MarketAttributeValue {
  attr_value: string
  value_id: Id
  id?: string
  options?: { option: { displayName: string; value: Id }[] }
}

export interface MarketAttribute {
  id: Id
  attr_name: string
  /** "text", "select", "multiComplex" for materials, or empty for a multiple choice. */
  type: string
  required: number
  values: MarketAttributeValue[]
}

export interface MarketSpec {
  id: Id
  spec_name: string
  is_upload_image: number
  spec_value_group_list: {
    id: Id
    title: string
    /** `color_number` is empty for a value that is no colour. */
    children: { id: Id; title: string; color_number: string }[]
  }[]
}

export interface MarketCategoryRules {
  attrs: MarketAttribute[]
  specs: MarketSpec[]
}

export const marketCategoryRulesShape: Fields<MarketCategoryRules> = {
  attrs: [
    {
      attr_name: 'text',
      type: 'text',
      required: 'number',
      values: [{ attr_value: 'text', id: 'text', options: optional({ option: [{ displayName: 'text' }] }) }],
    },
  ],
  specs: [
    {
      spec_name: 'text',
      is_upload_image: 'number',
      spec_value_group_list: [{ title: 'text', children: [{ title: 'text', color_number: 'text' }] }],
    },
  ],
}
