import type { DyProductRule, DyProperty, DySaleProperty } from '../../../src/project/records/douyin'
import type { Goods } from '../goods'
import type { OutsideShop } from '../outsideShops'
import { colours } from '../wares'
import { allFabrics, copyCategories } from './marketTree'
import { type PlatformCategory, pathTo } from './platform'

/*
 * Douyin has the same categories as the market here. They differ in:
 *
 *   clothes  materials with percentages; a size chart is possible      男装    one more property for shop 42
 *   shoes    a size chart is required; only listed sizes               others  any specs
 */

const CLOTHING = 4
const market = copyCategories(10_000)

/** All categories are below one top category. */
export const douyinTree: PlatformCategory[] = [
  {
    id: CLOTHING,
    p_id: 0,
    name: '服饰内衣',
    cate_name: '服饰内衣',
    is_last: 0,
    children: market.tree.map((top) => ({ ...top, p_id: CLOTHING })),
  },
]

const leavesOf = (level: PlatformCategory[]): PlatformCategory[] =>
  level.flatMap((one) => (one.is_last ? one : leavesOf(one.children)))
const leaves = leavesOf(market.tree)

/** Goods 10006 have a wrong category, so that `predictCategories` finds another one. */
export const douyinCategoryOf = (goods: Goods) =>
  goods.id === 10006 ? leaves.find(({ id }) => id !== market.categoryOf(goods))!.id : market.categoryOf(goods)

/** The paths to the categories whose goods are named in the title. */
export const predictCategories = (title: string) =>
  leaves
    .filter(({ id }) =>
      market.leaf(id).sold.some(({ nouns }) => Object.values(nouns).some((noun) => title.includes(noun))),
    )
    .map(({ id }) => pathTo(douyinTree, id))

/** In replies `required` is 1 or 0. */
export type SentProperty = Omit<DyProperty, 'required'> & { required: number }

/** The id of an option is the property's id followed by two digits from 01. */
const property = (
  property_id: number,
  property_name: string,
  type: string,
  names: string[] = [],
  more: Partial<SentProperty> = {},
): SentProperty => ({
  property_id,
  property_name,
  type,
  required: 0,
  options: names.map((name, at) => {
    const value_id = property_id * 100 + at + 1
    return { name, value_id, value: String(value_id) }
  }),
  ...more,
})

const valueModule = (module_id: number, input_type: string, ...units: string[]) => ({
  module_id,
  input_type,
  prefix: '',
  suffix: '',
  units: units.map((unit_name, at) => ({ unit_id: module_id * 10 + at, unit_name })),
})

export const DY_BRAND = 1687

const materials = property(
  785,
  '面料材质',
  'multi_value_measure',
  ['棉', '聚酯纤维', '氨纶', '锦纶', '粘纤', '羊毛', '亚麻'],
  {
    required: 1,
    multi_select_max: 5,
    measure_templates: [
      { template_id: 873, value_modules: [valueModule(1854, 'enum_diy'), valueModule(1855, 'input', '%')] },
    ],
  },
)

const commonProperties = [
  property(3171, '货号', 'text'),
  property(1343, '适用季节', 'multi_select', ['春季', '夏季', '秋季', '冬季'], { multi_select_max: 2 }),
  property(2166, '重量', 'measure', [], {
    measure_templates: [{ template_id: 91, value_modules: [valueModule(160, 'input', '克', '千克')] }],
  }),
]

const SECOND_SHOP = 42

export function douyinProperties(categoryId: number, shop: OutsideShop): SentProperty[] {
  const { sold, top } = market.leaf(categoryId)
  const { 面料: fabrics, ...attrs } = sold[0].attrs
  return [
    property(DY_BRAND, '品牌', 'select', [], { required: 1 }),
    ...(fabrics ? [materials, property(786, '面料', 'select', allFabrics)] : []),
    ...Object.entries(attrs).map(([name, values], at) =>
      property(400 + at, name, 'select', values, { required: Number(at === 0) }),
    ),
    ...commonProperties,
    ...(shop.id === SECOND_SHOP && top === '男装'
      ? [property(340, '是否商场同款', 'select', ['是', '否'])]
      : []),
  ]
}

const saleProperty = (id: number, name: string, values: string[], support_diy: boolean): DySaleProperty => ({
  sell_property_id: id,
  sell_property_name: name,
  is_required: true,
  support_diy,
  value_display_style: 'cascader_multi_select',
  property_values: values.map((value, at) => ({
    sell_property_value_id: id * 100 + at + 1,
    sell_property_value_name: value,
  })),
})

export function douyinRule(categoryId: number): DyProductRule {
  const { sold, top, sizes } = market.leaf(categoryId)
  const isShoe = top.includes('鞋')
  const clothes = top === '童装' ? 'children_clothing' : 'clothing'
  const chart = isShoe ? 'shoes' : sold[0].attrs['面料'] ? clothes : ''
  const sale = [
    saleProperty(2752, '颜色分类', Object.keys(colours), true),
    saleProperty(4704, '尺码大小', sizes, !isShoe),
  ]
  return {
    component_template_rule: { is_show: chart !== '', must_input: isShoe, support_template_sub_type: chart },
    product_spec_rule: {
      max_spec_num_limit: 3,
      support_property_diy: !chart,
      required_spec_details: chart ? sale : [],
    },
  }
}
