import { xhsConverter } from '@/components/zrmrv/upload/xhs'
import { createSpecRule } from '@/components/zrmrv/upload/xhs/spec'
import { $api } from '@/project/api'
import { platformCode, platformName } from '@/project/records/platforms'
import type { UploadRules } from '@/project/records/upload'
import type { XhsAttribute } from '@/project/records/xiaohongshu'
import { loadProperties, loadRules } from '../common/categoryParts'
import { hintsFor3M } from '../common/pictureHints'
import type { CategorySource, UploadPlatform } from '../common/platform'
import { usualRules } from '../common/rules'
import { presetPlan } from './logistics'
import { createService, type XhsForm } from './service'

const category: CategorySource<XhsAttribute, Pick<UploadRules, 'product_spec_rule'>> = {
  converter: xhsConverter,

  async load(request) {
    const params = { shop_id: request.shop.id, cate_id: request.cate_id }
    const [propertys, variations] = await Promise.all([
      loadProperties(request, () => $api.upload.loadXhsUploadCategoryPropertyList(params)),
      loadRules(request, () => $api.upload.loadXhsUploadCategoryRuleList(params)),
    ])
    return { propertys, rules: { product_spec_rule: createSpecRule(variations) } }
  },
}

export const xhsPlatform: UploadPlatform<XhsForm> = {
  platform_name: platformName(platformCode.xiaohongshu),
  platform_code: 'xhs',
  platform_type: platformCode.xiaohongshu,
  nullBrandValue: { brand_id: '', name_cn: '', name_en: '' },
  pictureHints: hintsFor3M,
  hasVideo: true,
  treeVersion: 2,
  category,

  createRules: () => ({
    ...usualRules(),
    goods_sn_rule: { input_max_num: 60 },
    sold_price_rule: { price_title: '销售价', price_formula: '' },
  }),
  createService,
  createShop: (shop) => ({ ...shop, logistics_List: [], logisticsPlanId: '', logisticsPlanName: '' }),

  initShop: presetPlan,
  onShopTicked(shop) {
    if (shop.logistics_List.length === 0) void presetPlan(shop)
  },
}
