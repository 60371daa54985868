import type { SphAttribute, SphCategory } from '../../../src/project/records/wechatShop'
import type { OutsideShop } from '../outsideShops'
import { colours } from '../wares'
import { allFabrics, copyCategories } from './marketTree'

/*
 * The WeChat shop has the same categories as the market here. For clothes and shoes the seller has to accept returns
 * within seven days. Shop 122 has one more attribute in 男装.
 */

export const wechatMarket = copyCategories(120_000)

export const WECHAT_BRAND = 1200
const SECOND_SHOP = 122

const attribute = (
  id: number,
  name: string,
  type_v2: string,
  values: string[] = [],
  _required = false,
): SphAttribute => ({
  id,
  name,
  type_v2,
  value: values.join(';'),
  _required,
})

const commonAttributes = [
  attribute(1202, '适用季节', 'select_one', ['春季', '夏季', '秋季', '冬季', '四季通用'], true),
  attribute(1203, '货号', 'string'),
  attribute(1204, '适用场景', 'select_many', ['日常', '通勤', '约会', '校园', '旅行', '运动', '居家']),
  attribute(1205, '包装件数', 'integer'),
  attribute(1206, '净重', 'integer_unit', ['g', 'kg']),
  attribute(1207, '长度', 'decimal4_unit', ['cm', 'm']),
  // Can only be set in the platform's seller backend.
  attribute(1208, '质检报告', 'image'),
]

export function wechatCategory(id: number, shop: OutsideShop): SphCategory {
  const { sold, top, sizes, isWorn } = wechatMarket.leaf(id)
  const { 面料: fabrics, ...attrs } = sold[0].attrs
  return {
    product_attr_list: [
      attribute(WECHAT_BRAND, '品牌', 'string', [], true),
      ...(fabrics ? [attribute(1201, '面料', 'select_one', allFabrics, true)] : []),
      ...commonAttributes,
      ...Object.entries(attrs).map(([name, values], at) => attribute(1220 + at, name, 'select_one', values)),
      ...(shop.id === SECOND_SHOP && top === '男装'
        ? [attribute(1210, '是否商场同款', 'select_one', ['是', '否'])]
        : []),
    ],
    sale_attr_list: [
      { name: '颜色', value: Object.keys(colours).join(';') },
      { name: '尺码', value: sizes.join(';') },
      { name: '款式', value: '' },
    ],
    seven_day_return: isWorn,
  }
}
