import { read, type Fields } from '@/common/shape'
import type { Id, Money } from './common'

export interface SourcePicture {
  url: string
  w?: number
  h?: number
  thumb_url?: string
  name?: string
}

export interface GoodsAttribute {
  attr_name: string
  value: string | string[]
}

export const readAttributeValue = (value: unknown): GoodsAttribute['value'] =>
  Array.isArray(value) ? value.map(String) : read<string>(value, 'text')

export interface SourceSpec {
  spec_id: Id
  spec_name: string
  is_upload_image: number
  list: { value: string; value_id: Id; image?: string; w?: number; h?: number }[]
}

export interface SourceSku {
  /** The spec values, joined by "_". */
  key_name: string
  price: Money
  additional_price?: Money
  store_count?: number
  sku_img: string
  sku_code: string
}

/** Goods that are to be listed on a platform, as the server sends them. */
export interface SourceGoods {
  id: Id
  title: string
  goods_sn: string
  /** The stall. */
  shop_name: string
  price: Money
  /** 0: the goods can't be ordered, so they can't be listed either. */
  is_order?: number
  /** The platform's category to which these goods are bound; 0: none. */
  pt_c_id?: Id
  pt_c_id_path: Id[]
  path: string
  ccc_code?: string
  /** The market's own category path. */
  cate_path: string
  attr: GoodsAttribute[]
  spec: SourceSpec[]
  /** Keyed by spec id. */
  specs?: object
  sku_list: SourceSku[]
  goods_image: SourcePicture[]
  image_desc: SourcePicture[]
  /** The pictures with which the product starts. */
  goods_image_arr: SourcePicture[]
  image_desc_arr: SourcePicture[]
  baiditu_url: string
  video_url: string
}

/** What the properties of a category are filled in from. */
export type DescribedGoods = Pick<SourceGoods, 'attr' | 'goods_sn' | 'cate_path'>

/** The goods with what `initGoodsDatas` adds. */
export interface UploadGoodsItem extends SourceGoods {
  /** All pictures of the goods, without duplicates. */
  all_images: { image: string; w: number; h: number }[]
  min_price: number
  max_price: number
  between_price: string
  /** At least one SKU is out of stock. */
  is_sku_stock: boolean
}

const pictureShape: Fields<SourcePicture> = {
  url: 'text',
  w: 'number',
  h: 'number',
  thumb_url: 'text',
  name: 'text',
}

export const sourceGoodsShape: Fields<SourceGoods> = {
  title: 'text',
  goods_sn: 'text',
  shop_name: 'text',
  is_order: 'number',
  pt_c_id_path: [],
  path: 'text',
  cate_path: 'text',
  attr: [{ attr_name: 'text', value: readAttributeValue }],
  spec: [
    {
      spec_name: 'text',
      is_upload_image: 'number',
      list: [{ value: 'text', image: 'text', w: 'number', h: 'number' }],
    },
  ],
  specs: 'asIs',
  sku_list: [{ key_name: 'text', store_count: 'number', sku_img: 'text', sku_code: 'text' }],
  goods_image: [pictureShape],
  image_desc: [pictureShape],
  goods_image_arr: [pictureShape],
  image_desc_arr: [pictureShape],
  baiditu_url: 'text',
  video_url: 'text',
  ccc_code: (code) => String(code || ''),
}
