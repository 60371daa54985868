/*
 * Checks a product against its category and refuses it at the first rule it breaks. The last entry
 * of `cats` selects the category, whose rule says which attributes are needed and whether returns
 * must be accepted. Prices, pictures and combinations are brought into a common shape for the
 * shared checks.
 */
import type { SphAttribute, SphAttributeValue, SphProduct } from '../../../src/project/records/wechatShop'
import { refuse } from '../../reply'
import {
  checkCombinations,
  checkPictures,
  checkPricesAndStock,
  checkTitle,
  freightTemplate,
  refuseUnfilled,
  refuseUnlisted,
} from './checks'
import { brandIds, type ListingPlatform, pathTo } from './platform'
import { WECHAT_BRAND, wechatCategory, wechatMarket } from './wechatCategories'

const NO_BRAND = 2_100_000_000

function isValid(sent: string, { type_v2, value }: SphAttribute) {
  // For choices these are the allowed values, for numbers the allowed units. "250 g" is split into
  // 250 and g; a plain integer has no unit, and its empty list splits into one empty text, which
  // matches.
  const listed = value.split(';')
  if (type_v2 === 'select_one') return listed.includes(sent)
  if (type_v2 === 'select_many') return sent.split(';').every((one) => listed.includes(one))
  if (type_v2 === 'string') return true
  const [number, unit = ''] = sent.split(' ')
  return (type_v2.includes('integer') ? /^\d+$/ : /^\d+(\.\d{0,4})?$/).test(number) && listed.includes(unit)
}

function checkAttributes(sent: SphAttributeValue[], attributes: SphAttribute[]) {
  for (const attribute of attributes) {
    // Matched by name. A missing attribute becomes an empty text, which only a required one
    // refuses.
    const value = String(sent.find(({ attr_key }) => attr_key === attribute.name)?.attr_value ?? '')
    if (!value && attribute._required) refuseUnfilled(attribute.name)
    if (value && !isValid(value, attribute)) refuse(`属性[${attribute.name}]的值不合法`)
  }
}

export const wechat: ListingPlatform = {
  tree: wechatMarket.tree,
  categoryOf: wechatMarket.categoryOf,
  addressField: 'image_url',

  check(product: Partial<SphProduct>, shop, owner) {
    const { cats = [], skus = [], head_imgs = [], desc_info, extra_service } = product
    const path = cats.map(({ cat_id }) => Number(cat_id))
    // Without categories the id is 0, which `wechatCategory` refuses.
    const id = path.at(-1) ?? 0
    const category = wechatCategory(id, shop)
    // The whole path from the top is compared, so a correct last category with a wrong or missing
    // parent is refused.
    if (String(path) !== String(pathTo(wechatMarket.tree, id).map((one) => one.id))) refuse('类目层级不匹配')

    checkTitle(product.title)
    freightTemplate(shop, product.express_info?.template_id)
    if (![NO_BRAND, ...brandIds].includes(Number(product.brand_id))) {
      refuseUnlisted(WECHAT_BRAND)
    }
    if (category.seven_day_return && !extra_service?.seven_day_return) refuse('该类目必须支持七天无理由退货')
    checkAttributes(product.attrs ?? [], category.product_attr_list)

    checkCombinations(skus.map(({ sku_attrs }) => sku_attrs.map(({ attr_value }) => attr_value)))
    checkPricesAndStock(skus.map(({ sale_price, stock_num }) => ({ price: sale_price, stock: stock_num })))
    checkPictures(owner, shop, {
      main: head_imgs,
      detail: desc_info?.imgs ?? [],
      other: skus.map(({ thumb_img }) => thumb_img),
    })
  },
}
