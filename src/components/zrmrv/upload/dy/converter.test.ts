/*
 * Checks how platform records become the form's properties and specs, going through the
 * converter's two functions. The first table feeds single raw properties and compares only the
 * fields that matter for each type. The second builds sale properties from short marked names and
 * checks which of them are used for goods with a given number of specs, and which spec carries the
 * pictures.
 */
import { expect, test } from 'vitest'
import type { DyProperty, DySaleProperty } from '@/project/records/douyin'
import { propertyKind } from '@/project/records/upload'
import { aGoods, aSourceSpec, someRules } from '../testRecords'
import { dyConverter } from '.'

/**
 * Builds one template with one input module, whose units are numbered from 0. Without arguments
 * the module has no units, which covers the fallback to an empty unit.
 */
const measure_templates = (...units: string[]) => [
  {
    template_id: 9,
    value_modules: [
      {
        input_type: 'input',
        module_id: 1,
        prefix: '',
        suffix: '',
        units: units.map((unit_name, unit_id) => ({ unit_id, unit_name })),
      },
    ],
  },
]

test.each<[Pick<DyProperty, 'type'> & Partial<DyProperty>, object]>([
  [{ type: 'text' }, { property_type: propertyKind.text, property_required: false }],
  [
    { type: 'select', required: true },
    { property_type: propertyKind.single, property_required: true },
  ],
  [
    { type: 'multi_select', multi_select_max: 3 },
    { property_type: propertyKind.multiple, select_max_num: 3 },
  ],
  [
    { type: 'measure', measure_templates: measure_templates('克', '千克') },
    { property_type: propertyKind.number, property_units: ['克', '千克'], property_unit: '克' },
  ],
  [{ type: 'measure' }, { property_units: [], property_unit: '' }],
  [
    { type: 'multi_value_measure', measure_templates: measure_templates() },
    {
      property_type: propertyKind.materials,
      property_values: [],
      measure_templates: { template_id: 9, value_modules: [{ unit: { unit_id: 0, unit_name: '' } }] },
    },
  ],
  [{ type: 'timerange' }, { property_type: propertyKind.unknown }],
])('a property %j', (raw, converted) => {
  // The array must hold exactly one property, but fields missing from the expected object are not
  // compared.
  expect(
    dyConverter.createCategoryProperties([{ property_id: 1, property_name: '甲', ...raw }]),
  ).toMatchObject([converted])
})

/** A sale property by its name. "*" marks a required one, ">" one whose values are chosen from a tree. */
const sale = (name: string): DySaleProperty => ({
  sell_property_id: name,
  sell_property_name: name[0],
  is_required: name.includes('*'),
  support_diy: false,
  value_display_style: name.includes('>') ? 'cascader_multi_select' : 'text',
  property_values: [],
})

// With three sale properties and two specs of the goods, only those marked ">" remain; with three
// and three, all do. In the third row none is marked ">", so nothing is left. In the last row none
// is required, so the goods' own specs 甲 and 乙 are used instead.
test.each([
  [['色*', '码>', '款>'], 2, ['码', '款']],
  [['色*', '码>', '款>'], 3, ['色', '码', '款']],
  [['色*', '码', '款'], 2, []],
  [['色', '码>'], 2, ['甲', '乙']],
])('the sale properties %j and goods with %i specs give %j', (names, count, specs) => {
  const goods = aGoods({ spec: ['甲', '乙', '丙'].slice(0, count).map((name) => aSourceSpec(name, ['一'])) })
  const product_spec_rule = { ...someRules().product_spec_rule, required_spec_details: names.map(sale) }
  expect(
    dyConverter
      .createCategorySpecs({ product_spec_rule }, goods)
      .map((spec) => [spec.spec_name, spec.is_upload_image]),
  ).toEqual(specs.map((name, at) => [name, Number(at === 0)]))
})
