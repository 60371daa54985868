/** Xiaohongshu's category attributes and its product, in its own field names. */
import type { Fields } from '@/common/shape'
import type { Id } from './common'

export interface XhsAttribute {
  id: Id
  name: string
  isRequired?: boolean
  /** 0: typed; 1: one choice; 2: several. */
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

/** A name that a spec may bear in a category. */
export interface XhsVariation {
  id: Id
  name: string
}

export interface LogisticsPlan {
  planInfoId: Id
  planInfoName: string
}

/** A typed value has no `valueId`; several values stand in `valueList` alone. */
export interface XhsAttributeValue {
  propertyId: Id
  name: string
  valueId: Id
  value: string | number
  valueList?: { valueId: Id; value: string }[]
}

export interface XhsSku {
  /** Hours after payment. */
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
  /** The values of `attributes` once more, by name. */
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
