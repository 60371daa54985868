/*
 * Turns raw category properties into property items. Each record is first mapped to common fields,
 * then its choice limit, value type and units decide the kind, in that order.
 */
import type { PddProperty } from '@/project/records/pinduoduo'
import { propertyKind, type PropertyItem } from '@/project/records/upload'
import { childrenFirst, createProperty } from '../common/property'

const DATE_TYPE = 5

function convert(raw: PddProperty): PropertyItem {
  // Empty units are dropped here, since a single remaining one is enough to make a property
  // numeric below.
  const units = (raw.value_unit ?? []).filter(Boolean)
  const fields = {
    property_id: raw.ref_pid,
    property_name: raw.name,
    property_required: Boolean(raw.required),
    property_values: (raw.values ?? []).map(({ value, vid, parent_vids = [] }) => ({
      name: value,
      value_id: vid,
      value: vid,
      parent_value: parent_vids,
    })),
    property_unit: units[0] ?? '',
    property_units: units,
    show_condition: (raw.show_condition ?? []).map(({ parent_ref_pid, parent_vids }) => ({
      parent_property_id: parent_ref_pid,
      parent_property_value: parent_vids,
    })),
  }

  // A missing limit becomes NaN, which fails `>= 1` but passes `!== 0`, so the property ends as
  // unknown and not as text.
  const most = raw.choose_max_num ?? NaN
  if (most >= 1)
    return createProperty(most === 1 ? propertyKind.single : propertyKind.multiple, {
      ...fields,
      select_max_num: most,
    })
  if (most !== 0) return createProperty(propertyKind.unknown, fields)
  // Only a limit of exactly 0 gets this far. The date test precedes the units, so a date with
  // units stays a date.
  if (raw.property_value_type === DATE_TYPE)
    return createProperty(propertyKind.date, { ...fields, date_format: 'yyyy-MM-dd' })
  if (units.length > 0) return createProperty(propertyKind.number, { ...fields, input_type: 'number' })
  return createProperty(propertyKind.text, { ...fields, input_max_num: Number(raw.max_value) || 0 })
}

export const createCategoryProperties = (raws: PddProperty[]): PropertyItem[] =>
  childrenFirst(raws.map(convert))
