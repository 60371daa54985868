/*
 * Builds small property lists, fills them from the attributes of goods and compares the visible
 * form as short texts such as "面料=毛". `property` and `under` make the records, `match` runs the
 * whole filling, `choose` acts like a user changing a value, and `form` reads the result. Filling
 * changes the given records, so the tests make new ones for each form. The cases go from single
 * properties to dependent ones, templates, the properties of a further shop and the goods number.
 */
import { describe, expect, test } from 'vitest'
import {
  propertyKind,
  type PropertyFields,
  type PropertyItem,
  type PropertyKind,
  type PropertyList,
} from '@/project/records/upload'
import { aGoods } from '../testRecords'
import { addProperties, followGoodsNumber, matchCategroyProperties } from './matching'
import { changeCategroyPropertyValue, createProperty } from './property'
import { createCategoryTemplate, useCategoryTemplate } from './useCategoryTemplate'

const { text, single, multiple, materials, number } = propertyKind

/** The names serve as ids. "羊绒<毛" is the value 羊绒, which is allowed only if the parent has the value 毛. */
const property = (
  kind: PropertyKind,
  name: string,
  values: string[] = [],
  more: Partial<PropertyFields> = {},
) =>
  createProperty(kind, {
    property_id: name,
    property_name: name,
    select_max_num: 2,
    property_values: values
      .map((value) => value.split('<'))
      .map(([own, ...parent_value]) => ({ name: own, value_id: own, value: own, parent_value })),
    ...more,
  })

/**
 * Each tuple is a parent's name followed by the values that show the child. Several tuples mean
 * several parents, which must all agree.
 */
const under = (...conditions: [string, ...string[]][]) => ({
  show_condition: conditions.map(([id, ...values]) => ({
    parent_property_id: id,
    parent_property_value: values,
  })),
})

/**
 * The category is the one in which 型号 and 生产厂家 have default values, so those defaults can appear
 * in any test that uses `match`.
 */
const match = (properties: PropertyItem[], attributes: Record<string, string | string[]> = {}) =>
  matchCategroyProperties(
    aGoods({
      cate_path: '3C数码配件',
      attr: Object.entries(attributes).map(([attr_name, value]) => ({ attr_name, value })),
    }),
    properties,
  )

function shownValue({ property_value: value }: PropertyItem): string {
  if (Array.isArray(value)) return value.map(({ name, content = '' }) => name + content).join()
  return typeof value === 'object' ? value.name : String(value ?? '')
}

/**
 * Hidden properties are left out, and so is the brand, which is not in `list`.
 */
const form = ({ list }: PropertyList) =>
  list.filter((one) => one.show).map((one) => `${one.property_name}=${shownValue(one)}`)

/**
 * The value has to be set before the call, because the visibility and values of the children
 * follow from it. Without a `value`, the choice is cleared.
 */
function choose(properties: PropertyList, name: string, value?: string): void {
  const one = properties.list.find(({ property_name }) => property_name === name)!
  one.property_value = one.property_values.find((candidate) => candidate.name === value)
  changeCategroyPropertyValue(one, properties)
}

const blend = ['棉[80%]', '涤纶[20%]']

// 产地 falls back to a Chinese value only if the second round finds no attribute: 产地 itself is used
// up in the first round, whereas 产地省份 is found in the second, doesn't match, and leaves the
// property empty. For 圆翻领 the candidate with the highest similarity wins. 主要颜色 contains the name
// 颜色 and so comes before the merely similar 色彩. 元素 keeps the attribute's order, skips the unknown
// 无 and stops at two values. An unreadable percentage such as x% becomes 0, and an unknown
// material is dropped.
test.each<[PropertyKind, string, string[], Record<string, string | string[]>, string]>([
  [single, '产地', ['中国大陆', '中国香港'], { 产地: '广东' }, '中国大陆'],
  [single, '产地', ['中国大陆', '中国香港'], { 产地省份: '广东' }, ''],
  [single, '袖长', ['短袖', '长袖'], { 袖长: '长袖衬衫' }, '长袖'],
  [single, '袖长', ['短袖', '长袖'], { 袖长: '' }, ''],
  [single, '领型', ['圆形', '方领', '圆领口'], { 领型: '圆翻领' }, '圆领口'],
  [single, '颜色', ['红', '蓝'], { 色彩: '红', 主要颜色: '蓝' }, '蓝'],
  [single, '颜色', ['红', '蓝'], { 色彩: '红' }, '红'],
  [single, '季节', ['四季'], {}, '四季'],
  [single, '货号', ['B1', 'B2'], {}, 'A12'],
  [text, '货号', [], { 货号: 'other' }, 'A12'],
  [text, '材质含量', [], { 材质含量: blend }, '80'],
  [text, '材质成分', [], { 材质成分: blend }, '棉[80%]'],
  [text, '材质', [], { 材质: blend }, '棉'],
  [text, '3C证书', [], { CCC编号: ['2024'] }, '2024'],
  [text, '适用型号', [], {}, 'A12'],
  [text, '生产厂家', [], {}, '国内'],
  [multiple, '元素', ['扣', '链', '带'], { 元素: ['带', '无', '扣', '链'] }, '带,扣'],
  [multiple, '元素', ['扣'], { 流行元素: '扣' }, ''],
  [multiple, '面料材质', ['棉', '麻'], { 面料分类: '麻' }, '麻'],
  [materials, '成分', ['棉', '涤纶'], { 材质成分: '棉[80%],丝[5%],涤纶[x%]' }, '棉80,涤纶0'],
  [number, '重量', [], { 重量: '5' }, ''],
])(
  'a property of kind %d, %s, with the values %j and the attributes %j gets "%s"',
  (kind, name, values, attributes, value) => {
    expect(shownValue(match([property(kind, name, values)], attributes).list[0])).toBe(value)
  },
)

