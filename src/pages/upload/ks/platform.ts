/*
 * Describes Kuaishou to the shared upload form: its codes, the brand used when none is chosen, its
 * category source and its limits.
 */
import { platformCode, platformName } from '@/project/records/platforms'
import { hintsFor3M } from '../common/pictureHints'
import type { UploadPlatform } from '../common/platform'
import { mainPictures, usualRules } from '../common/rules'
import { ksCategory } from './category'
import { createService, type KsForm } from './service'

export const ksPlatform: UploadPlatform<KsForm> = {
  platform_name: platformName(platformCode.kuaishou),
  platform_code: 'ks',
  platform_type: platformCode.kuaishou,
  nullBrandValue: { brand_id: '95038', name_cn: '其他/other', name_en: '' },
  pictureHints: hintsFor3M,
  category: ksCategory,

  // A function, so each call builds a new object. The usual rules are spread first, so the
  // Kuaishou entries after them win where both define a rule.
  createRules: () => ({
    ...usualRules(),
    short_title_rule: { input_max_num: 20 },
    recommend_title_rule: { input_max_num: 24 },
    goods_images_rule: mainPictures(9),
    sold_price_rule: { price_title: '划线价', price_formula: '' },
  }),
  createService,
  createShop: (shop) => shop,
}
