import { isSameId } from '@/project/records/common'
import { fieldOf, isRequired, ruleOf, type TbField, type TbInput } from '@/project/records/taobao'
import {
  propertyKind,
  type PropertyFields,
  type PropertyItem,
  type PropertyValue,
} from '@/project/records/upload'
import { createProperty } from '../common/property'

/** How many values may be chosen if the category doesn't say. */
const DEFAULT_CHOICES = 5
const DEFAULT_MATERIALS = 7
const DATE_FORMATS: Record<string, PropertyFields['date_format']> = { 年: 'yyyy', 年月日: 'yyyy-MM-dd' }

const valuesOf = ({ options }: TbField): PropertyValue[] =>
  options.map(({ displayName, value }) => ({ name: displayName, value_id: value, value }))

const limitOf = (field: TbField, rule: string): number => Number(ruleOf(field, rule)?.value) || 0

/**
 * The text fields of a property that has several, such as a range. In the platform's format, an item of the type
 * `input` is a field, and the item before it is its title. Inputs without any text before them are left out.
 */
function rangeOf({ format }: TbInput) {
  return {
    input_format: format.map(({ text }) => text).join(''),
    input_operator: format.findLast(({ type }) => type === 'operator')?.text ?? '',
    input_values: format.flatMap(({ type }, position) =>
      type === 'input' && position > 0 && format.slice(0, position + 1).some(({ text }) => text)
        ? [{ title: format[position - 1].text, value: '' }]
        : [],
    ),
  }
}

function materialsOf(field: TbField): PropertyValue[] {
  const names = fieldOf(field.fields, 'material_prop_name')
  const content = fieldOf(field.fields, 'material_prop_content')
  if (!names) throw new Error(`The property ${field.id} names no materials`)
  const withoutPercentage = ((content && ruleOf(content, 'disableRule'))?.depends ?? [])
    .filter(({ fieldId }) => fieldId === names.id)
    .map(({ value }) => {
      const name = names.options.find((option) => isSameId(option.value, value))?.displayName ?? value
      return { name, value_id: value, value, disableContent: true, content: '' }
    })
  // Each material only once: one that is in the list twice would be chosen, and sent, twice.
  const withPercentage = valuesOf(names)
    .filter(({ value }) => !withoutPercentage.some((other) => isSameId(other.value, value)))
    .map((value) => ({ ...value, disableContent: false, content: '' }))
  return [...withPercentage, ...withoutPercentage]
}

function inputTypeOf({ precision }: TbInput): PropertyFields['input_type'] {
  if (precision === undefined) return ''
  return precision > 0 ? 'float' : 'number'
}

export function convertField(field: TbField): PropertyItem {
  const { unit, subtype, tip } = field.input
  const most = limitOf(field, 'maxInputNumRule')
  const fields = {
    property_id: field.id,
    property_name: field.name,
    property_required: isRequired(field),
    property_values: valuesOf(field),
    property_unit: unit,
    property_units: unit ? [unit] : [],
    property_tips: tip,
    input_max_num: limitOf(field, 'maxLengthRule'),
    input_type: inputTypeOf(field.input),
    has_children: ruleOf(field, 'devTipRule') !== undefined,
    ...rangeOf(field.input),
  }

  switch (field.type) {
    case 'input':
      if (!unit) return createProperty(propertyKind.text, fields)
      if (subtype === 'date')
        return createProperty(propertyKind.date, { ...fields, date_format: DATE_FORMATS[unit] ?? 'yyyy-MM' })
      return createProperty(fields.input_format ? propertyKind.range : propertyKind.number, fields)
    case 'singleCheck':
      return createProperty(propertyKind.single, { ...fields, select_max_num: 1 })
    case 'multiCheck':
      return createProperty(propertyKind.multiple, { ...fields, select_max_num: most || DEFAULT_CHOICES })
    case 'multiComplex':
      return createProperty(propertyKind.materials, {
        ...fields,
        property_values: materialsOf(field),
        select_max_num: most || DEFAULT_MATERIALS,
        property_tips: `最多设置${most || DEFAULT_MATERIALS}个`,
      })
    default:
      return createProperty(propertyKind.unknown, fields)
  }
}

/** A field that can't be converted is logged and left out. */
export const createCategoryProperties = (fields: TbField[]): PropertyItem[] =>
  fields.flatMap((field) => {
    try {
      return convertField(field)
    } catch (error) {
      console.error(error)
      return []
    }
  })
