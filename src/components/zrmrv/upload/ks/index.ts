/*
 * Converts Kuaishou's category records to form properties, and the specs of the goods to flat
 * upload specs. Each record is converted on its own, with conditions that name its parents by id;
 * `childrenFirst` then gets the whole converted list, since order and parent links need all
 * properties.
 */
import type { KsProperty } from '@/project/records/kuaishou'
import {
  propertyKind,
  specKind,
  type PropertyItem,
  type SourceGoods,
  type UploadSpec,
} from '@/project/records/upload'
import { childrenFirst, createProperty, createValue } from '../common/property'
import { copySpec } from '../common/spec'

/** How many values may be chosen if the category doesn't say. */
const DEFAULT_CHOICES = 5

function convert(raw: KsProperty): PropertyItem {
  const units = (raw.unitProp ?? []).map(({ unitPropValueName }) => unitPropValueName)
  // Missing options, units or conditions become empty lists. Parent ids stay as they come, as
  // number or text.
  const fields = {
    property_id: raw.propId,
    property_name: raw.propName,
    property_required: Boolean(raw.required),
    property_values: (raw.options ?? []).map(({ propValue, propValueId }) =>
      createValue(propValue, propValueId),
    ),
    property_unit: units[0] ?? '',
    property_units: units,
    show_condition: (raw.prePropValues ?? []).map(({ propId, propValues }) => ({
      parent_property_id: propId,
      parent_property_value: propValues.map(({ propValueId }) => propValueId),
    })),
  }

  switch (raw.propInputType) {
    case 'TEXT':
      // Units decide the kind: with 厘米 and 米 it is a number whose unit is 厘米, the first; with none
      // it is plain text.
      return units.length > 0
        ? createProperty(propertyKind.number, { ...fields, input_type: 'number' })
        : createProperty(propertyKind.text, fields)
    case 'RADIO':
      return createProperty(propertyKind.single, {
        ...fields,
        select_max_num: 1,
        select_custom: Boolean(raw.customInput),
      })
    // A maximum of 0 counts as missing too, so 5 values may be chosen then. `customInput` isn't
    // passed on.
    case 'CHECKBOX':
      return createProperty(propertyKind.multiple, {
        ...fields,
        select_max_num: raw.propValueMaximum || DEFAULT_CHOICES,
      })
    case 'DATETIME':
      return createProperty(propertyKind.date, { ...fields, date_format: 'yyyy-MM' })
    case 'IMAGE':
      return createProperty(propertyKind.cascade, fields)
    // Other input types keep their id, name and values under the unknown kind, so they don't
    // disappear from the list.
    default:
      return createProperty(propertyKind.unknown, fields)
  }
}

export const ksConverter = {
  createCategoryProperties: (raws: KsProperty[]): PropertyItem[] => childrenFirst(raws.map(convert)),

  /** Kuaishou's categories have no specs, so those of the goods are used. */
  createCategorySpecs: (_rules: unknown, goods: SourceGoods): UploadSpec[] =>
    goods.spec.map((spec) => ({ ...copySpec(spec), property_type: specKind.flat })),
}
