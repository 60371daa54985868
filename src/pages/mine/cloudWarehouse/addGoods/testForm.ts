/** Test data for the goods editor. */
import type { MarketAttribute, MarketCategoryRules } from '@/project/records/marketCategory'
import type { WarehouseGoodsItem, WarehouseSku } from '@/project/records/warehouse'
import { categoryFields, createForm, type GoodsForm } from './form'
import { restoreGrid } from './grid'

/**
 * Value ids come from the attribute's id and the position of the name, so they stay distinct for
 * up to ten names each: attribute 3 gives 通勤 the id 30 and 甜美 31. Only 风格 is required.
 */
const attribute = (id: number, attr_name: string, type: string, names: string[] = []): MarketAttribute => ({
  id,
  attr_name,
  type,
  required: Number(attr_name === '风格'),
  values: names.map((attr_value, at) => ({ attr_value, value_id: id * 10 + at })),
})

/**
 * The position becomes the value: 棉 is 0 and 氨纶 is 1.
 */
const option = ['棉', '氨纶'].map((displayName, value) => ({ displayName, value }))

/**
 * Spec ids are the numbers 8 and 3 here but the strings '8' and '3' in `savedGoods`, so a strict
 * comparison of the two finds no match.
 */
export const rules: MarketCategoryRules = {
  attrs: [
    attribute(1, '品牌', 'select', ['云裳']),
    attribute(2, '产地', 'text'),
    attribute(3, '风格', 'select', ['通勤', '甜美']),
    attribute(4, '季节', '', ['春', '秋']),
    {
      ...attribute(5, '成分', 'multiComplex'),
      values: [{ id: 'material_prop_name', attr_value: '', value_id: 0, options: { option } }],
    },
    attribute(6, '上市日期', 'date'),
  ],
  specs: [
    { id: 8, spec_name: '颜色', is_upload_image: 1, spec_value_group_list: [] },
    { id: 3, spec_name: '尺码', is_upload_image: 0, spec_value_group_list: [] },
  ],
}

/**
 * `key_name` joins one value of each spec in the order of the specs, such as 红_S. It doubles as
 * `sku_id`, so SKUs of the same goods need different keys.
 */
export const aSku = (key_name: string, price: string, img_url = ''): WarehouseSku => ({
  sku_id: key_name,
  key_name,
  price,
  sku_price: price,
  sku_code: `own:${key_name}`,
  store_count: 0,
  img_url,
})

const plain = (value: string) => ({ value, url: '', image_id: '' })

/** The value 红 has a picture, 蓝 has none. */
export const savedGoods = (more: Partial<WarehouseGoodsItem> = {}): WarehouseGoodsItem => ({
  id: 51,
  title: '针织开衫',
  goods_sn: 'A12',
  goods_img: 'main.jpg',
  remark: '',
  supplier_id: 301,
  supplier_name: '云裳',
  cate_id: 7,
  cate_path: '女装-开衫',
  fol_id: 90,
  attr: [],
  goods_image: [{ url: 'main.jpg', image_id: 1 }],
  image_desc: [{ url: 'detail.jpg', image_id: 2 }],
  specs: [
    { spec_id: '8', is_upload_image: 1, list: [{ value: '红', url: 'red.jpg', image_id: 3 }, plain('蓝')] },
    { spec_id: '3', is_upload_image: 0, list: ['S', 'M'].map(plain) },
  ],
  sku_list: [
    aSku('红_S', '10', 'red.jpg'),
    aSku('红_M', '11.50', 'red.jpg'),
    aSku('蓝_S', '12'),
    aSku('蓝_M', '13'),
  ],
  ...more,
})

export function formOf(goods = savedGoods()): GoodsForm {
  // Comes first because `restoreGrid` needs the spec list built here. In the spread below, later
  // parts replace equal keys of earlier ones.
  const fields = categoryFields(rules, goods)
  return { ...createForm(goods), ...fields, ...restoreGrid(fields.spec_list, goods) }
}
