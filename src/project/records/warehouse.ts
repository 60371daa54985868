/** The cloud warehouse keeps the user's own goods. These records are read by several of its pages. */
import type { Fields } from '@/common/shape'
import { siteInfoShape, type Id, type Money, type SiteInfo } from './common'
import { readAttributeValue, type GoodsAttribute } from './uploadGoods'

export const supplierStatus = { disabled: 0, enabled: 1 } as const

export interface SupplierFields {
  supplier_name: string
  /** The contact person. */
  supplier_user_name: string
  supplier_mobile: string
  supplier_address: string
}

/** From whom the user gets his own goods. Each site has its own list of suppliers. */
export interface SupplierItem extends SupplierFields {
  id: Id
  /** A `supplierStatus`. */
  status?: number
  /** The server's spelling. */
  updata_time?: string
  is_default?: number
}

export const supplierShape: Fields<SupplierItem> = {
  supplier_name: 'text',
  supplier_user_name: 'text',
  supplier_mobile: 'text',
  supplier_address: 'text',
  status: 'number',
  updata_time: 'text',
  is_default: 'number',
}

export const isEnabled = ({ status }: SupplierItem): boolean => status === supplierStatus.enabled

/** Warehouse goods in a list. */
export interface WarehouseGoodsRow {
  id: Id
  title: string
  goods_sn: string
  goods_img: string
  price: Money
  /** The supplier's name. */
  shop_name: string
  create_time: string
  update_time: string
  site_info: SiteInfo
}

export const warehouseGoodsRowShape: Fields<WarehouseGoodsRow> = {
  title: 'text',
  goods_sn: 'text',
  goods_img: 'text',
  shop_name: 'text',
  create_time: 'text',
  update_time: 'text',
  site_info: siteInfoShape,
}

export interface WarehouseSku {
  sku_id: Id
  /** The spec values, joined by "_". */
  key_name: string
  sku_code: string
  price: Money
  sku_price: Money
  store_count: number
  img_url: string
}

export interface WarehouseAttribute {
  attr_name: string
  /** A text. Only a multiple choice that another client has saved may be a list. */
  attr_value: GoodsAttribute['value']
  attr_id?: Id
  attr_value_id?: Id
}

/** A picture in the user's picture space. */
export interface WarehousePicture {
  url: string
  image_id: Id
  w?: number
  h?: number
}

/** Without a picture, `url` and `image_id` are ''. */
interface WarehouseSpecValue {
  value: string
  url: string
  image_id: Id
}

export interface WarehouseSpec {
  spec_id: Id
  spec_name?: string
  is_upload_image: number
  list: WarehouseSpecValue[]
}

/** Warehouse goods in full. */
export interface WarehouseGoodsItem {
  id: Id
  title: string
  goods_sn: string
  goods_img: string
  remark: string
  supplier_id: Id
  supplier_name: string
  cate_id: Id
  cate_path: string
  /** The goods' folder in the user's picture space. */
  fol_id?: Id
  attr: WarehouseAttribute[]
  goods_image: WarehousePicture[]
  image_desc: WarehousePicture[]
  specs: WarehouseSpec[]
  sku_list: WarehouseSku[]
}

const pictureShape: Fields<WarehousePicture> = { url: 'text', w: 'number', h: 'number' }

export const warehouseGoodsShape: Fields<WarehouseGoodsItem> = {
  title: 'text',
  goods_sn: 'text',
  goods_img: 'text',
  remark: 'text',
  supplier_name: 'text',
  cate_path: 'text',
  attr: [{ attr_name: 'text', attr_value: readAttributeValue }],
  goods_image: [pictureShape],
  image_desc: [pictureShape],
  specs: [{ spec_name: 'text', is_upload_image: 'number', list: [{ value: 'text', url: 'text' }] }],
  sku_list: [{ key_name: 'text', sku_code: 'text', store_count: 'number', img_url: 'text' }],
}

export interface WarehousePictureBody {
  orign_name: string
  url: string
  image_id: Id
}

/** What is sent to save warehouse goods. New ones have no `id`. */
export interface WarehouseGoodsBody {
  id?: Id
  supplier_id: Id
  supplier_type: 1
  cate_id: Id
  title: string
  goods_sn: string
  remark: string
  fol_id: Id
  attr: WarehouseAttribute[]
  goods_image: WarehousePictureBody[]
  image_desc: WarehousePictureBody[]
  /** By spec id. */
  specs: Record<string, WarehouseSpecValue[]>
  items: { key_name: string; price: number; sku_code: string; image_url: string; sku_img_id: Id }[]
}

/** Whether money is moved into the cloud balance or out of it. */
export const transferDirection = { in: 0, out: 1 } as const
export type TransferDirection = (typeof transferDirection)[keyof typeof transferDirection]

/** A change of the cloud balance. */
export interface CloudFundsItem {
  /** The kind of change, as text. */
  type: string
  amount: Money
  note: string
  create_time: string
}

export const cloudFundsShape: Fields<CloudFundsItem> = { type: 'text', note: 'text', create_time: 'text' }
