/*
 * Describes a WeChat shop to the shared upload code: fixed settings, the rules a new form starts
 * with, and the source of its categories. For a shop and a category, `load` turns one reply into a
 * property list and the rules that go with it. `sharedRules` then settles one rule for returns
 * among several shops, and `returnsOption` reads such a rule from the form.
 */
import { sphConverter } from '@/components/zrmrv/upload/sph'
import { createSpecRule } from '@/components/zrmrv/upload/sph/spec'
import { $api } from '@/project/api'
import { platformCode, platformName } from '@/project/records/platforms'
import type { SphAttribute } from '@/project/records/wechatShop'
import { dataOf, PROPERTIES_FAILED } from '../common/categoryParts'
import { hintsFor5M } from '../common/pictureHints'
import type { CategorySource, UploadPlatform } from '../common/platform'
import { mainPictures, usualRules } from '../common/rules'
import { createService, type SphCategoryRules, type SphForm } from './service'

const category: CategorySource<SphAttribute, SphCategoryRules> = {
  converter: sphConverter,
  // One shop whose category demands returns is enough: [false, true] gives true, and an empty list
  // gives false.
  sharedRules: (rules) => ({
    service_rule: { supply_7day_return: rules.some(({ service_rule }) => service_rule.supply_7day_return) },
  }),

  async load({ shop, cate_id, attempt }) {
    const params = { pt_id: platformCode.wechat, shop_id: shop.id, cate_id }
    // The request is passed as a function, not as a promise, so that `attempt` can send it again
    // when the user agrees to reload.
    const data = await attempt(PROPERTIES_FAILED, () =>
      dataOf($api.upload.loadUploadCategoryAttribute(params)),
    )
    return {
      propertys: data.product_attr_list,
      rules: {
        product_spec_rule: createSpecRule(data.sale_attr_list),
        service_rule: { supply_7day_return: Boolean(data.seven_day_return) },
      },
    }
  },
}

export const sphPlatform: UploadPlatform<SphForm> = {
  platform_name: platformName(platformCode.wechat),
  platform_code: 'sph',
  platform_type: platformCode.wechat,
  nullBrandValue: { brand_id: '2100000000', name_cn: '无品牌', name_en: '' },
  pictureHints: hintsFor5M,
  searchesBrands: false,
  preparesOnlyTickedShops: true,
  sendsCategoryPath: true,
  category,

  // The spread comes first, so that the entries below win over a usual rule of the same name.
  // Returns start as required, which keeps 不支持 off the list until a category's own rule allows it.
  createRules: () => ({
    ...usualRules(),
    short_title_rule: { input_max_num: 16 },
    desc_text_rule: { input_max_num: 500 },
    goods_images_rule: mainPictures(9),
    desc_images_rule: { select_max_num: 20, limit_scale: false },
    service_rule: { supply_7day_return: true },
  }),
  createService,
  createShop: (shop) => shop,
}
