/*
 * Turns raw category properties into the form's property records, one for each raw record and in
 * the same order. The raw type decides the kind, and createProperty builds the record from the
 * shared fields plus those the kind needs. Types without a case are kept with the unknown kind
 * instead of being dropped.
 */
import { DY_MATERIALS, type DyProperty } from '@/project/records/douyin'
import { propertyKind, type PropertyItem } from '@/project/records/upload'
import { createProperty } from '../common/property'

/**
 * Stands in for the unit of a material module that lists none.
 */
const NO_UNIT = { unit_id: 0, unit_name: '' }

function convert(raw: DyProperty): PropertyItem {
  const options = (raw.options ?? []).map(({ name, value_id, value }) => ({ name, value_id, value }))
  const template = raw.measure_templates?.[0]
  // A missing limit becomes 0.
  const select_max_num = raw.multi_select_max ?? 0
  const fields = {
    property_id: raw.property_id,
    property_name: raw.property_name,
    property_required: Boolean(raw.required),
    property_values: options.map((option) => ({ ...option, parent_value: [] })),
  }

  switch (raw.type) {
    case 'text':
      return createProperty(propertyKind.text, fields)
    case 'select':
      return createProperty(propertyKind.single, { ...fields, select_max_num: 1 })
    case 'multi_select':
      return createProperty(propertyKind.multiple, { ...fields, select_max_num })
    case 'measure': {
      // Only the first module of the first template counts. With 克 and 千克 the unit starts as 克;
      // without a template or module the list is empty and the unit is ''.
      const units = template?.value_modules[0]?.units.map(({ unit_name }) => unit_name) ?? []
      return createProperty(propertyKind.number, {
        ...fields,
        property_units: units,
        property_unit: units[0] ?? '',
      })
    }
    case DY_MATERIALS:
      // Each option gets its own content field, which holds the share of that material. Without a
      // template, measure_templates stays undefined; otherwise each module is reduced to its first
      // unit.
      return createProperty(propertyKind.materials, {
        ...fields,
        select_max_num,
        property_values: options.map((option) => ({ ...option, disableContent: false, content: '' })),
        measure_templates: template && {
          template_id: template.template_id,
          value_modules: template.value_modules.map(({ input_type, module_id, prefix, suffix, units }) => ({
            input_type,
            module_id,
            prefix,
            suffix,
            unit: units[0] ?? NO_UNIT,
          })),
        },
      })
    default:
      return createProperty(propertyKind.unknown, fields)
  }
}

export const createCategoryProperties = (raws: DyProperty[]): PropertyItem[] => raws.map(convert)
