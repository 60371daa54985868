import type { PddSaleProperty, PddSpecRule } from '@/project/records/pinduoduo'
import type {
  SourceGoods,
  SourceSpec,
  StandardGroup,
  StandardValue,
  UploadSpec,
} from '@/project/records/upload'
import { copySpec } from '../common/spec'

function lockedSpec(property: PddSaleProperty, position: number): UploadSpec {
  const groups = new Map<string, StandardGroup>()
  const values = property.values.map(({ value: name, vid, extend_info, group }) => {
    const value: StandardValue = { name, value: vid }
    if (extend_info) value.value_pic = { type: 'rgba', value: extend_info }
    if (group && !groups.has(group.name))
      groups.set(group.name, { id: group.id, name: group.name, value: '', list: [] })
    if (group) groups.get(group.name)?.list.push(value)
    return value
  })
  return {
    spec_id: property.parent_spec_id,
    spec_name: property.parent_spec_name,
    is_upload_image: position === 0 ? 1 : 0,
    is_lock: true,
    support_diy: true,
    property_type: groups.size > 0 ? 2 : 1,
    property_values: values,
    property_groups: [...groups.values()],
    property_groups_field: [],
    list: [],
  }
}

const [SPECIFICATION, SIZE] = ['规格', '尺码']

/**
 * A spec of the goods with the id and the name that it has on the platform. If the goods have no 尺码, their 规格 is used
 * as the 尺码.
 */
function pairedSpec(spec: SourceSpec, rule: PddSpecRule, goods: SourceGoods): UploadSpec {
  const { status, data } = rule.custom_spec_result[spec.spec_id] ?? {}
  if (status === 1 && data)
    return copySpec({ ...spec, spec_id: data.parent_spec_id, spec_name: data.parent_spec_name })
  const isSize = spec.spec_name === SPECIFICATION && !goods.spec.some(({ spec_name }) => spec_name === SIZE)
  const size = isSize && rule.custom_spec_details.find(({ spec_name }) => spec_name === SIZE)
  return copySpec(size ? { ...spec, spec_id: size.spec_id, spec_name: size.spec_name } : spec)
}

/** At most as many specs as the platform allows. `matchSpacValue` combines the values of the others. */
export function createCategorySpecs(
  { product_spec_rule: rule }: { product_spec_rule: PddSpecRule },
  goods: SourceGoods,
): UploadSpec[] {
  const sale = rule.required_spec_details
  const specs = goods.spec.slice(0, rule.max_spec_num_limit)
  if (!rule.support_property_diy) return sale.length > 0 ? sale.map(lockedSpec) : specs.map(copySpec)

  return specs.map((spec, position) => {
    const property = sale.find(({ parent_spec_name }) => parent_spec_name.includes(spec.spec_name))
    if (property) return lockedSpec(property, position)
    return sale.length === 0 && rule.custom_spec_details.length > 0
      ? pairedSpec(spec, rule, goods)
      : copySpec(spec)
  })
}
