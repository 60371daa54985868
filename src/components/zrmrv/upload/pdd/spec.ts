/*
 * Builds the upload specs from a category's rule and the goods. If the rule lists sale properties,
 * they become locked specs with standard values. Otherwise the goods' own specs are copied, and
 * paired with the platform's names if the category offers custom specs.
 */
import type { Id } from '@/project/records/common'
import type { PddSaleProperty, PddSpecRule } from '@/project/records/pinduoduo'
import {
  specKind,
  type SourceGoods,
  type SourceSpec,
  type StandardGroup,
  type StandardValue,
  type UploadSpec,
} from '@/project/records/upload'
import { takeFrom } from '../../utils/utils'
import { copySpec } from '../common/spec'

function lockedSpec(property: PddSaleProperty, position: number): UploadSpec {
  const groups = new Map<string, StandardGroup>()
  const values = property.values.map(({ value: name, vid, extend_info, group }) => {
    const value: StandardValue = { name, value: vid }
    if (extend_info) value.value_pic = { type: 'rgba', value: extend_info }
    // The first value of a group creates it, so groups keep the order in which their names first
    // appear.
    if (group && !groups.has(group.name))
      groups.set(group.name, { id: group.id, name: group.name, value: '', list: [] })
    // The group holds the same object as `property_values`, so a change to a value shows in both.
    if (group) groups.get(group.name)?.list.push(value)
    return value
  })
  return {
    spec_id: property.parent_spec_id,
    spec_name: property.parent_spec_name,
    is_upload_image: position === 0 ? 1 : 0,
    is_lock: true,
    support_diy: true,
    property_type: groups.size > 0 ? specKind.grouped : specKind.flat,
    property_values: values,
    property_groups: [...groups.values()],
    property_groups_field: [],
    list: [],
  }
}

const [SPECIFICATION, SIZE] = ['规格', '尺码']

/**
 * The specs of the goods with the ids and names that they have on the platform, which doesn't allow the same name twice.
 * If the server names no counterpart for 规格, it becomes 尺码, unless another spec is that already.
 */
function pairedSpecs(specs: SourceSpec[], rule: PddSpecRule): UploadSpec[] {
  const paired = specs.map(copySpec)
  function rename(spec: UploadSpec, spec_id: Id, spec_name: string): void {
    // Earlier renames count too, because the copies are changed in place. If two specs are both to
    // become 颜色, the first does and the second keeps its own id and name.
    const isTaken = paired.some((other) => other !== spec && other.spec_name === spec_name)
    if (!isTaken) Object.assign(spec, { spec_id, spec_name })
  }

  const unpaired: UploadSpec[] = []
  for (const spec of paired) {
    // Without an entry for the id, `status` is undefined and the spec counts as unpaired.
    const { status, data } = rule.custom_spec_result[spec.spec_id] ?? {}
    if (status === 1 && data) rename(spec, data.parent_spec_id, data.parent_spec_name)
    else unpaired.push(spec)
  }
  const specification = unpaired.find(({ spec_name }) => spec_name === SPECIFICATION)
  const size = rule.custom_spec_details.find(({ spec_name }) => spec_name === SIZE)
  if (specification && size) rename(specification, size.spec_id, size.spec_name)
  return paired
}

/** At most as many specs as the platform allows. `matchSpacValue` combines the values of the others. */
export function createCategorySpecs(
  { product_spec_rule: rule }: { product_spec_rule: PddSpecRule },
  goods: SourceGoods,
): UploadSpec[] {
  // A copy, because `takeFrom` removes entries and the rule has to keep its list.
  const sale = [...rule.required_spec_details]
  const specs = goods.spec.slice(0, rule.max_spec_num_limit)
  if (sale.length === 0) {
    const canPair = rule.support_property_diy && rule.custom_spec_details.length > 0
    return canPair ? pairedSpecs(specs, rule) : specs.map(copySpec)
  }
  if (!rule.support_property_diy) return sale.map(lockedSpec)

  return specs.map((spec, position) => {
    // The property's name must contain the spec's name, so 尺码 takes 尺码大小, but not the reverse. A
    // property that was taken is gone from `sale`, so a second spec can't get it.
    const property = takeFrom(sale, ({ parent_spec_name }) => parent_spec_name.includes(spec.spec_name))
    return property ? lockedSpec(property, position) : copySpec(spec)
  })
}
