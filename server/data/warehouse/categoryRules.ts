/** The attributes and specs that the user's own goods have in a category. */
import type { MarketAttribute, MarketCategoryRules } from '../../../src/project/records/marketCategory'
import type { Category } from '../categories'
import { colours, type Ware, wares } from '../wares'

const wareOf = (path: Category[]): Ware => wares[path[path.length - 1].sells![0]]

/** The specs of a category, in the order of the reply. */
export const specsIn = (path: Category[]) => [
  { spec_id: 8, spec_name: '颜色', is_upload_image: 1 },
  { spec_id: 3, spec_name: wareOf(path).sizeName ?? '尺码', is_upload_image: 0 },
]

/** The value of the type "multiComplex": a field with the materials as options. */
const materials = (names: string[]) => [
  {
    id: 'material_prop_name',
    attr_value: '',
    value_id: 0,
    options: { option: names.map((displayName, at) => ({ displayName, value: 9001 + at })) },
  },
]

/** The attributes of the category's goods, then one of each type. The first two are required. */
function attributesIn(path: Category[]): MarketAttribute[] {
  const { attrs } = wareOf(path)
  const own = Object.entries(attrs).map(([name, values]) => [name, 'select', values] as const)
  const common = [
    ['品牌', 'select', ['无品牌', '云裳', '木棉']],
    ['产地', 'text', []],
    ['适用季节', '', ['春季', '夏季', '秋季', '冬季']],
    ['成分含量', 'multiComplex', ['棉', '聚酯纤维', '氨纶', '羊毛', '其他']],
  ] as const
  return [...own, ...common.filter(([name]) => !(name in attrs))].map(([attr_name, type, names], at) => ({
    id: path[0].id * 100 + at,
    attr_name,
    type,
    required: Number(at < 2),
    values:
      type === 'multiComplex'
        ? materials([...names])
        : names.map((attr_value, value) => ({ attr_value, value_id: at * 100 + value + 1 })),
  }))
}

export function categoryRules(path: Category[]): MarketCategoryRules {
  const group = (id: number, title: string, values: [title: string, colour: string][]) => ({
    id,
    title,
    children: values.map(([title, color_number], at) => ({ id: id * 100 + at + 1, title, color_number })),
  })
  const sizes = wareOf(path).sizes.map((size): [string, string] => [size, ''])
  const groups = [group(1, '常用颜色', Object.entries(colours)), group(2, '常用规格', sizes)]
  return {
    attrs: attributesIn(path),
    specs: specsIn(path).map(({ spec_id: id, ...spec }, at) => ({
      id,
      ...spec,
      spec_value_group_list: groups[at].children.length ? [groups[at]] : [],
    })),
  }
}
