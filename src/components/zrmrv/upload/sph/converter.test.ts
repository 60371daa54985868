/*
 * Checks which property kind each attribute type leads to, and which standard values a spec of the
 * goods receives. The expected records name only the fields that matter, since `toMatchObject`
 * ignores the rest.
 */
import { expect, test } from 'vitest'
import { propertyKind as kind } from '@/project/records/upload'
import { aGoods } from '../testRecords'
import { sphConverter } from '.'
import { createSpecRule } from './spec'

const named = (...names: string[]) => names.map((name) => ({ name, value: name }))

// In the `select_many` row, the empty and the blank entry between the semicolons disappear, which
// leaves 红 and 蓝. For types with `_unit`, the entries become units and the values stay empty.
test.each([
  ['string', '', { property_type: kind.text, property_values: [] }],
  ['select_one', '红', { property_type: kind.single, select_max_num: 1 }],
  [
    'select_many',
    '红;; ;蓝',
    { property_type: kind.multiple, select_max_num: 5, property_values: named('红', '蓝') },
  ],
  ['integer', '', { property_type: kind.number, input_type: 'number', property_unit: '' }],
  ['integer_unit', 'g;kg', { property_unit: 'g', property_units: ['g', 'kg'], property_values: [] }],
  ['decimal4_unit', 'cm', { property_type: kind.number, input_type: 'float' }],
  ['', '红', { property_type: kind.unknown }],
])('the type "%s" with the value "%s"', (type_v2, value, property) => {
  expect(sphConverter.createCategoryProperties([{ id: 1, name: '甲', type_v2, value }])).toMatchObject([
    property,
  ])
})

test('a spec of the goods has the standard values of the sale attribute with the same name', () => {
  // 尺码大小 contains 尺码 but doesn't equal it, so that spec is expected to have no values.
  const product_spec_rule = createSpecRule([
    { name: '尺码大小', value: 'S' },
    { name: '颜色', value: '红;蓝' },
  ])
  expect(sphConverter.createCategorySpecs({ product_spec_rule }, aGoods())).toMatchObject([
    { spec_name: '颜色', property_values: named('红', '蓝') },
    { spec_name: '尺码', property_values: [] },
  ])
})
