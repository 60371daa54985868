/*
 * Checks how single Kuaishou records become form properties, and how linked ones are ordered. Both
 * tests call the converter directly, and the table compares just the fields that each row lists.
 */
import { expect, test } from 'vitest'
import type { KsProperty } from '@/project/records/kuaishou'
import { ksConverter } from '.'

const raw = (propInputType: string, more: Partial<KsProperty> = {}): KsProperty => ({
  propId: 1,
  propName: '属性',
  propInputType,
  ...more,
})

// Without a maximum, 5 values may be chosen, and `customInput` has an effect for RADIO but not for
// CHECKBOX. DATETIMERANGE stands for the input types that have no case of their own.
test.each<[KsProperty, object]>([
  [raw('TEXT'), { property_type: 1, property_units: [], show_condition: [] }],
  [
    raw('TEXT', { unitProp: [{ unitPropValueName: '厘米' }, { unitPropValueName: '米' }] }),
    { property_type: 4, input_type: 'number', property_unit: '厘米', property_units: ['厘米', '米'] },
  ],
  [raw('RADIO', { customInput: true }), { property_type: 2, select_max_num: 1, select_custom: true }],
  [raw('CHECKBOX', { customInput: true }), { property_type: 3, select_max_num: 5, select_custom: false }],
  [raw('CHECKBOX', { propValueMaximum: 2 }), { select_max_num: 2 }],
  [raw('DATETIME'), { property_type: 5, date_format: 'yyyy-MM' }],
  [raw('IMAGE'), { property_type: 7 }],
  [raw('DATETIMERANGE'), { property_type: 0 }],
])('%j is converted', (property, converted) => {
  expect(ksConverter.createCategoryProperties([property])).toMatchObject([converted])
})

test('children come first, in reverse order, and find their parent also if its id is a text there', () => {
  // The parent's `propId` is the number 1, while the condition has the text '1'. `has_children` on
  // property 1 shows that the two still match.
  const prePropValues = [{ propId: '1', propValues: [{ propValueId: 9 }] }]
  const converted = ksConverter.createCategoryProperties([
    raw('RADIO'),
    raw('TEXT', { propId: 2, prePropValues }),
    raw('TEXT', { propId: 3, prePropValues }),
  ])
  expect(converted.map((one) => [one.property_id, one.has_children])).toEqual([
    [3, false],
    [2, false],
    [1, true],
  ])
})
