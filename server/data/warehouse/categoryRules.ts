/** What a category asks of the user's own goods. */
import type { MarketAttribute, MarketCategoryRules } from '../../../src/project/records/marketCategory'
import type { Category } from '../categories'
import { colours, type Ware, wares } from '../wares'

const wareOf = (way: Category[]): Ware => wares[way[way.length - 1].sells![0]]

/** The specs of goods in a category, in the order in which the category names them. */
export const specsIn = (way: Category[]) => [
  { spec_id: 8, spec_name: '颜色', is_upload_image: 1 },
  { spec_id: 3, spec_name: wareOf(way).sizeName ?? '尺码', is_upload_image: 0 },
]

/** A field lists the materials; it has none of a choice's own entries. */
const materials = (names: string[]) => [
  {
    id: 'material_prop_name',
    attr_value: '',
    value_id: 0,
    options: { option: names.map((displayName, at) => ({ displayName, value: 9001 + at })) },
  },
]

/** The ware's own, of which the first two are required, and then one of every other type. */
function attributesIn(way: Category[]): MarketAttribute[] {
  const { attrs } = wareOf(way)
  const own = Object.entries(attrs).map(([name, values]) => [name, 'select', values] as const)
  const common = [
    ['品牌', 'select', ['无品牌', '云裳', '木棉']],
    ['产地', 'text', []],
    ['适用季节', '', ['春季', '夏季', '秋季', '冬季']],
    ['成分含量', 'multiComplex', ['棉', '聚酯纤维', '氨纶', '羊毛', '其他']],
  ] as const
  return [...own, ...common.filter(([name]) => !(name in attrs))].map(([attr_name, type, names], at) => ({
    id: way[0].id * 100 + at,
    attr_name,
    type,
    required: Number(at < 2),
    values:
      type === 'multiComplex'
        ? materials([...names])
        : names.map((attr_value, value) => ({ attr_value, value_id: at * 100 + value + 1 })),
  }))
}

export function categoryRules(way: Category[]): MarketCategoryRules {
  const group = (id: number, title: string, values: [title: string, colour: string][]) => ({
    id,
    title,
    children: values.map(([title, color_number], at) => ({ id: id * 100 + at + 1, title, color_number })),
  })
  const sizes = wareOf(way).sizes.map((size): [string, string] => [size, ''])
  const groups = [group(1, '常用颜色', Object.entries(colours)), group(2, '常用规格', sizes)]
  return {
    attrs: attributesIn(way),
    specs: specsIn(way).map(({ spec_id: id, ...spec }, at) => ({
      id,
      ...spec,
      spec_value_group_list: groups[at].children.length ? [groups[at]] : [],
    })),
  }
}
