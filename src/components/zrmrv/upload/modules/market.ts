/** Converts the categories of our own market, which the goods of the cloud warehouse have. */
import type { MarketAttribute, MarketSpec } from '@/project/records/marketCategory'
import {
  propertyKind,
  specKind,
  type PropertyItem,
  type PropertyKind,
  type PropertyValue,
  type StandardValue,
  type UploadSpec,
} from '@/project/records/upload'
import { createProperty, createValue } from '../common/property'

/**
 * An attribute type that isn't a key here becomes `unknown` in `toProperty`.
 */
const kinds = new Map<string, PropertyKind>([
  ['text', propertyKind.text],
  ['select', propertyKind.single],
  ['', propertyKind.multiple],
  ['multiComplex', propertyKind.materials],
])

const choicesOf = ({ values }: MarketAttribute): PropertyValue[] =>
  values.map(({ attr_value, value_id }) => createValue(attr_value, value_id))

/**
 * The entries of `values` are form fields here, not choices. With two material fields, 麻 and then
 * 棉, the last one counts, so only 棉 is offered. Without such a field, or if it has no options, the
 * list is empty.
 */
function materialsOf({ values }: MarketAttribute): PropertyValue[] {
  const field = values.filter(({ id }) => id === 'material_prop_name').at(-1)
  return (field?.options?.option ?? []).map(({ displayName: name, value }) => ({
    name,
    value_id: value,
    value,
    disableContent: false,
    content: '',
  }))
}

/**
 * Only the number 1 means required, so a text has to be converted before it gets here. The limit
 * of choices is 0 for each kind but the single choice, also for `multiple`.
 */
function toProperty(attribute: MarketAttribute): PropertyItem {
  const kind = kinds.get(attribute.type) ?? propertyKind.unknown
  return createProperty(kind, {
    property_id: attribute.id,
    property_name: attribute.attr_name,
    property_required: attribute.required === 1,
    property_values: kind === propertyKind.materials ? materialsOf(attribute) : choicesOf(attribute),
    select_max_num: kind === propertyKind.single ? 1 : 0,
  })
}

/**
 * One group is enough to make the spec grouped, even if it has no children. `property_values`
 * contains the same objects as the lists of the groups, so a change to a value shows in both.
 */
function toSpec({ id, spec_name, is_upload_image, spec_value_group_list }: MarketSpec): UploadSpec {
  const groups = spec_value_group_list.map((group) => ({
    id: group.id,
    name: group.title,
    value: '',
    list: group.children.map(({ id: value, title: name, color_number }): StandardValue =>
      color_number ? { name, value, value_pic: { type: 'rgb', value: color_number } } : { name, value },
    ),
  }))
  return {
    spec_id: id,
    spec_name,
    is_upload_image,
    list: [],
    support_diy: true,
    property_type: groups.length > 0 ? specKind.grouped : specKind.flat,
    property_values: groups.flatMap(({ list }) => list),
    property_groups: groups,
    property_groups_field: [],
  }
}

export const marketConverter = {
  createCategoryProperties: (attributes: MarketAttribute[]): PropertyItem[] => attributes.map(toProperty),
  createCategorySpecs: (rules: {
    product_spec_rule: { required_spec_details: MarketSpec[] }
  }): UploadSpec[] => rules.product_spec_rule.required_spec_details.map(toSpec),
}
