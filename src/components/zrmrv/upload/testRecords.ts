/** Small records for tests of the upload. */
import type {
  SourceGoods,
  SourceSku,
  UploadGoodsItem,
  UploadRules,
  UploadSpec,
} from '@/project/records/upload'
import { initGoodsDatas } from './common/common'
import { copySpec } from './common/spec'

/**
 * The name serves as the id, and the position of a value as its `value_id`: for M and L these are
 * 0 and 1.
 */
export const aSourceSpec = (spec_name: string, values: string[]) => ({
  spec_id: spec_name,
  spec_name,
  is_upload_image: 0,
  list: values.map((value, value_id) => ({ value, value_id, image: `${value}.jpg` })),
})

/**
 * Uses `copySpec` as the converters do. `more` is spread last, so it wins over the copied fields.
 */
export const aSpec = (name: string, values: string[], more: Partial<UploadSpec> = {}): UploadSpec => ({
  ...copySpec(aSourceSpec(name, values)),
  ...more,
})

/**
 * `key_name` joins the values of the specs with an underscore, as in 红_M, and the sku code is
 * derived from it.
 */
export const aSourceSku = (
  key_name: string,
  price: number | string,
  more: Partial<SourceSku> = {},
): SourceSku => ({
  key_name,
  price,
  store_count: 9,
  sku_img: '',
  sku_code: `code:${key_name}`,
  ...more,
})

/**
 * The skus differ in form: the second has its values in reverse order, spaces around the
 * underscore and its price as text, and the third has no stock. 蓝 with L has no sku at all. An
 * entry in `more` replaces the whole default, so other specs usually need other skus too.
 */
export const aGoods = (more: Partial<SourceGoods> = {}): UploadGoodsItem =>
  initGoodsDatas({
    id: 1,
    title: '针织开衫',
    goods_sn: 'A12',
    shop_name: '云裳',
    price: 30,
    pt_c_id: 7,
    pt_c_id_path: [1, 7],
    path: '女装-针织衫',
    cate_path: '女装',
    attr: [],
    spec: [aSourceSpec('颜色', ['红', '蓝']), aSourceSpec('尺码', ['M', 'L'])],
    sku_list: [
      aSourceSku('红_M', 30),
      aSourceSku('L _ 红', '30', { additional_price: '5' }),
      aSourceSku('蓝_M', 32, { store_count: 0 }),
    ],
    goods_image: [],
    image_desc: [],
    goods_image_arr: [],
    image_desc_arr: [],
    baiditu_url: '',
    video_url: '',
    ...more,
  })

/**
 * Builds new objects on each call, so a test can change its rules without affecting the next one.
 */
export function someRules(): UploadRules {
  const pictures = (select_max_num: number) => ({ select_max_num, limit_scale: false })
  // `between_price` repeats the lowest and highest price as text, so the three have to change
  // together. The limit of 2 specs fits the two that `aGoods` has.
  return {
    cate_template_rule: { max_num: 3 },
    goods_title_rule: { input_max_num: 60 },
    goods_images_rule: pictures(10),
    desc_images_rule: pictures(50),
    sku_images_rule: pictures(1),
    baidi_image_rule: pictures(1),
    vertical_image_rule: pictures(1),
    goods_video_rule: { custom_upload: true },
    product_spec_rule: {
      max_spec_num_limit: 2,
      support_property_diy: true,
      required_spec_details: [],
      custom_spec_details: [],
    },
    goods_sku_rule: {
      max_price: 35,
      min_price: 30,
      between_price: '30.00-35.00',
      store_count: 100,
      lirun_formula: '批发价 + 20',
      retail_lirun_formula: '批发价 * 1.1',
    },
    sold_price_rule: { price_title: '参考价', price_formula: '最高价 * 1.5' },
  }
}
