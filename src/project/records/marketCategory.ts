/** The properties and specs that a category of the market demands of warehouse goods. */
import { optional, type Fields } from '@/common/shape'
import type { Id } from './common'

/** A value to choose. For materials, a part of the property: the one with `options` lists the materials. */
interface MarketAttributeValue {
  attr_value: string
  value_id: Id
  id?: string
  options?: { option: { displayName: string; value: Id }[] }
}

export interface MarketAttribute {
  id: Id
  attr_name: string
  /** "text", "select", "multiComplex" for materials, or '' for a multiple choice. */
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
    /** `color_number` is '' for values that aren't colours. */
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
