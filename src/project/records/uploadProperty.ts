/** A platform's categories and their properties, in the one form that all platforms are converted to. */
import { optional, read, type Fields } from '@/common/shape'
import type { Id } from './common'

export const propertyKind = {
  /** The platform has it, the form can't edit it. */
  unknown: 0,
  text: 1,
  single: 2,
  multiple: 3,
  /** With a unit. */
  number: 4,
  date: 5,
  /** Materials with their percentages. */
  materials: 6,
  /** One value of two levels. */
  cascade: 7,
  /** Several numbers joined by an operator. */
  range: 8,
} as const
export type PropertyKind = (typeof propertyKind)[keyof typeof propertyKind]

export interface PropertyValue {
  name: string
  value_id: Id
  /** What is sent; only on Douyin it differs from `value_id`. */
  value: Id
  /** The parent's values under which it is allowed; none: always. */
  parent_value?: Id[]
  /** Ticked, in a multiple choice or among materials. */
  isSelect?: boolean
  /** A material that takes no percentage. */
  disableContent?: boolean
  /** A material's percentage. */
  content?: string | number
  /** The second level of a cascade, and its way back. */
  children_values?: PropertyValue[]
  parent_id?: Id
  parent_name?: string
}

export interface ShowCondition {
  parent_property_id: Id
  parent_property_value: Id[]
}

export interface PropertyFields {
  property_id: Id
  property_name: string
  property_required: boolean
  property_values: PropertyValue[]
  property_unit: string
  property_units: string[]
  select_max_num: number
  /** The user may add a value to the list. */
  select_custom: boolean
  /** The longest text; 0 for no limit. */
  input_max_num: number
  input_type: '' | 'number' | 'float'
  /** A range: its format, its slots and what stands between them. */
  input_format?: string
  input_values?: { title: string; value: string }[]
  input_operator?: string
  date_format?: 'yyyy' | 'yyyy-MM' | 'yyyy-MM-dd'
  property_tips?: string
  /** Other properties depend on its value. */
  has_children: boolean
  /** Not empty: it is a child, shown only while all of these hold. */
  show_condition: ShowCondition[]
  /** Of a child: the values that its parent's present value allows. */
  condition_values: PropertyValue[]
  /** Douyin only. */
  measure_templates?: {
    template_id: Id
    value_modules: {
      input_type: string
      module_id: Id
      prefix: string
      suffix: string
      unit: { unit_id: Id; unit_name: string }
    }[]
  }
  /** JD only. */
  property_cstore?: boolean
  /** A hidden property is neither demanded nor sent. */
  show: boolean
}

export interface TypedProperty extends PropertyFields {
  property_type: 0 | 1 | 4 | 8
  property_value: string
}

export interface DateProperty extends PropertyFields {
  property_type: 5
  /** A year alone is a number. */
  property_value: string | number
}

export interface ChoiceProperty extends PropertyFields {
  property_type: 2 | 7
  property_value: PropertyValue | undefined
}

export interface ListProperty extends PropertyFields {
  property_type: 3 | 6
  property_value: PropertyValue[]
}

export type PropertyItem = TypedProperty | DateProperty | ChoiceProperty | ListProperty

/** The lists hold the same records, each child behind its parent. */
export interface PropertyList {
  /** `required_list`, then `other_list`. */
  list: PropertyItem[]
  /** The required properties that are shown, and how many of them are filled. */
  require_total: number
  require_count: number
  required_list: PropertyItem[]
  other_list: PropertyItem[]
  children_list: PropertyItem[]
  /** Stands in no list: each shop has its own brand. */
  brand_property?: PropertyItem
  material_quality_property?: PropertyItem
}

/** As other clients store a material. */
export interface StoredMaterial {
  material_prop_name?: { value: string }
  material_prop_content?: { value: string | number }
}

export interface TemplateEntry {
  attr_name: string
  value: string | number | (string | StoredMaterial)[]
}

/** Property values that the user keeps for a category. */
export interface CategoryTemplate {
  id: Id
  template_name: string
  update_time?: string
  data: TemplateEntry[]
}

export const categoryTemplateShape: Fields<CategoryTemplate> = {
  template_name: 'text',
  update_time: 'text',
  data: [
    {
      attr_name: 'text',
      value: (value) =>
        Array.isArray(value)
          ? value.filter(Boolean)
          : typeof value === 'number'
            ? value
            : String(value ?? ''),
    },
  ],
}

/** A node of a platform's category tree; one without children is a leaf. */
export interface PlatformCategory {
  id: Id
  p_id: Id
  /** Its text in a list, and in a path. */
  name: string
  cate_name: string
  is_last?: number
  children?: PlatformCategory[]
}

export const platformCategoryShape: Fields<PlatformCategory> = {
  name: 'text',
  cate_name: 'text',
  is_last: 'number',
  children: optional((nodes) => read<PlatformCategory[]>(nodes, [platformCategoryShape])),
}

/** What a category chooser answers. */
export interface ChosenCategory {
  id: Id
  path: string
  /** The ids from the root down to it. */
  ids: Id[]
}

export const isChild = (property: PropertyItem): boolean => property.show_condition.length > 0

/** The values that may be chosen now. */
export const allowedValues = (property: PropertyItem): PropertyValue[] =>
  isChild(property) ? property.condition_values : property.property_values

export function hasValue({ property_type: kind, property_value: value }: PropertyItem): boolean {
  // A number's field keeps a lone point, since digits may follow.
  if (kind === propertyKind.number && value === '.') return false
  return Array.isArray(value) ? value.length > 0 : value !== undefined && value !== ''
}

/** Whether it counts in "必填 2 / 5". */
export function isFilled(property: PropertyItem): boolean {
  const kind = property.property_type
  if (kind === propertyKind.unknown || kind === propertyKind.range) return false
  const needsUnit = kind === propertyKind.number && property.property_units.length > 0
  return hasValue(property) && (!needsUnit || property.property_unit !== '')
}
