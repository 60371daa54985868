import type { SourceGoods } from '../../../src/project/records/uploadGoods'
import { categoryPath } from '../goods'
import type { PlatformCategory } from '../listing/platform'
import { type OwnGoods, ownGoodsRecord } from './goods'
import type { AtSite } from './site'

/** Stock for listed goods. They can be listed before any are in the warehouse, since suppliers deliver on demand. */
const ON_DEMAND = 999

/** The user's own goods for the upload pages. `path`: from the top to the platform's category of these goods. */
export function listingOwnGoods(call: AtSite, goods: OwnGoods, path: PlatformCategory[]): SourceGoods {
  const record = ownGoodsRecord(call, goods)
  const spec = goods.specs.map(({ list, ...one }, specAt) => ({
    ...one,
    list: list.map(({ value, url }, at) => ({
      value,
      value_id: (specAt + 1) * 1000 + at,
      ...(url && { image: url, w: 800, h: 800 }),
    })),
  }))
  return {
    id: goods.id,
    title: goods.title,
    goods_sn: goods.number,
    shop_name: record.shop_name,
    price: record.price,
    is_order: 1,
    pt_c_id: path.at(-1)?.id ?? 0,
    pt_c_id_path: path.map(({ id }) => id),
    path: path.map(({ name }) => name).join('-'),
    cate_path: categoryPath(goods),
    attr: goods.attrs.map(({ attr_name, attr_value }) => ({ attr_name, value: attr_value })),
    specs: Object.fromEntries(spec.map((one) => [one.spec_id, one])),
    spec,
    sku_list: record.sku_list.map(({ key_name, price, img_url, sku_code }) => ({
      key_name,
      price,
      store_count: ON_DEMAND,
      sku_img: img_url,
      sku_code,
    })),
    goods_image: goods.pictures,
    goods_image_arr: goods.pictures,
    image_desc: goods.detailPictures,
    image_desc_arr: goods.detailPictures,
    baiditu_url: '',
    video_url: '',
  }
}
