/*
 * Decides whether a product sent to a JD shop is accepted, using the attributes and sale rules of
 * its category. Plain fields come first, then attributes, SKUs and pictures, and the first refusal
 * ends the check. Shops of one main account follow narrower rules for attributes and market price.
 * Sale values carry JSON text, which is parsed here and compared with the model of their rule.
 */
import type { JdAttribute, JdPromise } from '../../../src/project/records/jingdong'
import type { JdProduct, JdSaleValue } from '../../../src/project/records/jingdongProduct'
import { refuse } from '../../reply'
import type { OutsideShop } from '../outsideShops'
import type { Owner } from '../owner'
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
import { jdMarket, jdProperties, jdSaleRules, type SaleRule } from './jdCategories'
import { brandIds, type ListingPlatform } from './platform'

const SMALL_SHOP = 2
/**
 * Key in imageListMap for the pictures of the product as a whole. Colour ids that pass the SKU
 * check have eleven digits, so none can equal it.
 */
const MAIN_COLOUR = '0000000000'

/**
 * Ids are built from the shop's id: shop 42 has 42001 to 42003, so a template of another shop is
 * not found.
 */
export const promisesOf = ({ id }: OutsideShop): JdPromise[] =>
  ['48小时内发货', '24小时内发货', '72小时内发货'].map((templateName, at) => ({
    templateId: id * 1000 + at + 1,
    templateName,
  }))

const featureOf = ({ features }: JdAttribute, name: string) =>
  features.find(({ key }) => key === name)?.fvalue

function checkProperties(sent: JdProduct['multiCateProps'], attributes: JdAttribute[], isSmall: boolean) {
  for (const attribute of attributes) {
    const { id, name, isRequired, attrValueList } = attribute
    const entry = sent.find(({ attrId }) => Number(attrId) === id)
    // Comes before the required test, so an attribute that small shops lack is not demanded from
    // them.
    if (isSmall && !featureOf(attribute, 'isCStore')) {
      if (entry) refuse(`该店铺不支持属性[${name}]`)
    } else if (isRequired && !entry) refuseUnfilled(name)
    if (!entry) continue

    if (!entry.attrValues.every((value) => attrValueList.some(({ id }) => id === Number(value))))
      refuseUnknownValue(name)
    // Without valCount the limit is NaN and the comparison false, so the number of values is not
    // limited.
    if (entry.attrValues.length > Number(featureOf(attribute, 'valCount'))) refuseTooManyValues(name)
    if (featureOf(attribute, 'inputPercent') && !addUpTo100(entry.expands ?? []))
      refuse(`属性[${name}]的含量之和必须为100%`)
  }
}

function readAlias(alias: string): { id?: number; value?: unknown; unit?: string }[] {
  try {
    // Spreading inside the try also catches JSON that is no list, such as null or 5. The empty
    // result then fails the model test in checkSaleValue.
    return [...JSON.parse(alias)]
  } catch {
    return []
  }
}

function checkSaleValue(sent: JdSaleValue | undefined, { attribute, model, isLocked, units }: SaleRule) {
  const { name, attrValueList } = attribute
  if (!sent) return refuse(`缺少销售属性[${name}]`)
  const [told, quantity] = readAlias(sent.attrValueAlias[0])
  const [id] = sent.attrValues
  if (told?.id !== model || !told.value) refuse(`销售属性[${name}]的值不符合模板`)
  // A locked value needs a listed id together with that id's name. Otherwise the id is seven zeros
  // and four digits, such as 00000000012.
  const isKnown = isLocked
    ? attrValueList.some((value) => value.id === Number(id) && value.name === told.value)
    : /^0{7}\d{4}$/.test(String(id))
  if (!isKnown) refuse(`销售属性[${name}]的值不存在`)
  if (units && !units.includes(quantity?.unit ?? '')) refuse(`销售属性[${name}]缺少单位`)
}

function checkSkus({ skuList = [], categoryId }: Partial<JdProduct>) {
  checkCombinations(skuList.map(({ saleAttrs }) => saleAttrs.map(({ attrValues }) => attrValues[0])))
  checkPricesAndStock(skuList.map(({ jdPrice, stockNum }) => ({ price: jdPrice, stock: stockNum })))
  for (const rule of jdSaleRules(Number(categoryId))) {
    for (const { saleAttrs } of skuList)
      checkSaleValue(
        saleAttrs.find(({ attrId }) => Number(attrId) === rule.attribute.id),
        rule,
      )
  }
}

function checkMedia(product: Partial<JdProduct>, shop: OutsideShop, owner: Owner) {
  const { imageListMap = {}, introduction = '', skuList = [] } = product
  const { [MAIN_COLOUR]: main = [], ...byColour } = imageListMap
  for (const { saleAttrs, guideImageList } of skuList) {
    const [colour] = saleAttrs[0].attrValues
    if (!byColour[colour]?.length || guideImageList[0]?.colorId !== colour)
      refuse('每个颜色都需要主图和导购图')
  }
  const ofSkus = [...Object.values(byColour), ...skuList.map(({ guideImageList }) => guideImageList)].flat()
  // Text like imgzone/a/b.jpg" yields a/b.jpg. An introduction without such pictures gives an
  // empty list, which is refused.
  checkPictures(owner, shop, {
    main: main.map(({ imgUrl }) => imgUrl),
    detail: [...introduction.matchAll(/imgzone\/([^"]*)"/g)].map(([, path]) => path),
    other: ofSkus.map(({ imgUrl }) => imgUrl),
  })
}

export const jd: ListingPlatform = {
  tree: jdMarket.tree,
  categoryOf: jdMarket.categoryOf,
  addressField: 'image_url',
  needsFolder: true,

  check(product: Partial<JdProduct>, shop, owner) {
    const isSmall = shop.main_account_id === SMALL_SHOP
    checkTitle(product.title)
    freightTemplate(shop, product.transportId)
    if (!brandIds.includes(Number(product.brandId))) refuse('品牌不存在')
    if (!promisesOf(shop).some(({ templateId }) => templateId === Number(product.promiseId)))
      refuse('发货时效模板不存在')
    // The negated comparison also refuses a missing price, which becomes NaN; a test for <= 0
    // would let it pass.
    if (!(Number(product.jdPrice) > 0)) refuse('京东价必须大于0')
    if (isSmall && Number(product.marketPrice) !== 0) refuse('该店铺不支持设置市场价')
    checkProperties(product.multiCateProps ?? [], jdProperties(Number(product.categoryId)), isSmall)
    checkSkus(product)
    // Must follow checkSkus, which refuses SKUs without sale attributes, because checkMedia reads
    // the colour from saleAttrs[0].
    checkMedia(product, shop, owner)
  },
}
