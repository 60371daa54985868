/*
 * Chooses the specs for a category and converts them to the form's records. The sale properties
 * are used if at least one is required; otherwise the goods' own specs are copied. The converted
 * specs start with empty lists, which have to be filled from the goods afterwards.
 */
import type { DySaleProperty, DySpecRule } from '@/project/records/douyin'
import { specKind, type SourceGoods, type UploadSpec } from '@/project/records/upload'
import { copySpec } from '../common/spec'

/**
 * The position counts within the properties in use, not within the category: if 色 is filtered out,
 * 码 becomes the first and gets the pictures.
 */
const toSpec = (property: DySaleProperty, position: number): UploadSpec => ({
  spec_id: property.sell_property_id,
  spec_name: property.sell_property_name,
  is_upload_image: position === 0 ? 1 : 0,
  support_diy: property.support_diy,
  property_type: specKind.flat,
  property_values: property.property_values.map(
    ({ sell_property_value_name: name, sell_property_value_id: value, value_pic }) => ({
      name,
      value,
      ...(value_pic?.pic_value && { value_pic: { type: value_pic.pic_type, value: value_pic.pic_value } }),
    }),
  ),
  property_groups: [],
  property_groups_field: [],
  list: [],
})

/** If the category has more specs than the goods, only those whose values are chosen from a tree are used. */
export function createCategorySpecs(
  { product_spec_rule: rule }: { product_spec_rule: DySpecRule },
  goods: SourceGoods,
): UploadSpec[] {
  const sale = rule.required_spec_details
  // A category without properties ends here too, since some() is false for an empty list.
  if (!sale.some(({ is_required }) => is_required))
    return goods.spec.map((spec) => ({ ...copySpec(spec), property_type: specKind.flat }))

  // An equal or smaller number of sale properties is used unfiltered, whatever their display
  // style.
  const used =
    sale.length > goods.spec.length
      ? sale.filter(({ value_display_style }) => value_display_style === 'cascader_multi_select')
      : sale
  return used.map(toSpec)
}
