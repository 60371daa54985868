/** A product as it is sent to JD. Prices are yuan. */
import type { Id, Money } from './common'

export interface JdProductProperty {
  attrId: Id
  attrValueAlias: string[]
  attrValues: Id[]
  /** Only for materials: their percentages, and "%" for each as its unit. */
  expands?: (string | number)[]
  units?: string[]
}

export interface JdPicture {
  /** The id of the spec value that the picture shows; ten zeros for a main picture. */
  colorId: Id
  /** Counted from 1. */
  imgIndex: number
  /** A path on JD's image server. */
  imgUrl: string
}

export interface JdSaleValue {
  attrId: Id
  attrValueAlias: [string]
  attrValues: [Id]
  /** The value's position in its spec, counted from 1. */
  attrValuesSeqNo: [number]
  index: 1
}

export interface JdSku {
  guideImageList: JdPicture[]
  jdPrice: Money
  outerId: string
  saleAttrs: JdSaleValue[]
  saleAttrTemplateId: 'POP_MODEL'
  stockNum: number
  venderId: 0
}

export interface JdProduct {
  mrv_goods_id: Id
  jdShopId: Id
  /** The freight template. */
  transportId?: Id
  title: string
  brandId?: Id
  promiseId: Id
  sendTempId: Id
  categoryId: Id
  attr_list: Record<string, string | number | string[]>
  multiCateProps: JdProductProperty[]
  itemNum: string
  /** By `colorId`. */
  imageListMap: Record<string, JdPicture[]>
  /** The detail pictures, as HTML. */
  introduction: string
  skuList: JdSku[]
  jdPrice: Money
  marketPrice: Money
  is7ToReturn: number
  wareStatus: number
}