// 色 comes first and would accept 颜色 as an attribute that contains its name. It stays empty because
// the first round gives exact names precedence and removes the attribute from the pool.
test('an attribute fills only one property, preferably the one with the same name; the brand is kept separately', () => {
  const colours = ['红', '蓝']
  const properties = match(
    [property(single, '色', colours), property(single, '品牌'), property(single, '颜色', colours)],
    { 颜色: '蓝' },
  )
  expect(form(properties)).toEqual(['色=', '颜色=蓝'])
  expect(properties.brand_property?.property_name).toBe('品牌')
})

describe('dependent properties', () => {
  // Children stand before their parents here, so that the order in the form must come from the
  // conditions. 面料 leads to 细类, and 细类 with the value 羊绒 leads to 等级.
  const family = () => [
    property(text, '等级', [], under(['细类', '羊绒'])),
    property(single, '细类', ['羊绒<毛', '羊毛<毛', '长绒棉<棉'], {
      ...under(['面料', '毛', '棉']),
      has_children: true,
    }),
    property(single, '厚薄', ['厚', '薄'], { has_children: true }),
    property(single, '面料', ['毛', '棉', '麻'], { property_required: true, has_children: true }),
    property(single, '风格', ['通勤', '甜美'], { property_required: true }),
  ]

  test('come after their parents, are required if those are, and depend on their values', () => {
    const properties = match(family(), { 面料: '毛', 细类: '羊绒', 等级: 'A' })
    expect(form(properties)).toEqual(['面料=毛', '细类=羊绒', '等级=A', '风格=', '厚薄='])
    // 细类 and 等级 become required through 面料. With 风格, which is still empty, that makes three of
    // four.
    expect([properties.require_count, properties.require_total]).toEqual([3, 4])

    choose(properties, '面料', '麻')
    expect(form(properties)).toEqual(['面料=麻', '风格=', '厚薄='])
    expect([properties.require_count, properties.require_total]).toEqual([1, 2])

    // Hiding a property doesn't erase its value, so 羊绒 and A are back.
    choose(properties, '面料', '毛')
    expect(form(properties)).toContain('等级=A')
    // 棉 rules out 羊绒 and leaves 长绒棉 as the single allowed value, which is chosen at once. 等级 needs
    // 羊绒 and disappears.
    choose(properties, '面料', '棉')
    expect(form(properties)).toEqual(['面料=棉', '细类=长绒棉', '风格=', '厚薄='])
  })

  test('with two parents are shown only if both allow it, and then have values to choose from', () => {
    const properties = match([
      property(single, '内衬', ['绒', '无'], under(['面料', '毛'], ['厚薄', '厚'])),
      ...family(),
    ])
    // A property with two parents isn't moved behind either of them. It is appended after the
    // others, and its last parent, 厚薄, is optional, so it ends the whole list.
    const lining = properties.list.at(-1)!
    choose(properties, '厚薄', '厚')
    expect([lining.property_name, lining.show]).toEqual(['内衬', false])
    choose(properties, '面料', '毛')
    expect([lining.show, lining.condition_values.length]).toEqual([true, 2])
  })

  test.each([
    [{ 面料: '毛', 厚薄: '厚' }, ['内衬=绒']],
    [{ 面料: '毛', 厚薄: '薄' }, []],
    [{ 面料: '棉', 厚薄: '厚' }, []],
  ])('with two parents are shown at the start only if both allow it: %j', (attributes, shown) => {
    const lining = property(single, '内衬', ['绒'], {
      ...under(['面料', '毛'], ['厚薄', '厚']),
      property_required: true,
    })
    const properties = match([lining, ...family()], attributes)
    expect(form(properties).filter((text) => text.startsWith('内衬'))).toEqual(shown)
    // 面料, 细类 and 风格 are required in each case. The lining counts only while it is shown.
    expect(properties.require_total).toBe(3 + shown.length)
  })

  test('that the platform requires are required also if the parent is optional', () => {
    const warmth = property(single, '充绒量', ['90%'], { ...under(['厚薄', '厚']), property_required: true })
    const properties = match([warmth, ...family()], { 厚薄: '薄' })
    // 充绒量 is required but hidden, so only 面料 and 风格 count.
    expect([form(properties).includes('充绒量=90%'), properties.require_total]).toEqual([false, 2])
    choose(properties, '厚薄', '厚')
    expect(properties.required_list.filter(({ show }) => show)).toContain(warmth)
    expect(properties.require_total).toBe(3)
  })

  // The condition holds "5" and "7" as texts, while the parent has the numbers 5 and 7. Its single
  // value is chosen automatically, which shows the child.
  test('find their parents by numbers and by texts as ids', () => {
    const parent = property(single, '父', [], {
      property_id: 5,
      has_children: true,
      property_values: [{ name: '甲', value_id: 7, value: 7 }],
    })
    expect(form(match([property(text, '子', [], under(['5', '7'])), parent]))).toEqual(['父=甲', '子='])
  })

  test('are filled by templates too, which replace the chosen values', () => {
    const all = () => [
      ...family(),
      property(text, '货号'),
      property(multiple, '元素', ['扣', '链']),
      property(materials, '成分', ['棉', '涤纶', '丝']),
    ]
    const saved = match(all(), { 面料: '毛', 细类: '羊绒', 等级: 'A', 元素: '扣', 成分: blend })
    const data = createCategoryTemplate(saved)
    // A multiple choice is saved as one list of names, but each material gets an entry of its own
    // with its percentage.
    expect(data.slice(-3).map(({ value }) => value)).toEqual([['扣'], ...blend])
    expect(data.map(({ attr_name }) => attr_name)).not.toContain('货号')

    const properties = match(all(), { 面料: '麻', 元素: '链', 成分: '丝[100%]' })
    // The template's 货号 must be ignored, since the number belongs to the goods. 面料 changes from 麻
    // to 毛, so 细类 and 等级 have to appear before the comparison can succeed.
    useCategoryTemplate(properties, { data: [{ attr_name: '货号', value: 'other' }, ...data] })
    expect(form(properties)).toEqual(form(saved))
    expect(properties.require_count).toBe(3)
    // 链 and 丝 were chosen before and must lose their ticks.
    const ticked = properties.list.flatMap((one) => one.property_values.filter(({ isSelect }) => isSelect))
    expect(ticked.map(({ name }) => name)).toEqual(['扣', '棉', '涤纶'])
  })
})

