/*
 * Reshapes the stored record of one market product into the form used for uploading, and joins it
 * with a category path that the caller has looked up. Picture sizes are fixed numbers, not
 * measured. An empty path gives category id 0 and an empty path text. The specs are sorted in the
 * new array from Object.values, so the record keeps its own order.
 */
import type { SourceGoods } from '../../../src/project/records/uploadGoods'
import { type Goods, picture } from '../goods'
import { anyMember, goodsRecord } from '../goodsRecords'
import { type PlatformCategory } from './platform'

/** Market goods for the upload pages. `path`: from the top to the platform's category of these goods. */
export function listingGoods(goods: Goods, path: PlatformCategory[]): SourceGoods {
  const record = goodsRecord(goods, anyMember)
  // Names count from 1, so the first picture is main-1. One array serves both goods_image and
  // goods_image_arr, so a change through either shows in both.
  const main = record.goods_image.map((one, at) => ({ ...one, name: `main-${at + 1}`, w: 800, h: 800 }))
  const details = record.image_desc.map(({ url }) => ({ url, w: 750, h: 1000 }))
  return {
    id: goods.id,
    title: goods.title,
    goods_sn: goods.number,
    shop_name: goods.shop.name,
    price: record.price,
    is_order: record.is_order,
    pt_c_id: path.at(-1)?.id ?? 0,
    pt_c_id_path: path.map(({ id }) => id),
    path: path.map(({ name }) => name).join('-'),
    cate_path: record.cate_path,
    attr: record.attrs,
    specs: record.specs,
    // Colours first: the spec with pictures.
    spec: Object.values(record.specs)
      .sort((one, other) => other.is_upload_image - one.is_upload_image)
      .map(({ data, ...spec }) => ({
        ...spec,
        list: data.map(({ value, value_id, img_src }) => ({
          value,
          value_id,
          ...(img_src && { image: img_src, w: 800, h: 800 }),
        })),
      })),
    sku_list: record.sku_list.map(
      ({ key_name, price, additional_price, store_count, sku_img, sku_code }) => ({
        key_name: key_name.replaceAll(',', '_'),
        price,
        additional_price,
        store_count,
        sku_img,
        sku_code,
      }),
    ),
    goods_image: main,
    goods_image_arr: main,
    image_desc: details,
    image_desc_arr: details,
    baiditu_url: goods.isPerfect ? picture(goods, 'front', 800) : '',
    video_url: record.video_url,
  }
}
