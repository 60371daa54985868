/*
 * Loads the rules of a Pinduoduo category and sorts its properties into ordinary ones and those
 * that serve as specs. If the category has no spec properties, a second request fetches the specs
 * that the user can choose from. Fields that the replies leave out are filled from
 * `usualCategoryRules`. A category that is closed to the shop or has no property rule ends in a
 * `CategoryRefusal`.
 */
import { toRequestError } from '@/common/errors'
import { pddConverter } from '@/components/zrmrv/upload/pdd'
import { $api } from '@/project/api'
import type { PddCategoryRule, PddProperty, PddSpecRule } from '@/project/records/pinduoduo'
import { CategoryRefusal, type CategoryRequest, type CategorySource } from '../common/platform'
import type { PddCategoryRules } from './service'

/** The rules until those of a category are loaded. */
export const usualCategoryRules = (): PddCategoryRules => ({
  product_spec_rule: {
    max_spec_num_limit: 2,
    support_property_diy: false,
    support_custom_input: false,
    required_spec_details: [],
    custom_spec_details: [],
    custom_spec_result: {},
  },
  two_pieces_discount_rule: {
    min_two_pieces_discount: 50,
    max_two_pieces_discount: 99,
    recommend_two_pieces_discount: 95,
  },
})

const loadRule = ({ shop, cate_id, attempt }: CategoryRequest): Promise<PddCategoryRule> =>
  attempt('平台分类属性与规则加载失败，是否重新加载？', async () => {
    // The catch sits inside the callback, so `attempt` receives the converted error. Only the
    // message about a category that is not open becomes a refusal for the shop; other errors are
    // thrown on unchanged.
    try {
      const { data } = await $api.upload.loadPddUploadCategoryPropertyListAndRule({
        shop_id: shop.id,
        cate_id,
      })
      return data.cat_rule_get_response
    } catch (thrown) {
      const { msg } = toRequestError(thrown)
      throw msg.includes('类目尚未开放') ? new CategoryRefusal('shop', msg) : thrown
    }
  })

/** Loads the specs that the user can choose, if the category has none of its own. */
async function loadCustomSpecs({
  shop,
  cate_id,
  goods,
  attempt,
}: CategoryRequest): Promise<Partial<PddSpecRule>> {
  // The ids of the goods' own specs go along with the request; goods without specs send an empty
  // list.
  const params = { shop_id: shop.id, cate_id, mrv_spec_ids: Object.keys(goods.specs ?? {}) }
  const { data } = await attempt('平台分类规格属性加载失败，是否重新加载？', () =>
    $api.upload.loadPddUploadCustomSpecList(params),
  )
  // Sorted by the numeric value of the id, since as text '1216' would come before '45'.
  return {
    custom_spec_details: data.pt_goods_spec_list
      .map(({ parent_spec_id, parent_spec_name }) => ({
        spec_id: parent_spec_id,
        spec_name: parent_spec_name,
      }))
      .sort((one, other) => Number(one.spec_id) - Number(other.spec_id)),
    custom_spec_result: data.mrv_goods_spec_list,
  }
}

export const pddCategory: CategorySource<PddProperty, PddCategoryRules> = {
  converter: pddConverter,

  async load(request) {
    const { goods_properties_rule: rule, two_pieces_discount_rule: discount } = await loadRule(request)
    if (!rule) throw new CategoryRefusal('all', `当前分类[${request.path}]无法获取到属性，请联系客服！`)

    // Sale properties become required specs below and are left out of `propertys`, so no property
    // appears in both places.
    const sale = rule.properties.filter((property) => property.is_sale)
    // A new object per load. The category's discount is spread over it, so a reply with only some
    // of the bounds keeps the usual values for the rest.
    const usual = usualCategoryRules()
    // Users may add their own values unless the category has sale properties and
    // `input_max_spec_num` is exactly 0; a missing number counts as permission. The custom specs
    // are requested only without sale properties, as spreading `false` adds nothing.
    return {
      propertys: rule.properties.filter((property) => !property.is_sale),
      rules: {
        two_pieces_discount_rule: { ...usual.two_pieces_discount_rule, ...discount },
        product_spec_rule: {
          ...usual.product_spec_rule,
          support_property_diy: sale.length === 0 || rule.input_max_spec_num !== 0,
          required_spec_details: sale.map(({ parent_spec_id = 0, name, values = [] }) => ({
            parent_spec_id,
            parent_spec_name: name,
            values,
          })),
          ...(sale.length === 0 && (await loadCustomSpecs(request))),
        },
      },
    }
  },
}
