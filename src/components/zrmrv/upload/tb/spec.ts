/*
 * Builds the upload specs either from the category's sale properties, as locked specs, or from the
 * goods' own specs. The field's type decides where a locked spec gets its values: from its
 * options, or from the groups in its sub-fields.
 */
import type { TbField, TbSpecRule } from '@/project/records/taobao'
import { specKind, type SourceGoods, type StandardValue, type UploadSpec } from '@/project/records/upload'
import { copySpec } from '../common/spec'

/**
 * Accepts a missing field, so a group without a field of its own simply has no values.
 */
const valuesOf = (field?: TbField): StandardValue[] =>
  (field?.options ?? []).map(({ displayName, value }) => ({ name: displayName, value }))

/**
 * Of the two sub-fields, one lists the groups. The other has a field for each group, with the group's name and values.
 */
function groupedValues({ id, fields }: TbField): Partial<UploadSpec> {
  const groupField = fields.find(({ type }) => type === 'singleCheck')
  const valuesField = fields.find(({ type }) => type === 'complex')
  // Nothing here catches this error, so one such property ends the whole conversion.
  if (!groupField || !valuesField) throw new Error(`The sale property ${id} has no groups`)
  const groups = groupField.options.map(({ displayName, value }) => {
    // Groups and value fields are linked by name, not by id.
    const own = valuesField.fields.find(({ name }) => name === displayName)
    return { id: own?.id ?? '', name: displayName, value, list: valuesOf(own) }
  })
  // The flat list holds the same value objects as the groups, in the order of the groups.
  return {
    property_type: specKind.grouped,
    property_values: groups.flatMap(({ list }) => list),
    property_groups: groups,
    property_groups_field: [groupField, valuesField].map(({ id, name, type }) => ({ id, name, type })),
  }
}

/**
 * The spreads come last to replace the defaults. If a condition is false, nothing is spread, so a
 * field of another type keeps `specKind.none` and empty lists.
 */
const lockedSpec = (field: TbField, position: number): UploadSpec => ({
  spec_id: field.id,
  spec_name: field.name,
  is_upload_image: position === 0 ? 1 : 0,
  is_lock: true,
  support_diy: field.rules.some(
    ({ name, value }) => name === 'tipRule' && value.includes('该属性支持自定义输入'),
  ),
  property_type: specKind.none,
  property_values: [],
  property_groups: [],
  property_groups_field: [],
  list: [],
  ...(field.type === 'multiCheck' && { property_type: specKind.flat, property_values: valuesOf(field) }),
  ...(field.type === 'complex' && groupedValues(field)),
})

export function createCategorySpecs(
  { product_spec_rule: rule }: { product_spec_rule: TbSpecRule },
  goods: SourceGoods,
): UploadSpec[] {
  const sale = rule.required_spec_details
  if (!rule.support_property_diy && sale.length > 0) return sale.map(lockedSpec)
  return goods.spec.map((spec) => ({ ...copySpec(spec), property_type: specKind.flat }))
}
