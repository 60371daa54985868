import type { GoodsSkuRule, PictureRule, UploadRules } from '@/project/records/upload'

/** At most this many main pictures, in any proportions. Only those that the user crops become square. */
export const mainPictures = (select_max_num: number): PictureRule => ({
  select_max_num,
  limit_scale: false,
  scale_list: ['1:1'],
})

/** The limits that most platforms have. A platform replaces those that differ. */
export const usualRules = (skus: Partial<GoodsSkuRule> = {}): UploadRules => ({
  cate_template_rule: { max_num: 3 },
  goods_title_rule: { input_max_num: 60 },
  goods_images_rule: mainPictures(10),
  desc_images_rule: { select_max_num: 50, limit_scale: false },
  sku_images_rule: { select_max_num: 1, limit_scale: false, scale_list: ['1:1'] },
  baidi_image_rule: { select_max_num: 1, limit_scale: true, scale_list: ['1:1'] },
  vertical_image_rule: { select_max_num: 1, limit_scale: true, scale_list: ['3:4'] },
  goods_video_rule: { custom_upload: true },
  product_spec_rule: {
    support_property_diy: false,
    max_spec_num_limit: 3,
    required_spec_details: [],
    custom_spec_details: [],
  },
  goods_sku_rule: {
    max_price: 0,
    min_price: 0,
    between_price: '',
    store_count: 0,
    lirun_formula: '批发价 + 20',
    retail_lirun_formula: '',
    ...skus,
  },
  sold_price_rule: { price_title: '售卖价', price_formula: '' },
})
