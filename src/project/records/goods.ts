import { keyed, optional, type Fields } from '@/common/shape'
import { siteInfoShape, type Id, type Money, type SiteInfo } from './common'
import { sellerServiceShape, shopShape, type SellerService, type ShopItem } from './shop'

/** A promotion in which goods take part. */
export interface GoodsActivity {
  name: string
  goods_list_image_url: string
}

export const goodsActivityShape: Fields<GoodsActivity> = { name: 'text', goods_list_image_url: 'text' }

/** A row of the goods lists. */
export interface GoodsRow {
  id: Id
  title: string
  /** The stall's number for the goods (货号). */
  goods_sn: string
  thumb_url: string
  /** Yuan, or `HIDDEN_PRICE`. */
  price: Money
  /** "12.00-15.00", only if the SKUs differ in price. */
  price_range?: string
  is_video?: number
  /** In good stock (现货). */
  is_recommend?: number
  /** Recommended by the stall (精选). */
  is_hot?: number
  /** Ships later: when, in words. */
  is_presale?: string
  /** Label "精拍". */
  is_pass?: number
  activity_info?: GoodsActivity[]
  /** When the goods went off the shelf (下架); 0: on sale. */
  xj_time?: number | string
  /** A `returnPolicy`. */
  refund_type: number
  /** The stall's fee for a return, if any. */
  refund_additional?: Money
  create_time: string
  /** The level of the goods' stall: `scope_lv` of a `ShopItem`. */
  seller_scope_lv: number
  shop_name: string
}

/** Reads a text for which the server sends 0 when there is none. */
export const readWords = (words: unknown): string => (words && words !== '0' ? String(words) : '')

/** The fields that rows and details have in common. */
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

/** `xj_time` isn't converted: in a list only the number 0 means on sale, not the text "0" (see `isOffShelf`). */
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
  /** 1: labelled 缺货. It can be chosen all the same. */
  store_out?: number
}

/** A spec of goods, such as the colour or the size. */
export interface SpecItem {
  spec_id: Id
  spec_name: string
  /** 1: its values have pictures. */
  is_upload_image: number
  data: SpecValue[]
}

export interface SkuItem {
  /** The id for the cart. */
  id: Id
  /** The id for orders, bindings to platform goods, and discounts. */
  sku_id: Id
  /** Ids of the spec values joined by "_", in any order. */
  key: string
  /** The names of the spec values. */
  key_name: string
  /** The SKU's name in the warehouse. */
  sku_code?: string
  price: Money
  /** The stall's discount price. If set and not 0, it applies in place of `price`. */
  goods_discount?: Money
  /** Surcharge a piece, on top of either price. */
  additional_price?: Money
  /** 0: out of stock. */
  store_count: number
  /** Set while the stall is short of it today: a note for the user, who is asked before buying. */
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

/** Goods of the market in full. `GoodsRow` explains the fields that both have. */
export interface GoodsItem {
  id: Id
  title: string
  goods_sn: string
  /** Yuan, or `HIDDEN_PRICE`. */
  price: Money
  goods_discount?: Money
  /** A `goodsType`. */
  goods_type: number
  image_url: string
  video_url?: string
  goods_image: { url: string; thumb_url: string }[]
  image_desc: { url: string; image_id: Id }[]
  /** The pictures are 1: the stall's own, 2: from the web. */
  image_type: number
  activity_info?: GoodsActivity[]
  is_recommend?: number
  is_hot?: number
  is_presale?: string
  is_pass?: number
  /** Label "自有版权". */
  is_copyright?: number
  /** Link to a cloud disk with the goods' pictures and videos, and its extraction code. */
  cloud_disk?: string
  cd_code?: string
  remark?: string
  cate_path?: string
  attrs?: { attr_name: string; value: string }[]
  create_time: string
  update_time: string
  click_count: number
  collect_count: number
  /** 1: among the user's favourites. */
  is_colGoods: number
  /** A `returnPolicy`. */
  refund_type: number
  refund_additional?: Money
  /** 0: can be neither ordered nor uploaded. */
  is_order: number
  is_on_sale: number
  xj_time: number | string
  /** Below 0: the stall hasn't finished the goods' information, so they can't be ordered. */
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
  /** Hidden, so it can't be chosen. */
  disable: boolean
  /** No SKU in stock combines it with the values chosen in the specs before. It may be shown nevertheless. */
  isUnavailable?: boolean
}

/** A spec as pages show it. */
export interface ShownSpec extends SpecItem {
  data: ShownValue[]
  /** The chosen value, or {}. */
  selectItem: Partial<ShownValue>
}

/** The goods with what `prepareGoods` adds for their page. */
export interface GoodsDetails extends GoodsItem {
  /** 1: every SKU is in stock, 0: some or all are not. */
  store_count: number
  image_type_desc: string
  /** Specs with pictures first. */
  spec_list: ShownSpec[]
}

/** Goods among the user's favourites. */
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