describe('the properties of a further shop', () => {
  const colours = ['红', '蓝']

  test('are added if the form lacks them, and the others keep what was entered', () => {
    // This attribute must not fill 主颜色 later, although the names are similar: attributes named
    // like a property already in the form are kept out of the pool.
    const goods = aGoods({ attr: [{ attr_name: '颜色', value: '红' }] })
    const properties = matchCategroyProperties(goods, [
      property(single, '颜色', colours),
      property(text, '风格', [], { property_required: true }),
    ])
    const before = [...properties.list]
    choose(properties, '颜色', '蓝')
    addProperties(
      properties,
      [
        property(text, '色号', [], under(['颜色', '蓝'])),
        property(single, '颜色', colours, { has_children: true }),
        property(single, '主颜色', colours),
        property(single, '品牌'),
      ],
      goods,
    )
    expect(form(properties)).toEqual(['风格=', '颜色=蓝', '色号=', '主颜色='])
    // The same objects must remain in the same order, not copies of them.
    expect(properties.list.filter((one) => before.includes(one))).toEqual(before)
    expect(properties.brand_property?.property_name).toBe('品牌')
    // The 颜色 that was there first has become the parent of 色号, so changing it hides the child.
    choose(properties, '颜色', '红')
    expect(form(properties)).not.toContain('色号=')
  })
})

test.each<[PropertyKind, string[]]>([
  [text, []],
  [single, ['B1']],
])('the property 货号 (%i) follows the goods number until it has another value', (kind, values) => {
  // The goods number is A12. For the single choice it isn't on offer, so it is added before B1.
  const properties = match([property(kind, '货号', values, { property_required: true })])
  const names = () => properties.list[0].property_values.map(({ name }) => name)
  followGoodsNumber(properties, 'A12', 'A1')
  // An empty number clears the value, but A1 stays among the values until the next number replaces
  // it.
  followGoodsNumber(properties, 'A1', '')
  expect([form(properties), properties.require_count]).toEqual([['货号='], 0])
  followGoodsNumber(properties, '', 'B7')
  expect([form(properties), properties.require_count]).toEqual([['货号=B7'], 1])
  expect(names()).toEqual(kind === single ? ['B7', 'B1'] : [])
  // The property holds B7, not B2, so it counts as changed by the user and is left alone.
  followGoodsNumber(properties, 'B2', 'B3')
  expect(form(properties)).toEqual(['货号=B7'])
})

test('a template saved by another client contains materials as records', () => {
  const properties = match([property(materials, '成分', ['棉', '丝'])])
  // Records and plain names can be mixed in one list. 丝 has no percentage and is chosen without
  // one.
  const value = [{ material_prop_name: { value: '棉' }, material_prop_content: { value: '100' } }, '丝']
  useCategoryTemplate(properties, { data: [{ attr_name: '成分', value }] })
  expect(form(properties)).toEqual(['成分=棉100,丝'])
})
