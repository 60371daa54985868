import { platformCode } from '@/common/platformHelper'
import type { UploadPlatform } from '../common/platform'
import { pddCategory, usualCategoryRules } from './category'
import { createService, usualWeight, type PddForm } from './service'

export const pddPlatform: UploadPlatform<PddForm> = {
  platform_name: '拼多多',
  platform_code: 'pdd',
  platform_type: platformCode.pinduoduo,
  platform_shop_type: 1,
  nullBrandValue: { brand_id: '', name_cn: '', name_en: '' },
  pictureHints: {
    main: '提示：仅支持png、jpg、jpeg格式，宽高至少480*480px,大小3M内，最多支持10张图片',
    detail: '提示：仅支持png、jpg、jpeg格式，单张详情图宽度大于480px,大小3M内，最多支持50张图片',
  },
  skuPrices: { skuPriceText: '单买价', discount: true },
  category: pddCategory,

  createRules: () => ({
    ...usualCategoryRules(),
    cate_template_rule: { max_num: 3 },
    goods_title_rule: { input_max_num: 60 },
    goods_images_rule: { select_max_num: 10, limit_scale: false, scale_list: ['1:1'] },
    desc_images_rule: { select_max_num: 50, limit_scale: false },
    sku_images_rule: { select_max_num: 1, limit_scale: false, scale_list: ['1:1'] },
    baidi_image_rule: { select_max_num: 1, limit_scale: true, scale_list: ['1:1'] },
    vertical_image_rule: { select_max_num: 1, limit_scale: true, scale_list: ['2:3'] },
    goods_video_rule: { custom_upload: true },
    goods_sku_rule: {
      max_price: 0,
      min_price: 0,
      between_price: '',
      store_count: 0,
      lirun_formula: '批发价 + 20',
      retail_lirun_formula: '批发价 * 1.1',
    },
    sold_price_rule: { price_title: '参考价', price_formula: '最高价 * 1.5' },
  }),
  createService,
  createShop: (shop) => ({ ...shop, two_discount: 95 }),

  initShop(shop, { uploadRules }) {
    shop.two_discount = uploadRules.two_pieces_discount_rule.recommend_two_pieces_discount
  },
  initService({ serviceDatas, uploadDatas }) {
    serviceDatas.weight = usualWeight(uploadDatas.path)
  },
}
