/*
 * Turns category attributes into the form's property records. Attributes with a switched-on
 * attrLevel feature are filtered out first, and the others are converted one by one. The numeric
 * input type decides the kind, and features refine it: they can make a property required, turn a
 * multiple choice into materials or set the number of choices. Values are converted as a flat
 * list, except for cascades, which get two levels.
 */
import { isSameId } from '@/project/records/common'
import { featureOf, type JdAttribute, type JdValue } from '@/project/records/jingdong'
import { propertyKind, type PropertyItem, type PropertyValue } from '@/project/records/upload'
import { createProperty, createValue } from '../common/property'

/**
 * An input type that isn't listed here, such as 10, gives a property of the unknown kind.
 */
const inputType = { single: 1, multiple: 2, text: 3, year: 4, month: 5, day: 6, number: 7, cascade: 15 }
/** How many values may be chosen if the category doesn't say. */
const DEFAULT_CHOICES = 2

/**
 * Only the text '1' counts as switched on; '0' and a missing feature both give false. Features
 * with other contents, such as valCount, are read with featureOf instead.
 */
const hasFeature = ({ features }: JdAttribute, name: string): boolean =>
  features.some(({ key, fvalue }) => key === name && fvalue === '1')

/**
 * The id becomes the value's `value`: id 11 with the name 广州 gives value 11.
 */
const toValue = ({ id, name }: JdValue): PropertyValue => createValue(name, id)

/**
 * Builds two levels from one list. Only values of the second level have features, which contain the id of the parent.
 */
const twoLevels = (values: JdValue[]): PropertyValue[] =>
  values
    .filter(({ features }) => features.length === 0)
    .map((parent) => ({
      ...toValue(parent),
      parent_id: 0,
      parent_name: '',
      children_values: values
        .filter((value) => isSameId(Number(featureOf(value, 'businessParentId')), parent.id))
        .map((child) => ({
          ...toValue(child),
          parent_id: parent.id,
          parent_name: parent.name,
          children_values: [],
        })),
    }))

/**
 * A property is required if either the attribute itself or its isCStoreRequired feature says so.
 */
function convert(raw: JdAttribute): PropertyItem {
  const values = raw.attrValueList.map(toValue)
  const fields = {
    property_id: raw.id,
    property_name: raw.name,
    property_required: Boolean(raw.isRequired) || hasFeature(raw, 'isCStoreRequired'),
    property_cstore: hasFeature(raw, 'isCStore'),
    property_values: values,
  }

  switch (raw.inputType) {
    case inputType.single:
      return createProperty(propertyKind.single, fields)
    case inputType.multiple:
      // Materials are multiple choices whose values also have a content, so every value gets an
      // empty one. For plain choices a valCount of "3" gives 3, while a missing, zero or
      // non-numeric one falls back to the default of 2.
      return hasFeature(raw, 'inputPercent')
        ? createProperty(propertyKind.materials, {
            ...fields,
            property_values: values.map((value) => ({ ...value, disableContent: false, content: '' })),
          })
        : createProperty(propertyKind.multiple, {
            ...fields,
            select_max_num: Number(featureOf(raw, 'valCount')) || DEFAULT_CHOICES,
          })
    case inputType.text:
      return createProperty(propertyKind.text, fields)
    case inputType.year:
      return createProperty(propertyKind.date, { ...fields, date_format: 'yyyy' })
    case inputType.month:
      return createProperty(propertyKind.date, { ...fields, date_format: 'yyyy-MM' })
    case inputType.day:
      return createProperty(propertyKind.date, { ...fields, date_format: 'yyyy-MM-dd' })
    case inputType.number:
      return createProperty(propertyKind.number, { ...fields, input_type: 'number' })
    case inputType.cascade:
      // The flat values are replaced, since a cascade needs its second-level values nested under
      // their parents.
      return createProperty(propertyKind.cascade, {
        ...fields,
        property_values: twoLevels(raw.attrValueList),
      })
    default:
      return createProperty(propertyKind.unknown, fields)
  }
}

/** Properties with `attrLevel` 1 are not sent with a product, and are left out. */
export const createCategoryProperties = (raws: JdAttribute[]): PropertyItem[] =>
  raws.filter((raw) => !hasFeature(raw, 'attrLevel')).map(convert)
