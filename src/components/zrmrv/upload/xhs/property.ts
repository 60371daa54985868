/*
 * Turns category attributes into property items. The common fields are the same for every kind,
 * and `inputType` then selects the kind and the choice limit.
 */
import { propertyKind, type PropertyItem } from '@/project/records/upload'
import type { XhsAttribute } from '@/project/records/xiaohongshu'
import { createProperty, createValue } from '../common/property'

const inputType = { text: 0, single: 1, multiple: 2 }
/** How many values may be chosen if the category doesn't say. */
const DEFAULT_CHOICES = 3

function convert(raw: XhsAttribute): PropertyItem {
  // An attribute without `values_list` gets an empty list of values.
  const fields = {
    property_id: raw.id,
    property_name: raw.name,
    property_required: Boolean(raw.isRequired),
    property_values: (raw.values_list ?? []).map(({ valueId, valueName }) => createValue(valueName, valueId)),
  }

  switch (raw.inputType) {
    case inputType.text:
      return createProperty(propertyKind.text, fields)
    case inputType.single:
      return createProperty(propertyKind.single, { ...fields, select_max_num: 1 })
    // `||` is used rather than `??` so that 0 also falls back to the default: 0 becomes 3, while 6
    // stays 6.
    case inputType.multiple:
      return createProperty(propertyKind.multiple, {
        ...fields,
        select_max_num: raw.propValueMaximum || DEFAULT_CHOICES,
      })
    // A missing `inputType` ends here too, as it equals none of the numbers.
    default:
      return createProperty(propertyKind.unknown, fields)
  }
}

export const createCategoryProperties = (raws: XhsAttribute[]): PropertyItem[] => raws.map(convert)
