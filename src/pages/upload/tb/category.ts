/*
 * Loads what a Taobao category demands of a product, from two requests that run side by side: the
 * schema and the property list. The rules read from the schema are kept in the shop under the
 * category's id, while the properties are requested on each load, since they depend on the brand.
 * A failed schema refuses the category for that shop, whereas failed properties go through
 * `attempt`, which can offer a retry. `sharedRules` and `loadChildren` build on a loaded category.
 */
import { toRequestError } from '@/common/errors'
import { tbConverter } from '@/components/zrmrv/upload/tb'
import { $api } from '@/project/api'
import type { Id } from '@/project/records/common'
import { fieldOf, type TbField } from '@/project/records/taobao'
import { propertyKind, shopRefusalText } from '@/project/records/upload'
import { PROPERTIES_FAILED } from '../common/categoryParts'
import { CategoryRefusal, EmptyReply, type CategoryRequest, type CategorySource } from '../common/platform'
import { readSchema, updateShopCategories } from './schema'
import type { SchemaRules, TbCategoryRules, TbShop } from './service'

type Request = CategoryRequest & { shop: TbShop }

/** The brand that is sent for a shop without one. */
const ANY_BRAND = 1

/**
 * Sends a request on each call, as keeping the result is up to `loadRules`. It also changes the
 * shop: its categories are updated from the same schema, even from an empty one.
 */
export async function loadSchema(shop: TbShop, cate_id: Id): Promise<TbField[]> {
  const { data } = await $api.upload.loadTbUploadCategoryRulesList({ shop_id: shop.id, cate_id })
  const schema = data[0]?.itemSchema.field ?? []
  updateShopCategories(shop, schema)
  return schema
}

async function loadRules({ shop, cate_id }: Request): Promise<SchemaRules> {
  // The second argument of `then` handles a failed request only, so an error thrown by
  // `readSchema` passes through unchanged. A failure throws before the assignment, so nothing is
  // stored and the next call asks again.
  const rules = (shop.schemas[cate_id] ??= await loadSchema(shop, cate_id).then(readSchema, (thrown) => {
    throw new CategoryRefusal('shop', shopRefusalText(toRequestError(thrown).msg))
  }))
  if (!rules) throw new CategoryRefusal('shop', '平台返回的分类规则不完整，请刷新店铺或更换分类后重试！')
  return rules
}

async function loadProperties({ shop, cate_id }: Request) {
  const params = { shop_id: shop.id, cate_id, brandValue: shop.brand_id || ANY_BRAND }
  const { data } = await $api.upload.loadTbUploadCategoryPropertyList(params)
  const properties = fieldOf(data.field, 'catProp')
  // Without `catProp` the reply is useless and counts as a failure. A missing `qualification` is
  // normal and just means that there are no papers.
  if (!properties) throw new EmptyReply('平台分类属性获取失败，是否重新获取？')
  const papers = fieldOf(data.field, 'qualification')?.fields ?? []
  const is_required = Boolean(fieldOf(papers, 'org_auth_tri_c_code'))
  // Gives no rule without papers, `is_required: false` if there are papers but not this one, and
  // true if it is among them.
  return { propertys: properties.fields, auth_ccc_code_rule: papers.length > 0 ? { is_required } : undefined }
}

/** The rule of a shop that requires the field, or else of one that has it. */
const strictest = <Rule extends { is_required: boolean }>(rules: (Rule | undefined)[]): Rule | undefined =>
  rules.find((rule) => rule?.is_required) ?? rules.find(Boolean)

export const tbCategory: CategorySource<TbField, TbCategoryRules> = {
  converter: tbConverter,
  dependsOnBrand: true,

  async load(request: Request) {
    const schema = loadRules(request)
    const properties = request.attempt(PROPERTIES_FAILED, () => loadProperties(request))
    // If the schema fails, wait for the properties all the same: their retry dialog may be open.
    const [rules, { propertys, auth_ccc_code_rule }] = await Promise.all([schema, properties]).finally(
      () => properties,
    )
    return { propertys, rules: { ...rules, auth_ccc_code_rule } }
  },

  // The two rules are settled independently, so the one for the certificate may come from one shop
  // and the one for the size chart from another.
  sharedRules: (rules) => ({
    auth_ccc_code_rule: strictest(rules.map((one) => one.auth_ccc_code_rule)),
    size_mapping_rule: strictest(rules.map((one) => one.size_mapping_rule)),
  }),

  // The chosen value is sent only for a single choice. For other kinds the spread of `false` adds
  // nothing, so both fields are left out.
  async loadChildren({ shop, cate_id, parent }) {
    const { data } = await $api.upload.loadTbUploadCategoryChildrenPropertyList({
      shop_id: shop.id,
      cate_id,
      prop_id: parent.property_id,
      prop_name: parent.property_name,
      ...(parent.property_type === propertyKind.single && {
        prop_type: 'singleCheck',
        prop_value: parent.property_value?.value,
      }),
    })
    return data
  },
}
