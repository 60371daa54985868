/*
 * Decides whether a product sent to a Douyin shop is accepted, and remembers per user and shop
 * which videos and seller codes exist. The check goes from the title through properties, size
 * chart, SKUs and pictures to video and code, and the first refusal ends it. What is required
 * depends on the product's leaf category. A video has to be added before a product can refer to
 * it, and the code of an accepted product is taken from then on.
 */
import type { DyProduct } from '../../../src/project/records/douyin'
import { refuse } from '../../reply'
import type { OutsideShop } from '../outsideShops'
import type { Owner } from '../owner'
import { sizeTemplates } from '../shopSettings'
import {
  addUpTo100,
  checkCombinations,
  checkPictures,
  checkPricesAndStock,
  checkTitle,
  freightTemplate,
  refuseUnfilled,
  refuseTooManyValues,
  refuseUnknownValue,
} from './checks'
import {
  douyinCategoryOf,
  douyinProperties,
  douyinRule,
  douyinTree,
  DY_BRAND,
  type SentProperty,
} from './douyinCategories'
import { brandIds, type ListingPlatform } from './platform'

type Product = Partial<DyProduct>

const NO_BRAND = 596120136

const makeShop = () => ({
  audit_auto_rectify_rule: { is_grant: false, ungranted_reason: 1 },
  /** Ids of the videos, by `material_id`. */
  videos: new Map<number, string>(),
  /** The sellers' codes (`outer_product_id`) of its products. */
  codes: new Set<string>(),
})

/** What Douyin stores about a shop. */
export const douyinShop = ({ state, user }: Owner, shop: OutsideShop) =>
  state.part(makeShop, `${user.id} ${shop.id}`)

function checkProperties({ property_list = {} }: Product, properties: SentProperty[]) {
  for (const { property_id, property_name: name, type, required, options = [], ...rule } of properties) {
    const entries = property_list[property_id] ?? []
    if (required && !entries.length) refuseUnfilled(name)
    if (entries.length > (rule.multi_select_max ?? 1)) refuseTooManyValues(name)
    // The brand property comes with an empty options list, so its allowed ids are put together
    // here.
    const listed =
      property_id === DY_BRAND ? [NO_BRAND, ...brandIds] : options.map(({ value_id }) => value_id)
    // Covers select and multi_select. Materials are multi_value_measure, so their values are not
    // compared with the options.
    if (type.endsWith('select') && entries.some(({ value }) => !listed.includes(Number(value))))
      refuseUnknownValue(name)
    if (type !== 'multi_value_measure' || !entries.length) continue
    // The first value of an entry is the material, the second its percentage. Shares of 95.5 and
    // 4.5 become 9550 and 450, which make exactly 10000.
    const shares = entries.map(({ measure_info }) => measure_info?.values[1]?.value)
    if (!addUpTo100(shares)) refuse(`属性[${name}]的含量之和必须为100%`)
  }
}

function checkSizeChart({ size_info_template_id: id, category_leaf_id }: Product) {
  const rule = douyinRule(Number(category_leaf_id)).component_template_rule
  if (!id) return rule.must_input ? refuse('尺码模板不能为空') : undefined
  const chart = sizeTemplates.find(({ template_id }) => template_id === Number(id))
  // An unknown id leaves chart undefined, which never equals the category's text, so it is refused
  // like a chart of the wrong kind.
  if (chart?.template_sub_type !== rule.support_template_sub_type) refuse('尺码模板与类目不匹配')
}

function checkSkus({ spec_list = {}, spec_prices = [], category_leaf_id }: Product) {
  const specs = Object.values(spec_list)
  // A missing name stays undefined and counts as one value: 2 colours, 3 sizes and no third spec
  // need 2 × 3 × 1 = 6 SKUs.
  const skus = spec_prices.map((sku) => [sku.spec_detail_name1, sku.spec_detail_name2, sku.spec_detail_name3])
  checkCombinations(skus)
  checkPricesAndStock(spec_prices.map(({ price, stock_num }) => ({ price, stock: stock_num })))
  if (!spec_prices.every(({ price }) => Number.isInteger(price))) refuse('sku价格必须是整数（分）')
  // Names are matched by position: spec_detail_name1 must be in the first list of spec_list, and
  // so on.
  if (!skus.every((sku) => specs.every((values, at) => values.includes(sku[at] ?? ''))))
    refuse('sku的规格与商品不一致')

  for (const sale of douyinRule(Number(category_leaf_id)).product_spec_rule.required_spec_details) {
    const values = spec_list[sale.sell_property_name] ?? refuse(`缺少规格[${sale.sell_property_name}]`)
    const listed = sale.property_values.map(({ sell_property_value_name }) => sell_property_value_name)
    if (!sale.support_diy && !values.every((value) => listed.includes(value)))
      refuse(`规格[${sale.sell_property_name}]不支持自定义`)
  }
}

export const douyin: ListingPlatform = {
  tree: douyinTree,
  categoryOf: douyinCategoryOf,
  addressField: 'image_url',
  needsFolder: true,

  addVideo({ id }, shop, owner) {
    // A shop_id of 7 and an id of 12 give v0d7g12. Products name the video by this text, not by
    // the number.
    douyinShop(owner, shop).videos.set(id, `v0d${shop.shop_id}g${id}`)
    return { material_id: id }
  },

  check(product: Product, shop, owner) {
    const { videos, codes } = douyinShop(owner, shop)
    const { material_video_id: video, outer_product_id: code } = product
    checkTitle(product.name)
    freightTemplate(shop, product.freight_id)
    if (!product.mobile) refuse('客服电话不能为空')
    if (product.presell_type === 1 && !product.presell_end_time) refuse('预售结束时间不能为空')
    checkProperties(product, douyinProperties(Number(product.category_leaf_id), shop))
    checkSizeChart(product)
    checkSkus(product)
    checkPictures(owner, shop, {
      main: product.pic_images ?? [],
      detail: product.description_images ?? [],
      other: [
        ...Object.values(product.spec_pic_list ?? {}),
        ...[product.main_image_three_to_four, product.white_back_ground_pic_url].filter(Boolean),
      ],
    })
    if (video && ![...videos.values()].includes(video)) refuse('视频不存在')
    if (code && codes.has(code)) refuse('outProductId或者outerProductId已经存在')
    // Added last, so a product refused above leaves its code free for another try.
    if (code) codes.add(code)
  },
}
