/** What Kuaishou demands in a category, and a product as it is sent there, with Kuaishou's own field names. */
import { optional, type Fields } from '@/common/shape'
import type { Id } from './common'

export interface KsValue {
  propValue: string
  propValueId: Id
}

export interface KsProperty {
  propId: Id
  propName: string
  required?: boolean
  /** "TEXT", "RADIO", "CHECKBOX", "DATETIME", "IMAGE", or another one, which the form can't edit. */
  propInputType: string
  options?: KsValue[]
  unitProp?: { unitPropValueName: string }[]
  /** Only with "RADIO": the user may enter a value that isn't listed. */
  customInput?: boolean
  propValueMaximum?: number
  /** The property applies only while each of these properties has one of these values. */
  prePropValues?: { propId: Id; propValues: { propValueId: Id }[] }[]
}

export type KsPromise = 'allergyRefund' | 'brokenRefund' | 'freshRotRefund'

/** What sellers have to promise for products of the category. */
export interface KsServiceConfig extends Partial<Record<KsPromise, boolean>> {
  /** Sent back unchanged, as numbers or texts. */
  refundRuleList: Id[]
}

export interface KsCategoryConfig {
  categoryConfig?: KsServiceConfig
  propConfigs?: KsProperty[]
}

export const ksCategoryConfigShape: Fields<KsCategoryConfig> = {
  categoryConfig: optional<KsServiceConfig>({
    refundRuleList: [],
    allergyRefund: 'flag',
    brokenRefund: 'flag',
    freshRotRefund: 'flag',
  }),
  propConfigs: optional([
    {
      propName: 'text',
      required: 'flag',
      propInputType: 'text',
      options: [{ propValue: 'text' }],
      unitProp: [{ unitPropValueName: 'text' }],
      customInput: 'flag',
      propValueMaximum: 'number',
      prePropValues: [{ propValues: [{}] }],
    },
  ]),
}

/** Only one of the three values is set. */
export interface KsProductProperty {
  propId: Id
  propName: string
  textPropValue?: string | number
  radioPropValue?: KsValue
  checkBoxPropValuesList?: KsValue[]
}

export interface KsProductSku {
  /** The user's code for the SKU. */
  skuNick: string
  /** Fen. */
  skuSalePrice: number
  skuStock: number
  /** Its value in each spec, by names. The first spec is the main one, and has the picture. */
  skuProps: {
    isMainProp: number
    imageUrl: string
    propName: string
    propValueGroupId: string
    propValueName: string
    propVersion: string
  }[]
}

export interface KsServiceRule {
  immediatelyOnOfflineFlag: number
  /** Seconds. */
  promiseDeliveryTime: string
  refundRule: Id
  servicePromise: Record<KsPromise, boolean>
  /** Which limits apply to an order. 0: none, 1: `minOrderCount`, 2: `maxOrderCount`, 3: both. */
  orderPurchaseLimitType: number
  maxOrderCount: number
  minOrderCount: number
}

export interface KsProduct {
  /** The id of the market goods. */
  relItemId: Id
  platformShopId: Id
  expressTemplateId: Id | undefined
  categoryId: Id
  /** Not the category's name, but the stall, "#" and the goods number. */
  categoryName: string
  attr_list: Record<string, string | number | string[]>
  itemPropValues: KsProductProperty[]
  title: string
  shortTitle: string
  sellingPoint: string
  imageUrls: string[]
  details: string
  detailImageUrls: string[]
  skuList: KsProductSku[]
  serviceRule: KsServiceRule
}
