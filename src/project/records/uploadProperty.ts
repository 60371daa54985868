/** The categories of the platforms and their properties. Each platform's own records are converted to these. */
import { optional, read, type Fields } from '@/common/shape'
import type { Id } from './common'

export const propertyKind = {
  /** A kind that the form can't edit. */
  unknown: 0,
  text: 1,
  single: 2,
  multiple: 3,
  /** A number with a unit. */
  number: 4,
  date: 5,
  /** Materials with their percentages. */
  materials: 6,
  /** One value, chosen in two steps. */
  cascade: 7,
  /** Several numbers joined by an operator. */
  range: 8,
} as const
export type PropertyKind = (typeof propertyKind)[keyof typeof propertyKind]

/** A value that a property offers. */
export interface PropertyValue {
  name: string
  value_id: Id
  /** What is sent: the same as `value_id`, except on Douyin. */
  value: Id
  /** The values of the parent property with which it can be chosen; empty or missing: with all. */
  parent_value?: Id[]
  /** Ticked in a multiple choice or in a list of materials. */
  isSelect?: boolean
  /** A material without a percentage. */
  disableContent?: boolean
  /** A material's percentage. */
  content?: string | number
  /** Of a `cascade`: the values of the second step, each with the value of the first one to which it belongs. */
  children_values?: PropertyValue[]
  parent_id?: Id
  parent_name?: string
}

/** True while the parent property has one of these values. */
export interface ShowCondition {
  parent_property_id: Id
  parent_property_value: Id[]
}

/** What all kinds of properties have in common. */
export interface PropertyFields {
  property_id: Id
  property_name: string
  property_required: boolean
  property_values: PropertyValue[]
  /** The chosen unit, one of `property_units`. */
  property_unit: string
  property_units: string[]
  /** How many values can be chosen. */
  select_max_num: number
  /** The user may add values to the list. */
  select_custom: boolean
  /** The greatest length of a text; 0: no limit. */
  input_max_num: number
  input_type: '' | 'number' | 'float'
  /** Of a `range`: its format, the numbers to enter, and the operator between them. */
  input_format?: string
  input_values?: { title: string; value: string }[]
  input_operator?: string
  date_format?: 'yyyy' | 'yyyy-MM' | 'yyyy-MM-dd'
  property_tips?: string
  /** Other properties depend on its value. */
  has_children: boolean
  /** If there are any, the property is a child of others, and shown only while all conditions are true. */
  show_condition: ShowCondition[]
  /** Of a child: the values that go with the present value of its parent. */
  condition_values: PropertyValue[]
  /** Only on Douyin: how values with units are sent. */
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
  /** Only on JD: small shops send no other properties than those with this mark. */
  property_cstore?: boolean
  /** Hidden properties are neither required nor sent. */
  show: boolean
}

export interface TypedProperty extends PropertyFields {
  property_type: (typeof propertyKind)['unknown' | 'text' | 'number' | 'range']
  property_value: string
}

export interface DateProperty extends PropertyFields {
  property_type: typeof propertyKind.date
  /** A year alone is a number. */
  property_value: string | number
}

export interface ChoiceProperty extends PropertyFields {
  property_type: (typeof propertyKind)['single' | 'cascade']
  property_value: PropertyValue | undefined
}

export interface ListProperty extends PropertyFields {
  property_type: (typeof propertyKind)['multiple' | 'materials']
  property_value: PropertyValue[]
}

export type PropertyItem = TypedProperty | DateProperty | ChoiceProperty | ListProperty

/** The properties of a category. The lists share their records; children follow their parent. */
export interface PropertyList {
  /** `required_list`, then `other_list`. */
  list: PropertyItem[]
  /** The number of required properties that are shown, and how many of them are filled in. */
  require_total: number
  require_count: number
  required_list: PropertyItem[]
  other_list: PropertyItem[]
  children_list: PropertyItem[]
  /** In none of the lists, since each shop has its own brand. */
  brand_property?: PropertyItem
  material_quality_property?: PropertyItem
}

/** A material as other clients save it in a template. */
export interface StoredMaterial {
  material_prop_name?: { value: string }
  material_prop_content?: { value: string | number }
}

export interface TemplateEntry {
  attr_name: string
  value: string | number | (string | StoredMaterial)[]
}

/** Property values that the user has saved for a category. */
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

/** A category of a platform, with its subcategories. */
export interface PlatformCategory {
  id: Id
  p_id: Id
  /** How lists show it; a path has the `cate_name`. */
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

/** The result of choosing a category. */
export interface ChosenCategory {
  id: Id
  path: string
  /** The ids of its parents from the top, then its own. */
  ids: Id[]
}

export const isChild = (property: PropertyItem): boolean => property.show_condition.length > 0

/** The values that can be chosen at present. */
export const allowedValues = (property: PropertyItem): PropertyValue[] =>
  isChild(property) ? property.condition_values : property.property_values

export function hasValue({ property_type: kind, property_value: value }: PropertyItem): boolean {
  // The input for numbers allows a single point, since digits may follow.
  if (kind === propertyKind.number && value === '.') return false
  return Array.isArray(value) ? value.length > 0 : value !== undefined && value !== ''
}

/** Whether the property counts as filled in: the 2 in "必填 2 / 5". */
export function isFilled(property: PropertyItem): boolean {
  const kind = property.property_type
  if (kind === propertyKind.unknown || kind === propertyKind.range) return false
  const needsUnit = kind === propertyKind.number && property.property_units.length > 0
  return hasValue(property) && (!needsUnit || property.property_unit !== '')
}
