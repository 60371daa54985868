/*
 * Checks a Kuaishou form and turns it, with one shop and the uploaded pictures, into the product
 * that is sent. Brand and filled properties are gathered into one list first, from which both the
 * values by name and the platform's property entries are made. The service rules are worked out
 * from the user's choices together with the category's rules, so both must be loaded in the form.
 * `ksSubmit` passes all this on to the shared upload steps.
 */
import { yuanToFenCut } from '@/common/money'
import type {
  KsProduct,
  KsProductProperty,
  KsProductSku,
  KsServiceRule,
  KsValue,
} from '@/project/records/kuaishou'
import type { UploadShop, UploadSku } from '@/project/records/upload'
import { checkLength, filledProperties, type CheckRules } from '../common/submit/checks'
import {
  sentBrand,
  sentProperties,
  valuesByName,
  type Choice,
  type SentProperty,
} from '../common/submit/properties'
import { brandRefusalText } from '../common/submit/refusals'
import type { SubmitSteps } from '../common/submit/steps'
import { skuPictureUrl, uploadedUrls, type UploadTask } from '../common/submit/task'
import { limitType, promisesOf, refundOption, type KsForm } from './service'

const checks: CheckRules<KsForm> = {
  backendName: '快手',
  soldPriceTitle: '划线价',
  brand: 'ifRequired',

  beforePictures(report, { uploadDatas, uploadRules }) {
    // The limits come from the form's rules, which `ksPlatform` sets to 20 for the short title and
    // 24 for the selling point.
    checkLength(report, '短标题', uploadDatas.short_title, uploadRules.short_title_rule)
    checkLength(report, '商品卖点', uploadDatas.recommend_title, uploadRules.recommend_title_rule)
  },

  service({ error }, { serviceDatas }) {
    const { minOrderCount: min, maxOrderCount: max } = serviceDatas.orderPurchaseLimitType
    // A maximum of 0 means no limit, so it is tested first; otherwise 3 to 0 would be refused.
    // Equal bounds are refused as well: 2 to 3 passes, 3 to 3 does not.
    if (max && min >= max) error('[商品限购]服务每笔订单‘最少购买’必须小于‘最多购买’！')
  },
}

const toKsValue = ({ name, value_id }: Choice): KsValue => ({ propValue: name, propValueId: value_id })

function toKsProperty({ id, name, value }: SentProperty): KsProductProperty {
  const named = { propId: id, propName: name }
  // Arrays must be handled before the next test, since `typeof` gives 'object' for them too and
  // several choices would be sent as a single one.
  if (Array.isArray(value)) return { ...named, checkBoxPropValuesList: value.map(toKsValue) }
  if (typeof value === 'object') return { ...named, radioPropValue: toKsValue(value) }
  return { ...named, textPropValue: value }
}

/**
 * The price goes from yuan to whole fen, with further decimals cut off: '4.35' becomes 435 and
 * 55.559 becomes 5555. The order of `sku.specs` matters, because the first spec is marked as the
 * main one and is the only one with the SKU's picture.
 */
const skuOf = (sku: UploadSku, task: UploadTask): KsProductSku => ({
  skuNick: sku.sku_code,
  skuSalePrice: yuanToFenCut(sku.sku_price),
  skuStock: sku.store_count,
  skuProps: sku.specs.map(({ spec_name, value }, position) => ({
    isMainProp: position === 0 ? 1 : 0,
    imageUrl: position === 0 ? skuPictureUrl(task, sku) : '',
    propName: spec_name,
    propValueGroupId: '0',
    propValueName: value,
    propVersion: '1',
  })),
})

function serviceRuleOf(form: KsForm): KsServiceRule {
  const { immediatelyOnOfflineFlag, promiseDeliveryTime, orderPurchaseLimitType } = form.serviceDatas
  // `refundOption` is used instead of the stored choice, which the category may not allow. The
  // limit type is computed from the same two bounds that are spread in after it, so they agree: 2
  // and 10 give type 3.
  return {
    immediatelyOnOfflineFlag: immediatelyOnOfflineFlag.value,
    promiseDeliveryTime: promiseDeliveryTime.value,
    refundRule: refundOption(form).value,
    servicePromise: promisesOf(form),
    orderPurchaseLimitType: limitType(orderPurchaseLimitType),
    ...orderPurchaseLimitType,
  }
}

function ksProduct(form: KsForm, shop: UploadShop, task: UploadTask): KsProduct {
  const datas = form.uploadDatas
  // The brand comes first. `attr_list` and `itemPropValues` are both made from this list, so they
  // cover the same properties.
  const properties = [...sentBrand(datas, shop), ...sentProperties(filledProperties(datas))]
  return {
    relItemId: form.goods_id,
    platformShopId: shop.id,
    expressTemplateId: shop.template_id,
    categoryId: datas.pt_c_id,
    categoryName: `${form.dataItem.shop_name}#${datas.goods_sn}`,
    attr_list: valuesByName(properties),
    itemPropValues: properties.map(toKsProperty),
    title: shop.goods_title,
    shortTitle: datas.short_title,
    sellingPoint: datas.recommend_title,
    imageUrls: uploadedUrls(task.goods_images),
    details: '',
    detailImageUrls: uploadedUrls(task.desc_images),
    skuList: datas.sku_list.map((sku) => skuOf(sku, task)),
    serviceRule: serviceRuleOf(form),
  }
}

export const ksSubmit: SubmitSteps<KsForm> = {
  checks,
  video: 'never',
  needsFolder: false,
  sendsExtraPictures: true,
  addressField: 'url',
  refusalText: brandRefusalText,

  payload(form, shop, task) {
    const up_data = ksProduct(form, shop, task)
    return { attr_list: up_data.attr_list, up_data }
  },
}
