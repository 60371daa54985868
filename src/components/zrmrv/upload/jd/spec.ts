/*
 * Turns each sale attribute of a JD category into one upload spec. A spec starts with open
 * defaults and the attribute's own values; the fields of one chosen rule are spread over them, and
 * that rule's template, if it has one, supplies the final values and groups. The order of the
 * attributes matters, because only the first one may have pictures.
 */
import type { Id } from '@/project/records/common'
import {
  featureOf,
  type JdSaleAttribute,
  type JdSpecRule,
  type JdTemplateValue,
  type JdValueRule,
} from '@/project/records/jingdong'
import { specKind, type StandardValue, type UploadSpec } from '@/project/records/upload'

const standardValue = ({ id, name }: { id: Id; name: string }, colour?: string): StandardValue =>
  colour ? { name, value: id, value_pic: { type: 'rgb', value: colour } } : { name, value: id }

const fromTemplate = (value: JdTemplateValue): StandardValue => standardValue(value, value.features.class)

/** The values of a rule's template. They replace those of the attribute. */
function templateValues({ properties }: JdValueRule): Partial<UploadSpec> {
  // Only the first enum entry is read. Without a template nothing is returned, so the attribute's
  // own values stay.
  const template = properties.value?.enum[0]?.preprocessingSaleAttrValTemplateValueList
  if (!template?.length) return {}
  const groups = template.filter(({ children }) => children.length > 0)
  // With children a1 and a2 under A, and B without any, `property_values` is a1, a2, B, while the
  // groups contain only A.
  return {
    property_type: groups.length > 0 ? specKind.grouped : specKind.flat,
    property_groups: groups.map(({ id, name, children }) => ({
      id,
      name,
      value: '',
      list: children.map(fromTemplate),
    })),
    property_values: template
      .flatMap((one) => (one.children.length > 0 ? one.children : [one]))
      .map(fromTemplate),
  }
}

/** `isLocked` means two things: the number 1 marks the rule to use, and the text "1" forbids custom values. */
function ruledFields(rules: JdValueRule[]): Partial<UploadSpec> {
  const models = rules.filter(({ properties }) => properties.id.type === 'model')
  // With the markers "1" and 1 on two models, the second is used and custom values stay allowed.
  // With no number 1, the first model counts.
  const rule = models.find(({ features }) => features.isLocked === 1) ?? models[0]
  if (!rule) return {}
  const { id, unit } = rule.properties
  const property_id = id.enum[0] ?? 0
  // The unit shares the property's id. Without a unit, the defaults from `toSpec` stay.
  return {
    support_diy: rule.features.isLocked !== '1',
    property_id,
    ...(unit && { property_unit_id: property_id, property_unit_list: [...unit.enum] }),
    ...templateValues(rule),
  }
}

/**
 * The rule's fields must be spread last, or the defaults would hide them.
 */
const toSpec = (attribute: JdSaleAttribute, position: number): UploadSpec => ({
  spec_id: attribute.id,
  spec_name: attribute.name,
  is_upload_image: position === 0 ? 1 : 0,
  list: [],
  support_diy: true,
  property_type: specKind.flat,
  property_values: attribute.attrValueList.map((value) => standardValue(value, featureOf(value, 'class'))),
  property_groups: [],
  property_groups_field: [],
  property_id: 0,
  property_unit_id: 0,
  property_unit_list: [],
  ...ruledFields(attribute.valueRules ?? []),
})

/** Uses only the specs of the category, never those of the goods. */
export const createCategorySpecs = (rules: { product_spec_rule: JdSpecRule }): UploadSpec[] =>
  rules.product_spec_rule.required_spec_details.map(toSpec)
