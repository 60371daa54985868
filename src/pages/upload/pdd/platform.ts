import { platformCode, platformName } from '@/project/records/platforms'
import { hintsFor3M } from '../common/pictureHints'
import type { UploadPlatform } from '../common/platform'
import { usualRules } from '../common/rules'
import { pddCategory, usualCategoryRules } from './category'
import { createService, usualWeight, type PddForm } from './service'

export const pddPlatform: UploadPlatform<PddForm> = {
  platform_name: platformName(platformCode.pinduoduo),
  platform_code: 'pdd',
  platform_type: platformCode.pinduoduo,
  nullBrandValue: { brand_id: '', name_cn: '', name_en: '' },
  pictureHints: hintsFor3M,
  skuPrices: { skuPriceText: '单买价', discount: true },
  hasVideo: true,
  category: pddCategory,

  createRules: () => ({
    ...usualRules({ retail_lirun_formula: '批发价 * 1.1' }),
    ...usualCategoryRules(),
    vertical_image_rule: { select_max_num: 1, limit_scale: true, scale_list: ['2:3'] },
    sold_price_rule: { price_title: '参考价', price_formula: '最高价 * 1.5' },
  }),
  createService,
  createShop: (shop) => shop,

  initShop(shop, { uploadRules }) {
    shop.two_discount ??= uploadRules.two_pieces_discount_rule.recommend_two_pieces_discount
  },
  onCategoryChange({ shopList }) {
    for (const shop of shopList) shop.two_discount = undefined
  },
  initService({ serviceDatas, uploadDatas }) {
    serviceDatas.weight = usualWeight(uploadDatas.path)
  },
}
