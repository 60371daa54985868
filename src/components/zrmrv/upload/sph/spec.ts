/*
 * Makes a spec rule from the sale attributes, then uses it to give the goods' specs their standard
 * values. Every spec of the goods is kept, whether or not the category has one with its name.
 */
import { specKind, type ProductSpecRule, type SourceGoods, type UploadSpec } from '@/project/records/upload'
import type { SphSaleAttribute } from '@/project/records/wechatShop'
import { copySpec } from '../common/spec'

/** The category's specs and values are only suggestions, despite the name `required_spec_details`. */
export const createSpecRule = (sale: SphSaleAttribute[]): ProductSpecRule => ({
  max_spec_num_limit: 3,
  support_property_diy: true,
  support_custom_input: true,
  required_spec_details: sale,
  custom_spec_details: sale.map(({ name, value }, position) => ({
    spec_id: position,
    spec_name: name,
    values: value ? value.split(';').map((entry) => ({ name: entry, value: entry })) : [],
  })),
})

export const createCategorySpecs = (
  { product_spec_rule: rule }: { product_spec_rule: ProductSpecRule },
  goods: SourceGoods,
): UploadSpec[] =>
  goods.spec.map((spec) => {
    // Names must be equal. A spec without a counterpart gets an empty list of values.
    const offered = rule.custom_spec_details.find(({ spec_name }) => spec_name === spec.spec_name)
    // The values are copied, so changing them in a spec leaves the rule as it was.
    return {
      ...copySpec(spec),
      property_type: specKind.flat,
      property_values: (offered?.values ?? []).map((value) => ({ ...value })),
    }
  })
