import type {
  WarehouseAttribute,
  WarehouseGoodsItem,
  WarehouseGoodsRow,
  WarehousePicture,
  WarehouseSpec,
} from '../../../src/project/records/warehouse'
import { refuse } from '../../reply'
import type { Category } from '../categories'
import { timeText } from '../clock'
import { byId } from '../lists'
import { ownList } from '../owner'
import { siteInfo } from '../sites'
import { yuan } from '../wallet'
import { demoGoods } from './demoGoods'
import { type AtSite, atSite } from './site'
import { findSupplier } from './suppliers'

export interface OwnSku {
  id: number
  /** The spec values, joined by "_". */
  keyName: string
  code: string
  /** Fen. */
  price: number
  picture: string
  /** Number of pieces in the warehouse. */
  stock: number
}

/** Goods that the user owns and stores in the cloud warehouse. */
export interface OwnGoods {
  id: number
  site: string
  supplierId: number
  /** From the top category down to its own. */
  categories: Category[]
  title: string
  number: string
  remark: string
  folderId: number
  attrs: WarehouseAttribute[]
  pictures: WarehousePicture[]
  detailPictures: WarehousePicture[]
  /** In the same order as the values in `keyName`. */
  specs: (WarehouseSpec & { spec_name: string })[]
  skus: OwnSku[]
  createdAt: number
  updatedAt: number
  /** Ids of the outside shops where the goods are listed. */
  listedIn?: number[]
  /** Deleted goods are kept because applications refer to them. */
  isDeleted?: boolean
}

/** The goods on all sites, with the deleted ones, newest first. */
export const ownGoodsOf = ownList(demoGoods)

export const ownGoodsAt = (call: AtSite) => atSite(call, ownGoodsOf(call)).filter((one) => !one.isDeleted)

export const findOwnGoods = (call: AtSite, id: number) => byId(ownGoodsAt(call), id, '商品不存在或已被删除')

export function findOwnSku(call: AtSite, id: number) {
  for (const goods of ownGoodsAt(call)) {
    const sku = goods.skus.find((one) => one.id === id)
    if (sku) return { goods, sku }
  }
  return refuse('商品规格不存在')
}

export const ownGoodsRow = (call: AtSite, goods: OwnGoods): WarehouseGoodsRow => ({
  id: goods.id,
  title: goods.title,
  goods_sn: goods.number,
  goods_img: goods.pictures[0].url,
  price: yuan(Math.min(...goods.skus.map(({ price }) => price))),
  shop_name: findSupplier(call, goods.supplierId).supplier_name,
  create_time: timeText(goods.createdAt),
  update_time: timeText(goods.updatedAt),
  site_info: siteInfo(goods.site),
})

export function ownGoodsRecord(call: AtSite, goods: OwnGoods): WarehouseGoodsRow & WarehouseGoodsItem {
  const row = ownGoodsRow(call, goods)
  return {
    ...row,
    remark: goods.remark,
    supplier_id: goods.supplierId,
    supplier_name: row.shop_name,
    cate_id: goods.categories[goods.categories.length - 1].id,
    cate_path: goods.categories.map(({ title }) => title).join('-'),
    fol_id: goods.folderId,
    attr: goods.attrs,
    goods_image: goods.pictures,
    image_desc: goods.detailPictures,
    specs: goods.specs,
    sku_list: goods.skus.map(({ id, keyName, code, price, picture, stock }) => ({
      sku_id: id,
      key_name: keyName,
      sku_code: code,
      price: yuan(price),
      sku_price: yuan(price),
      store_count: stock,
      img_url: picture,
    })),
  }
}
