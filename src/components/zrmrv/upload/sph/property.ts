/*
 * Turns attributes into property items. The type is used twice: `_unit` in it sends the entries to
 * the units instead of the values, and then it selects the kind.
 */
import { propertyKind, type PropertyItem } from '@/project/records/upload'
import type { SphAttribute } from '@/project/records/wechatShop'
import { createProperty, createValue } from '../common/property'

const MOST_CHOICES = 5

/** `value` lists the choices or units, separated by ";". With `keepsBlanks`, empty ones are kept. */
export function convertAttribute(
  { id, name, _required, type_v2: type, value }: SphAttribute,
  { keepsBlanks = false } = {},
): PropertyItem {
  // Splitting an empty text gives one empty entry, which both modes drop. For "a;;b", keeping
  // blanks gives three entries, otherwise two.
  const entries = value.split(';').filter((entry) => (keepsBlanks ? value !== '' : entry.trim()))
  const fields = {
    property_id: id,
    property_name: name,
    property_required: Boolean(_required),
    ...(type.includes('_unit')
      ? { property_units: entries, property_unit: entries[0] ?? '' }
      : { property_values: entries.map((entry) => createValue(entry, entry)) }),
  }

  if (type === 'string') return createProperty(propertyKind.text, fields)
  if (type === 'select_one') return createProperty(propertyKind.single, { ...fields, select_max_num: 1 })
  if (type === 'select_many')
    return createProperty(propertyKind.multiple, { ...fields, select_max_num: MOST_CHOICES })
  // `includes` also covers the variants with a unit, such as `integer_unit`.
  if (type.includes('integer'))
    return createProperty(propertyKind.number, { ...fields, input_type: 'number' })
  if (type.includes('decimal4'))
    return createProperty(propertyKind.number, { ...fields, input_type: 'float' })
  return createProperty(propertyKind.unknown, fields)
}

/**
 * The arrow function keeps the index that `map` passes from arriving as the options.
 */
export const createCategoryProperties = (raws: SphAttribute[]): PropertyItem[] =>
  raws.map((raw) => convertAttribute(raw))
