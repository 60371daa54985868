/*
 * Checks a product meant for Xiaohongshu and refuses at the first rule it breaks. `check` covers
 * the fields of the product itself and leaves its attributes and skus to two helpers, which
 * compare them with what the category and the shop offer. Lists left out count as empty, so a
 * product sent without attributes is still refused if the category requires one.
 */
import type { XhsAttribute, XhsAttributeValue, XhsProduct } from '../../../src/project/records/xiaohongshu'
import { refuse } from '../../reply'
import type { OutsideShop } from '../outsideShops'
import {
  checkCombinations,
  checkPictures,
  checkPricesAndStock,
  checkTitle,
  freightTemplate,
  refuseUnfilled,
  refuseUnlisted,
  refuseTooManyValues,
} from './checks'
import { brandIds, type ListingPlatform } from './platform'
import { spaceOf } from './shopSpace'
import { logisticsPlans, XHS_BRAND, xhsAttributes, xhsMarket, xhsVariations } from './xhsCategories'

function checkAttributes(sent: XhsAttributeValue[], attributes: XhsAttribute[]) {
  for (const { id, name, isRequired, values_list = [], propValueMaximum = 1 } of attributes) {
    // Joins all entries with the same property id, so values split over two entries count together
    // against `propValueMaximum`. An entry without `valueList` counts as one value.
    const values = sent
      .filter(({ propertyId }) => propertyId === id)
      .flatMap((one) => one.valueList ?? [{ valueId: one.valueId }])
    if (isRequired && !values.length) refuseUnfilled(name)
    if (values.length > propValueMaximum) refuseTooManyValues(name)
    const listed = values_list.map(({ valueId }) => valueId)
    // An attribute without listed values, such as a text field, accepts any value.
    if (listed.length && !values.every(({ valueId }) => listed.includes(valueId))) refuseUnlisted(id)
  }
}

function checkSkus({ itemList = [], variantIds = [], categoryId }: Partial<XhsProduct>, shop: OutsideShop) {
  const offered = xhsVariations(Number(categoryId)).map(({ id }) => id)
  if (variantIds.length > 2) refuse('最多只能有2种规格')
  if (!variantIds.every((id) => offered.includes(id))) refuse('规格不属于该类目')
  checkCombinations(itemList.map(({ variants }) => variants.map(({ value }) => value)))
  checkPricesAndStock(itemList)

  // Shop 62 has no plans, so any sku sent for it is refused below.
  const plans = logisticsPlans(shop).map(({ planInfoId }) => planInfoId)
  for (const { variants, price, logisticsPlanId, deliveryTime } of itemList) {
    // Comparing as strings makes the order count: s1,s2 does not match s2,s1.
    if (String(variants.map(({ id }) => id)) !== String(variantIds)) refuse('sku的规格与商品不一致')
    if (!Number.isInteger(price)) refuse('sku价格必须是整数（分）')
    if (!plans.includes(logisticsPlanId)) refuse('物流方案不存在')
    if (![24, 48].includes(deliveryTime.time)) refuse('发货时间不合法')
  }
}

export const xhs: ListingPlatform = {
  tree: xhsMarket.tree,
  categoryOf: xhsMarket.categoryOf,
  addressField: 'url',

  check(product: Partial<XhsProduct>, shop, owner) {
    const { brandId, imageUrls = [], imageDescUrls = [], itemList = [], videoUrl } = product
    checkTitle(product.name)
    freightTemplate(shop, product.shippingTemplateId)
    // The brand's attribute lists no values, so `checkAttributes` can't catch an unknown brand.
    if (brandId && !brandIds.includes(Number(brandId))) refuseUnlisted(XHS_BRAND)
    checkAttributes(product.attributes ?? [], xhsAttributes(Number(product.categoryId), shop))
    checkSkus(product, shop)
    checkPictures(owner, shop, {
      main: imageUrls.map(({ link }) => link),
      detail: imageDescUrls.map(({ link }) => link),
      other: itemList.map(({ specImage }) => specImage),
    })
    if (videoUrl && !spaceOf(owner, shop).idOf(videoUrl)) refuse('视频不存在')
  },
}
