import type { PddProperty, PddValue } from '../../../src/project/records/pinduoduo'
import { refuse } from '../../reply'
import type { OutsideShop } from '../outsideShops'
import { colours } from '../wares'
import { allFabrics, copyCategories } from './marketTree'

/*
 * Pinduoduo has the same categories as the market here. They differ in:
 *
 *   女装                  exactly two fixed specs         男装  one more property for shop 14
 *   other clothes, shoes  fixed specs and custom ones     玩具  not allowed for shop 14
 *   others                custom specs only
 */

export const pddMarket = copyCategories(10_000)
export const pddTree = pddMarket.tree

/** The id of a value is the property's id followed by two digits from 01. */
const choice = (ref_pid: number, name: string, values: string[], more: Partial<PddProperty> = {}) => ({
  ref_pid,
  name,
  required: false,
  is_sale: false,
  choose_max_num: 1,
  value_unit: [],
  values: values.map((value, at): PddValue => ({ value, vid: ref_pid * 100 + at + 1 })),
  ...more,
})

/** A property that the user types. */
const textProperty = (ref_pid: number, name: string, more: Partial<PddProperty> = {}) =>
  choice(ref_pid, name, [], { choose_max_num: 0, property_value_type: 0, max_value: '40', ...more })

const vids = ({ values = [] }: PddProperty, ...names: string[]) =>
  values.filter(({ value }) => names.includes(value)).map(({ vid }) => vid)

export const BRAND = 310

const fabric = choice(349, '面料俗称', allFabrics, { required: true })
const pure = vids(fabric, '纯棉', '精梳棉', '羊毛')
const blended = vids(fabric, '棉混纺', '羊毛混纺')

/** Depends on the fabric. `otherFibres` depends on this one, so that there is a chain of dependent properties. */
const content = choice(396, '成分含量', [], {
  required: true,
  show_condition: [{ parent_ref_pid: fabric.ref_pid, parent_vids: [...pure, ...blended] }],
  values: [
    { value: '95%及以上', vid: 39601, parent_vids: pure },
    { value: '71%-94%', vid: 39602, parent_vids: blended },
    { value: '51%-70%', vid: 39603, parent_vids: blended },
  ],
})
const otherFibres = textProperty(397, '其他成分', {
  required: true,
  show_condition: [{ parent_ref_pid: content.ref_pid, parent_vids: vids(content, '51%-70%') }],
})

const elements = choice(331, '流行元素', ['纯色', '印花', '条纹', '刺绣', '拼接', '字母', '格纹'], {
  choose_max_num: 3,
})

const commonProperties = [
  choice(321, '上市时节', ['春季', '夏季', '秋季', '冬季'], { required: true }),
  textProperty(330, '货号'),
  elements,
  choice(335, '印花工艺', ['数码印花', '胶印', '烫画'], {
    show_condition: [{ parent_ref_pid: elements.ref_pid, parent_vids: vids(elements, '印花') }],
  }),
  textProperty(332, '净重', { property_value_type: 1, value_unit: ['g', 'kg'] }),
  textProperty(333, '生产日期', { property_value_type: 5 }),
  // A picture. Can only be set in the platform's seller backend.
  textProperty(334, '吊牌图', { choose_max_num: undefined }),
]

const colourGroups = {
  黑白灰: /[黑白灰银]/,
  蓝绿色系: /[蓝青绿茶]/,
  红紫色系: /[红粉沙紫]/,
  黄棕色系: /./,
}

/** "#ffffff" → "(255,255,255,1)" */
const rgba = (hex: string): string => `(${[...Buffer.from(hex.slice(-6), 'hex'), 1].join()})`

function colourSpec(): PddProperty {
  const groups = Object.entries(colourGroups)
  const values = Object.entries(colours).map(([value, hex], at) => {
    const id = groups.findIndex(([, pattern]) => pattern.test(value))
    return {
      value,
      vid: 90_001 + at,
      extend_info: rgba(hex),
      group: { id: id + 1, name: groups[id][0] },
    }
  })
  return choice(900, '颜色分类', [], { is_sale: true, parent_spec_id: 1215, values })
}

const sizeSpec = (sizes: string[]): PddProperty =>
  choice(901, '尺码', sizes, { is_sale: true, parent_spec_id: 1226 })

/** Specs that the user can add. */
export const customSpecs = [
  { parent_spec_id: 1226, parent_spec_name: '尺码' },
  { parent_spec_id: 1215, parent_spec_name: '颜色' },
  { parent_spec_id: 1218, parent_spec_name: '款式' },
  { parent_spec_id: 1191, parent_spec_name: '型号' },
  { parent_spec_id: 998, parent_spec_name: '套餐' },
]

const SECOND_SHOP = 14

export function pddRule(categoryId: number, shop: OutsideShop) {
  const { sold, top, sizes, isWorn } = pddMarket.leaf(categoryId)
  if (shop.id === SECOND_SHOP && top === '玩具') refuse('该类目尚未开放，请先在商家后台申请')

  const { 面料: fabrics, ...attrs } = sold[0].attrs
  const properties: PddProperty[] = [
    choice(BRAND, '品牌', []),
    ...(fabrics ? [fabric, content, otherFibres] : []),
    ...Object.entries(attrs).map(([name, values], at) =>
      choice(400 + at, name, values, { required: at === 0 }),
    ),
    ...commonProperties,
    ...(shop.id === SECOND_SHOP && top === '男装' ? [choice(340, '是否商场同款', ['是', '否'])] : []),
    ...(isWorn ? [colourSpec(), sizeSpec(sizes)] : []),
  ]
  return {
    goods_properties_rule: { properties, input_max_spec_num: top === '女装' ? 0 : 2 },
    two_pieces_discount_rule: {
      if_must_two_pieces_discount: true,
      min_two_pieces_discount: isWorn ? 50 : 70,
      max_two_pieces_discount: 99,
      recommend_two_pieces_discount: isWorn ? 95 : 98,
    },
  }
}
