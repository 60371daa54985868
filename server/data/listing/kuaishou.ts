/*
 * Decides whether a product sent to a Kuaishou shop is accepted. One lookup by category gives both
 * the properties, which are checked first, and the service terms, which are checked last, with
 * SKUs and pictures between them. The first refusal ends the check. Properties can depend on the
 * values chosen for other properties, so they are judged against the whole list that was sent and
 * not one by one.
 */
import type {
  KsProduct,
  KsProductProperty,
  KsProductSku,
  KsProperty,
  KsServiceRule,
} from '../../../src/project/records/kuaishou'
import { refuse } from '../../reply'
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
import { BRAND, ksConfig, ksMarket, NO_BRAND } from './kuaishouCategories'
import { brandIds, type ListingPlatform } from './platform'

const MOST_SPECS = 3
const MOST_PICTURES = 9

/** The field that a property's value is sent in, by its `propInputType`. */
const valueFields: Record<string, keyof KsProductProperty | undefined> = {
  TEXT: 'textPropValue',
  DATETIME: 'textPropValue',
  RADIO: 'radioPropValue',
  CHECKBOX: 'checkBoxPropValuesList',
}

/**
 * The brand property has no options of its own, so its ids come from the shared brand list.
 */
const allowedIds = ({ propId, options = [] }: KsProperty) =>
  propId === BRAND ? [NO_BRAND, ...brandIds] : options.map(({ propValueId }) => propValueId)

function checkProperties(sent: KsProductProperty[], properties: KsProperty[]) {
  const entryOf = (id: unknown) => sent.find(({ propId }) => Number(propId) === id)
  // Text entries have neither field and give an empty list, so they pass the tests of count and
  // options below.
  function chosenIn(id: unknown) {
    const entry = entryOf(id)
    return [entry?.radioPropValue ?? entry?.checkBoxPropValuesList ?? []]
      .flat()
      .map(({ propValueId }) => Number(propValueId))
  }

  for (const property of properties) {
    const { propId, propName, prePropValues = [] } = property
    const entry = entryOf(propId)
    // True when there are no prerequisites. 印花工艺 needs value 22002 of 图案; if 22001 is chosen, it
    // may be left out but is refused when sent.
    const isShown = prePropValues.every((parent) =>
      parent.propValues.some(({ propValueId }) => chosenIn(parent.propId).includes(Number(propValueId))),
    )
    if (!entry && isShown && property.required) refuseUnfilled(propName)
    if (!entry) continue
    if (!isShown) refuse(`属性[${propName}]与其前置属性不匹配`)
    // IMAGE and DATETIMERANGE have no field in the table, so a property of these types is refused
    // when sent.
    const field = valueFields[property.propInputType]
    if (!field || !entry[field]) refuse(`属性[${propName}]的值类型不正确`)
    if (chosenIn(propId).length > (property.propValueMaximum ?? 1)) refuseTooManyValues(propName)
    if (!property.customInput && !chosenIn(propId).every((id) => allowedIds(property).includes(id)))
      refuseUnlisted(propId)
  }
}

function checkSkus(skus: KsProductSku[]) {
  checkCombinations(skus.map(({ skuProps }) => skuProps.map(({ propValueName }) => propValueName)))
  checkPricesAndStock(skus.map(({ skuSalePrice, skuStock }) => ({ price: skuSalePrice, stock: skuStock })))
  for (const { skuSalePrice, skuProps } of skus) {
    if (!Number.isInteger(skuSalePrice)) refuse('sku价格须以分为单位')
    if (skuProps.length > MOST_SPECS) refuse(`最多只能有${MOST_SPECS}种规格`)
    // The picture check takes the SKU's picture from this one main spec.
    if (skuProps.filter(({ isMainProp }) => isMainProp).length !== 1) refuse('必须且只能有一个主规格')
  }
}

function checkService(rule: Partial<KsServiceRule>, config: ReturnType<typeof ksConfig>['categoryConfig']) {
  const { minOrderCount: min = 0, maxOrderCount: max = 0 } = rule
  // Some categories list their rules as numbers and others as texts, so both sides are compared as
  // text.
  if (!config.refundRuleList.map(String).includes(String(rule.refundRule)))
    refuse('该类目不支持所选的退款规则')
  // The config's numbers become booleans, so 2 counts as true. The comparison is strict: a promise
  // left out is refused even where the category asks for none, so false must be sent.
  for (const promise of ['allergyRefund', 'brokenRefund', 'freshRotRefund'] as const)
    if (rule.servicePromise?.[promise] !== Boolean(config[promise])) refuse('服务承诺与类目要求不符')
  if (!['86400', '172800'].includes(rule.promiseDeliveryTime ?? '')) refuse('承诺发货时间不正确')
  // 1: a minimum, 2: a maximum, 3: both.
  const hasMin = [1, 3].includes(rule.orderPurchaseLimitType ?? 0)
  const hasMax = [2, 3].includes(rule.orderPurchaseLimitType ?? 0)
  // A limit must be above 0 exactly when the type includes it. Type 3 with 2 and 5 passes but with
  // 5 and 5 fails, and type 1 fails if a maximum of 5 is sent too.
  if (hasMin !== min > 0 || hasMax !== max > 0 || (hasMax && min >= max)) refuse('限购设置不正确')
}

export const kuaishou: ListingPlatform = {
  tree: ksMarket.tree,
  addressField: 'url',
  categoryOf: ksMarket.categoryOf,

  check(product: Partial<KsProduct>, shop, owner) {
    const { imageUrls = [], detailImageUrls = [], skuList = [] } = product
    const { propConfigs, categoryConfig } = ksConfig(Number(product.categoryId))
    checkTitle(product.title)
    freightTemplate(shop, product.expressTemplateId)
    checkProperties(product.itemPropValues ?? [], propConfigs)
    checkSkus(skuList)
    if (imageUrls.length > MOST_PICTURES) refuse(`主图不能超过${MOST_PICTURES}张`)
    checkPictures(owner, shop, {
      main: imageUrls,
      detail: detailImageUrls,
      other: skuList.map(({ skuProps }) => skuProps.find(({ isMainProp }) => isMainProp)?.imageUrl),
    })
    checkService(product.serviceRule ?? {}, categoryConfig)
  },
}
