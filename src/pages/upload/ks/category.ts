/*
 * Loads the properties and service rules of a Kuaishou category for one shop, and combines the
 * service rules of several shops into one set. The spec rules are the same for every category,
 * with a new list of custom specs per load.
 */
import { ksConverter } from '@/components/zrmrv/upload/ks'
import { $api } from '@/project/api'
import type { KsProperty } from '@/project/records/kuaishou'
import { dataOf, PROPERTIES_FAILED } from '../common/categoryParts'
import { EmptyReply, type CategorySource } from '../common/platform'
import { sharedConfig, type KsCategoryRules } from './service'
import { customSpecs } from './specNames'

export const ksCategory: CategorySource<KsProperty, KsCategoryRules> = {
  converter: ksConverter,
  // Shops without a `service_rule` are dropped first; if none has one, `sharedConfig` gets an
  // empty list and returns undefined.
  sharedRules: (rules) => ({
    service_rule: sharedConfig(rules.flatMap(({ service_rule }) => service_rule ?? [])),
  }),

  async load({ shop, cate_id, attempt }) {
    const { propertys, service_rule } = await attempt(PROPERTIES_FAILED, async () => {
      const data = await dataOf($api.upload.loadKsUploadCategoryPropertyList({ shop_id: shop.id, cate_id }))
      // Thrown inside `attempt`, so this case too leads to a question about retrying, with its own
      // text.
      if (!data.propConfigs) throw new EmptyReply('平台分类属性获取失败，是否重新获取？')
      return { propertys: data.propConfigs, service_rule: data.categoryConfig }
    })
    return {
      propertys,
      rules: {
        service_rule,
        product_spec_rule: {
          max_spec_num_limit: 3,
          support_property_diy: true,
          support_custom_input: true,
          required_spec_details: [],
          custom_spec_details: customSpecs(),
        },
      },
    }
  },
}
