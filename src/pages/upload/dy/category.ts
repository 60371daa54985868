/*
 * Loads what the Douyin form needs to know about a category. Properties and rules are requested
 * side by side with the same shop and category ids, and `load` hands over both together once the
 * two have arrived.
 */
import { dyConverter } from '@/components/zrmrv/upload/dy'
import { $api } from '@/project/api'
import type { DyProperty } from '@/project/records/douyin'
import { propertyKind } from '@/project/records/upload'
import { loadProperties, loadRules } from '../common/categoryParts'
import type { CategorySource } from '../common/platform'
import type { DyCategoryRules } from './service'

export const dyCategory: CategorySource<DyProperty, DyCategoryRules> = {
  converter: dyConverter,
  /** If one shop requires materials with percentages, the form asks for them. */
  replacesKind: (other, known) =>
    other.property_type === propertyKind.materials && known.property_type !== propertyKind.materials,

  async load(request) {
    const params = { shop_id: request.shop.id, cate_id: request.cate_id }
    const [propertys, rules] = await Promise.all([
      loadProperties(request, () => $api.upload.loadDyUploadCategoryPropertyList(params)),
      loadRules(request, () => $api.upload.loadDyUploadCategoryRulesList(params)),
    ])
    // The spread stands first, so custom spec values are allowed whatever the server says. An
    // empty array sent as `product_spec_rule` spreads to nothing and leaves just these two fields.
    return {
      propertys,
      rules: {
        component_template_rule: rules.component_template_rule,
        product_spec_rule: {
          ...rules.product_spec_rule,
          support_custom_input: true,
          custom_spec_details: [],
        },
      },
    }
  },
}
