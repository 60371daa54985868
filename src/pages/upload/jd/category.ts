/*
 * Loads what a category demands of a JD product. `load` sends one request for the descriptive
 * properties and one for the sale attributes, and turns the second reply into the rules for specs.
 * `categoryRules` also serves with an empty list, as the start before a category is loaded.
 */
import { jdConverter } from '@/components/zrmrv/upload/jd'
import { readSaleAttributes } from '@/components/zrmrv/upload/jd/saleAttributes'
import { $api } from '@/project/api'
import {
  isJdAttribute,
  jdAttributeType,
  type JdAttribute,
  type JdAttributeType,
  type JdSaleAttribute,
} from '@/project/records/jingdong'
import { loadProperties, loadRules } from '../common/categoryParts'
import type { CategorySource } from '../common/platform'
import type { JdCategoryRules } from './service'

export const categoryRules = (saleAttributes: JdSaleAttribute[]): JdCategoryRules => ({
  product_spec_rule: {
    max_spec_num_limit: 2,
    support_property_diy: false,
    required_spec_details: saleAttributes,
    custom_spec_details: [],
  },
})

export const jdCategory: CategorySource<JdAttribute, JdCategoryRules> = {
  converter: jdConverter,

  async load(request) {
    const params = { shop_id: request.shop.id, cate_id: request.cate_id }
    // Returns a function instead of a running request, so that each of the two loads can send its
    // own request again after a failure.
    const loadAttributes = (attribute_type: JdAttributeType) => () =>
      $api.upload.loadJDUploadCategoryPropertyList({ ...params, attribute_type })
    const [properties, sale] = await Promise.all([
      loadProperties(request, loadAttributes(jdAttributeType.property)),
      loadRules(request, loadAttributes(jdAttributeType.sale)),
    ])
    return { propertys: properties.filter(isJdAttribute), rules: categoryRules(readSaleAttributes(sale)) }
  },
}
