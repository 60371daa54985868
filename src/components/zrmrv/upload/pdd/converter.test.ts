/*
 * Checks how Pinduoduo's records become properties and how its spec rules reshape the specs of the
 * goods. The property table calls the converter directly, while order and specs go through
 * `uploadConverter` together with goods. The spec tests share the `colour` and `custom` records
 * and build a complete rule with `specsBy`.
 */
import { expect, test } from 'vitest'
import type { PddProperty, PddSpecRule } from '@/project/records/pinduoduo'
import { uploadConverter } from '..'
import { aGoods, aSourceSpec } from '../testRecords'
import { pddConverter } from '.'

// In these rows a `choose_max_num` of 0 gives a typed input, 1 a single choice, 3 a multiple one,
// and a missing number the unknown kind. The value type 5 wins over the unit 天, so the first row
// is a date and not a number.
test.each<[Partial<PddProperty>, object]>([
  [
    { choose_max_num: 0, property_value_type: 5, value_unit: ['天'] },
    { property_type: 5, date_format: 'yyyy-MM-dd' },
  ],
  [
    { choose_max_num: 0, value_unit: ['', 'cm'] },
    { property_type: 4, property_unit: 'cm', input_type: 'number' },
  ],
  [
    { choose_max_num: 0, max_value: '30' },
    { property_type: 1, property_unit: '', input_max_num: 30 },
  ],
  [
    { choose_max_num: 1, values: [{ value: '棉', vid: 8 }] },
    { property_type: 2, property_values: [{ name: '棉', value: 8 }] },
  ],
  [{ choose_max_num: 3 }, { property_type: 3, select_max_num: 3 }],
  [{}, { property_type: 0 }],
])('the property %j becomes %j', (raw, converted) => {
  expect(pddConverter.createCategoryProperties([{ ref_pid: 1, name: '甲', ...raw }])).toMatchObject([
    converted,
  ])
})

test('children come after their parents, in the order of the platform', () => {
  const raw = (name: string, parent?: string): PddProperty => ({
    ref_pid: name,
    name,
    choose_max_num: 1,
    show_condition: parent ? [{ parent_ref_pid: parent, parent_vids: [1] }] : undefined,
  })
  // C and E belong to A, D to B. Each parent is followed by its own children, so ABCDE becomes ACE
  // and then BD.
  const raws = [raw('A'), raw('B'), raw('C', 'A'), raw('D', 'B'), raw('E', 'A')]
  const { list } = uploadConverter(pddConverter).createPropertyList(raws, aGoods())
  expect(list.map(({ property_name }) => property_name).join('')).toBe('ACEBD')
})

/**
 * 红 and 粉 share group 1 with 蓝 between them, so grouping must also join values that aren't
 * neighbours.
 */
const colour = {
  parent_spec_id: 1215,
  parent_spec_name: '颜色分类',
  values: [
    { value: '红', vid: 1, extend_info: '255,0,0,1', group: { id: 1, name: '红色系' } },
    { value: '蓝', vid: 2, group: { id: 2, name: '蓝色系' } },
    { value: '粉', vid: 3, group: { id: 1, name: '红色系' } },
  ],
}
const custom = { custom_spec_details: [{ spec_id: 1226, spec_name: '尺码' }] }

/**
 * The default rule allows two specs and names none, so each case adds just what it is about.
 */
function specsBy(
  rule: Partial<PddSpecRule>,
  spec = [aSourceSpec('颜色', ['红']), aSourceSpec('规格', ['M'])],
) {
  const product_spec_rule = {
    max_spec_num_limit: 2,
    support_property_diy: true,
    required_spec_details: [],
    custom_spec_details: [],
    custom_spec_result: {},
    ...rule,
  }
  return uploadConverter(pddConverter).createCategorySpecs({ product_spec_rule }, aGoods({ spec }))
}

// Each text is id, name, lock and first value. With one required spec and no custom ones allowed,
// 红 and M merge into 红_M. A result with status 1 replaces the id and name; with status 0 it is
// ignored, and 规格 takes the custom spec 1226. A spec that gets no platform id has its name as id.
test.each<[Partial<PddSpecRule>, string[]]>([
  [{ support_property_diy: false, required_spec_details: [colour] }, ['1215 颜色分类 true 红_M']],
  [{ required_spec_details: [colour] }, ['1215 颜色分类 true 红', '规格 规格 false M']],
  [custom, ['颜色 颜色 false 红', '1226 尺码 false M']],
  [
    {
      ...custom,
      custom_spec_result: { 颜色: { status: 1, data: colour }, 规格: { status: 0, data: colour } },
    },
    ['1215 颜色分类 false 红', '1226 尺码 false M'],
  ],
  [
    {
      ...custom,
      custom_spec_result: {
        规格: { status: 1, data: { parent_spec_id: 3135, parent_spec_name: '规格' } },
      },
    },
    ['颜色 颜色 false 红', '3135 规格 false M'],
  ],
  [{}, ['颜色 颜色 false 红', '规格 规格 false M']],
])('specs by rule %#', (rule, specs) => {
  expect(
    specsBy(rule).map((spec) => [spec.spec_id, spec.spec_name, spec.is_lock, spec.list[0].value].join(' ')),
  ).toEqual(specs)
})

// 尺码 may be used once: a spec that has this name, or gets it by `custom_spec_result`, keeps 规格
// from taking it. Three specs exceed the limit of two, so the last two merge, and 2 × 2 values
// become 4.
test.each<[string[], string[]]>([
  [
    ['规格', '尺码'],
    ['规格 甲,乙', '尺码 甲,乙'],
  ],
  [
    ['规格', '型号'],
    ['规格 甲,乙', '尺码 甲,乙'],
  ],
  [
    ['颜色', '规格', '款式'],
    ['颜色 甲,乙', '尺码 甲_甲,甲_乙,乙_甲,乙_乙'],
  ],
])('of the specs %j only two are kept, with different names', (names, specs) => {
  const ofGoods = names.map((name) => aSourceSpec(name, ['甲', '乙']))
  const size = { parent_spec_id: 1226, parent_spec_name: '尺码', values: [] }
  const custom_spec_result = { 型号: { status: 1, data: size } }
  const texts = specsBy({ ...custom, custom_spec_result }, ofGoods).map(
    ({ spec_name, list }) => `${spec_name} ${list.map(({ value }) => value).join()}`,
  )
  expect(texts).toEqual(specs)
})

test('standard values are in their groups', () => {
  const [spec] = specsBy({ required_spec_details: [colour] })
  expect(spec.property_groups.map(({ name, list }) => [name, list.length])).toEqual([
    ['红色系', 2],
    ['蓝色系', 1],
  ])
  // The text of `extend_info` is taken over unchanged as the colour of 红.
  expect(spec.property_values[0].value_pic).toEqual({ type: 'rgba', value: '255,0,0,1' })
  expect(spec.property_type).toBe(2)
})
