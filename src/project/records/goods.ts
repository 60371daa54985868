import { keyed, optional, type Fields } from '@/common/shape'
import { siteInfoShape, type Id, type Money, type SiteInfo } from './common'
import { sellerServiceShape, shopShape, type SellerService, type ShopItem } from './shop'

export interface GoodsActivity {
  name: string
  goods_list_image_url: string
}

export const goodsActivityShape: Fields<GoodsActivity> = { name: 'text', goods_list_image_url: 'text' }

/** A row of the goods lists. */
export interface GoodsRow {
  id: Id
  title: string
  goods_sn: string
  thumb_url: string
  /** Yuan, or "登录后查看". */
  price: Money
  /** Set when the SKUs differ in price. */
  price_range?: string
  is_video?: number
  is_recommend?: number
  is_hot?: number
  is_presale?: string
  is_pass?: number
  activity_info?: GoodsActivity[]
  /** 0: on sale. */
  xj_time?: number | string
  refund_type: number
  refund_additional?: Money
  create_time: string
  seller_scope_lv: number
  shop_name: string
}

/** The words of a mark, for which the server may send 0 instead of none. */
export const readWords = (words: unknown): string => (words && words !== '0' ? String(words) : '')

/** What rows and whole records have in common. */
const sharedShape: Fields<Pick<GoodsRow, Exclude<keyof GoodsRow & keyof GoodsItem, 'id'>>> = {
  title: 'text',
  goods_sn: 'text',
  create_time: 'text',
  is_recommend: 'number',
  is_hot: 'number',
  is_presale: readWords,
  is_pass: 'number',
  refund_type: 'number',
  activity_info: [goodsActivityShape],
}

/** `xj_time` stays as it came: in a list only the number 0 means on sale. */
export const goodsRowShape: Fields<GoodsRow> = {
  ...sharedShape,
  thumb_url: 'text',
  price_range: 'text',
  is_video: 'number',
  seller_scope_lv: 'number',
  shop_name: 'text',
}

export interface SpecValue {
  value_id: Id
  value: string
  thumb_url?: string
  img_src?: string
  /** 1: marked 缺货. */
  store_out?: number
}

export interface SpecItem {
  spec_id: Id
  spec_name: string
  /** 1: the values carry pictures. */
  is_upload_image: number
  data: SpecValue[]
}

export interface SkuItem {
  /** The SKU record; the cart takes this one. */
  id: Id
  /** The SKU on the side of orders, bindings and discounts. */
  sku_id: Id
  /** Ids of the spec values joined by "_", in any order. */
  key: string
  key_name: string
  /** How the warehouse names it. */
  sku_code?: string
  price: Money
  /** Set and not 0: replaces the price. */
  goods_discount?: Money
  /** Added to the price of each piece. */
  additional_price?: Money
  store_count: number
  /** Today's shortage, as text. */
  today_lack?: string
  sku_img?: string
  thumb_url?: string
  img_url?: string
}

export const skuShape: Fields<SkuItem> = {
  key: 'text',
  key_name: 'text',
  sku_code: 'text',
  store_count: 'number',
  today_lack: readWords,
  sku_img: 'text',
  thumb_url: 'text',
  img_url: 'text',
}

export interface GoodsItem {
  id: Id
  title: string
  goods_sn: string
  /** Yuan, or "登录后查看". */
  price: Money
  goods_discount?: Money
  /** 1 market goods, 2 gifts. */
  goods_type: number
  image_url: string
  video_url?: string
  goods_image: { url: string; thumb_url: string }[]
  image_desc: { url: string; image_id: Id }[]
  /** 1 the stall's own pictures, 2 from the web. */
  image_type: number
  activity_info?: GoodsActivity[]
  is_recommend?: number
  is_hot?: number
  is_presale?: string
  is_pass?: number
  is_copyright?: number
  cloud_disk?: string
  cd_code?: string
  remark?: string
  cate_path?: string
  attrs?: { attr_name: string; value: string }[]
  create_time: string
  update_time: string
  click_count: number
  collect_count: number
  is_colGoods: number
  /** 0 no returns, 1 returns unless button holes were opened, 100 and above returns. */
  refund_type: number
  refund_additional?: Money
  /** 0: can be neither ordered nor uploaded. */
  is_order: number
  is_on_sale: number
  /** 0: on sale. */
  xj_time: number | string
  /** Below 0: the goods data is unfinished. */
  is_xiugai?: number
  site_id: number
  site_code?: string
  goods_site_info: SiteInfo
  shop_info: ShopItem
  seller_service?: SellerService
  seller_id: Id
  specs: Record<string, SpecItem>
  sku_list: SkuItem[]
}

export const goodsShape: Fields<GoodsItem> = {
  ...sharedShape,
  goods_type: 'number',
  image_url: 'text',
  video_url: 'text',
  goods_image: [{ url: 'text', thumb_url: 'text' }],
  image_desc: [{ url: 'text' }],
  image_type: 'number',
  is_copyright: 'number',
  cloud_disk: 'text',
  cd_code: 'text',
  remark: 'text',
  cate_path: 'text',
  attrs: [{ attr_name: 'text', value: 'text' }],
  update_time: 'text',
  click_count: 'number',
  collect_count: 'number',
  is_colGoods: 'number',
  is_order: 'number',
  is_on_sale: 'number',
  xj_time: 'number',
  is_xiugai: 'number',
  site_id: 'number',
  site_code: 'text',
  goods_site_info: siteInfoShape,
  shop_info: shopShape,
  seller_service: optional(sellerServiceShape),
  specs: keyed({
    spec_name: 'text',
    is_upload_image: 'number',
    data: [{ value: 'text', thumb_url: 'text', img_src: 'text', store_out: 'number' }],
  }),
  sku_list: [skuShape],
}

export type ShownValue = SpecValue & {
  /** Can't be chosen. */
  disable: boolean
  /** Shown all the same, but no SKU in stock has it together with the values chosen before it. */
  refused?: boolean
}

/** A spec as screens draw it. */
export interface ShownSpec extends SpecItem {
  data: ShownValue[]
  /** The chosen value; {} for none. */
  selectItem: Partial<ShownValue>
}

/** The record with what `prepareGoods` tells about its stock. */
export interface GoodsDetails extends GoodsItem {
  /** 1: every SKU is in stock. */
  store_count: number
  image_type_desc: string
  /** Specs with pictures first. */
  spec_list: ShownSpec[]
}

export interface CollectGoodsItem {
  goods_id: Id
  title: string
  price: Money
  goods_sn: string
  image: string
  shop_name: string
  xj_time: number | string
  is_top: number
  goods_site_info: SiteInfo
}

export const collectGoodsShape: Fields<CollectGoodsItem> = {
  title: 'text',
  goods_sn: 'text',
  image: 'text',
  shop_name: 'text',
  xj_time: 'number',
  is_top: 'number',
  goods_site_info: siteInfoShape,
}

/** Goods that an image search found outside the market. */
export interface OutsideGoods {
  pic_url: string
  title: string
  item_loc: string
  view_price: string
  view_sales: string
  nick: string
  shopLink: string
}

export const outsideGoodsShape: Fields<OutsideGoods> = {
  pic_url: 'text',
  title: 'text',
  item_loc: 'text',
  view_price: 'text',
  view_sales: 'text',
  nick: 'text',
  shopLink: 'text',
}
