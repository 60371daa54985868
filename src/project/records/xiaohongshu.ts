/** The attributes of a category on Xiaohongshu, and a product as it is sent there, with the platform's field names. */
import type { Fields } from '@/common/shape'
import type { Id } from './common'

export interface XhsAttribute {
  id: Id
  name: string
  isRequired?: boolean
  /** 0: the value is typed, 1: one is chosen, 2: several are. */
  inputType?: number
  propValueMaximum?: number
  values_list?: { valueId: Id; valueName: string }[]
}

export const xhsAttributeShape: Fields<XhsAttribute> = {
  name: 'text',
  isRequired: 'flag',
  inputType: 'number',
  propValueMaximum: 'number',
  values_list: [{ valueName: 'text' }],
}

/** A name that a spec can have in a category. */
export interface XhsVariation {
  id: Id
  name: string
}

export interface LogisticsPlan {
  planInfoId: Id
  planInfoName: string
}

/** A typed value has an empty `valueId`. If several are chosen, only `valueList` is set. */
export interface XhsAttributeValue {
  propertyId: Id
  name: string
  valueId: Id
  value: string | number
  valueList?: { valueId: Id; value: string }[]
}

interface XhsSku {
  /** When it ships: hours after payment. */
  deliveryTime: { type: number; time: number }
  erpCode: string
  ipq: number
  logisticsPlanId: Id
  originalPrice: string
  /** Whole fen. */
  price: number
  /** 1: tax included. */
  priceType: number
  specImage: string
  stock: number
  variants: { id: Id; name: string; valueId: string; value: string }[]
  whcode: string
}

export interface XhsProduct {
  mrvGoodsId: Id
  articleNo: string
  sellerId: Id
  name: string
  shortName: string
  brandId?: Id
  shippingTemplateId?: Id
  categoryId: Id
  /** The same values as in `attributes`, by name. */
  attr_list: Record<string, string | number | string[]>
  attributes: XhsAttributeValue[]
  outer_product_id: string
  imageUrls: { link: string }[]
  transparentImageUrl: string
  desc: string
  imageDescUrls: { link: string }[]
  videoUrl: string
  itemList: XhsSku[]
  variantIds: Id[]
  /** 1: on sale at once. */
  isStore: number
}
