import type { TbField, TbSpecRule } from '@/project/records/taobao'
import type { SourceGoods, StandardValue, UploadSpec } from '@/project/records/upload'
import { takeOverSpec } from '../common/spec'

const FLAT = 1
export const GROUPED = 2

const valuesOf = (field?: TbField): StandardValue[] =>
  (field?.options ?? []).map(({ displayName, value }) => ({ name: displayName, value }))

/** One sub-field chooses the group; the other holds a field for each group, named like it. */
function groupedValues({ id, fields }: TbField): Partial<UploadSpec> {
  const chooser = fields.find(({ type }) => type === 'singleCheck')
  const holder = fields.find(({ type }) => type === 'complex')
  if (!chooser || !holder) throw new Error(`The sale property ${id} has no groups`)
  const groups = chooser.options.map(({ displayName, value }) => {
    const own = holder.fields.find(({ name }) => name === displayName)
    return { id: own?.id ?? '', name: displayName, value, list: valuesOf(own) }
  })
  return {
    property_type: GROUPED,
    property_values: groups.flatMap(({ list }) => list),
    property_groups: groups,
    property_groups_field: [chooser, holder].map(({ id, name, type }) => ({ id, name, type })),
  }
}

const lockedSpec = (field: TbField, position: number): UploadSpec => ({
  spec_id: field.id,
  spec_name: field.name,
  is_upload_image: position === 0 ? 1 : 0,
  is_lock: true,
  support_diy: field.rules.some(
    ({ name, value }) => name === 'tipRule' && value.includes('该属性支持自定义输入'),
  ),
  property_type: 0,
  property_values: [],
  property_groups: [],
  property_groups_field: [],
  list: [],
  ...(field.type === 'multiCheck' && { property_type: FLAT, property_values: valuesOf(field) }),
  ...(field.type === 'complex' && groupedValues(field)),
})

export function createCategorySpecs(
  { product_spec_rule: rule }: { product_spec_rule: TbSpecRule },
  goods: SourceGoods,
): UploadSpec[] {
  const sale = rule.required_spec_details
  if (!rule.support_property_diy && sale.length > 0) return sale.map(lockedSpec)
  return goods.spec.map((spec) => ({ ...takeOverSpec(spec), property_type: FLAT }))
}
