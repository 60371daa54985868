/** Kuaishou's category configuration and its product, in its own field names. */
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
  /** "TEXT", "RADIO", "CHECKBOX", "DATETIME", "IMAGE", or one that the form can't edit. */
  propInputType: string
  options?: KsValue[]
  unitProp?: { unitPropValueName: string }[]
  /** A single choice takes values of the seller's own. */
  customInput?: boolean
  propValueMaximum?: number
  /** It is asked for only while each of these properties has one of these values. */
  prePropValues?: { propId: Id; propValues: { propValueId: Id }[] }[]
}

export type KsPromise = 'allergyRefund' | 'brokenRefund' | 'freshRotRefund'

/** The promises that are made with every product of the category. */
export interface KsServiceConfig extends Partial<Record<KsPromise, boolean>> {
  /** They go back as they came, numbers or texts. */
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

/** It has one of the three values. */
export interface KsProductProperty {
  propId: Id
  propName: string
  textPropValue?: string | number
  radioPropValue?: KsValue
  checkBoxPropValuesList?: KsValue[]
}

export interface KsProductSku {
  /** The seller's code for it. */
  skuNick: string
  /** Fen. */
  skuSalePrice: number
  skuStock: number
  /** Specs and their values go by name. The first is the main one, and has the picture. */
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
  /** Which of the two counts are set: 0 none, 1 the minimum, 2 the maximum, 3 both. */
  orderPurchaseLimitType: number
  maxOrderCount: number
  minOrderCount: number
}

export interface KsProduct {
  /** The market's goods id. */
  relItemId: Id
  platformShopId: Id
  expressTemplateId: Id | undefined
  categoryId: Id
  /** In spite of its name: the stall, "#" and the goods number. */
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
