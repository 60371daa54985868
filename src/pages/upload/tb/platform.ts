/*
 * Describes Taobao to the shared upload code: fixed settings, the category source and the
 * functions that create the rules, services and shops of a form.
 */
import { platformCode, platformName } from '@/project/records/platforms'
import { hintsFor3M } from '../common/pictureHints'
import type { UploadPlatform } from '../common/platform'
import { usualRules } from '../common/rules'
import { tbCategory } from './category'
import { usualCategoryRules } from './schema'
import { createService, type TbForm } from './service'

export const tbPlatform: UploadPlatform<TbForm> = {
  platform_name: platformName(platformCode.taobao),
  platform_code: 'tb',
  platform_type: platformCode.taobao,
  nullBrandValue: { brand_id: '29534', name_cn: '其它/other', name_en: '' },
  brandInfo: '品牌为必填项时，如果店铺无品牌，可搜款【other/其他】或【无品牌】代替使用！',
  pictureHints: hintsFor3M,
  preparesOnlyTickedShops: true,
  category: tbCategory,

  createRules: () => ({
    ...usualRules(),
    ...usualCategoryRules(),
    desc_text_rule: { input_max_num: 500 },
    sold_price_rule: { price_title: '一口价', price_formula: '' },
  }),
  createService,
  // Each form gets its own copy of the shop with an empty `schemas`, which `loadRules` fills
  // category by category.
  createShop: (shop) => ({ ...shop, category_list: [], schemas: {} }),

  // Resets the rules in place, so that a demand of the former category, such as a size chart, does
  // not linger.
  onCategoryChange({ uploadRules }) {
    Object.assign(uploadRules, usualCategoryRules())
  },
}
