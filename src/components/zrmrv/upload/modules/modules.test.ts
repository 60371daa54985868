// @vitest-environment jsdom
import { describe, expect, test, vi } from 'vitest'
import { read } from '@/common/shape'
import type { JdValueRule } from '@/project/records/jingdong'
import { marketCategoryRulesShape, type MarketCategoryRules } from '@/project/records/marketCategory'
import { propertyKind } from '@/project/records/upload'
import { createProperty } from '../common/property'
import { aGoods } from '../testRecords'
import { uploadModules } from '.'

/**
 * These can be called without their object because none of the three uses `this`.
 */
const { createCategoryProperties, createCategorySpecs, matchCategroyProperties } = uploadModules

describe('categories of our own market', () => {
  // Reading through the shape is part of what is checked: it turns null `values` into an empty
  // list and the text '1' into a number before the converter sees them.
  const reply = (data: object) => read<MarketCategoryRules>(data, marketCategoryRulesShape)
  const convert = (...attrs: object[]) => createCategoryProperties(8, 1, reply({ attrs }).attrs)
  const values = [{ attr_value: '红色', value_id: 11 }]
  const red = [{ name: '红色', value_id: 11, value: 11, parent_value: [] }]
  const field = (id: string, displayName: string) => ({
    id,
    options: { option: [{ displayName, value: 5 }] },
  })
  // Two fields have the material id, so 棉 must win over 麻. `slice(2)` leaves out both, and then
  // there are no materials.
  const fields = [field('material_prop_name', '麻'), field('material_prop_name', '棉'), field('other', '%')]

  // The columns after the input are the kind, the limit of choices and the values. "date" isn't a
  // known type: its kind is 0, yet its choices are kept.
  test.each([
    ['text', null, 1, 0, []],
    ['select', values, 2, 1, red],
    ['', values, 3, 0, red],
    ['date', values, 0, 0, red],
    [
      'multiComplex',
      fields,
      6,
      0,
      [{ name: '棉', value_id: 5, value: 5, disableContent: false, content: '' }],
    ],
    ['multiComplex', fields.slice(2), 6, 0, []],
  ])('type "%s"', (type, values, property_type, select_max_num, property_values) => {
    expect(convert({ id: 1, attr_name: '属性', type, values })).toMatchObject([
      { property_id: 1, property_type, select_max_num, property_values },
    ])
  })

  test('all properties of new goods are empty, also the goods number', () => {
    // No `attr` is passed, so each property is restored from undefined: a text becomes empty, a
    // single choice undefined. The brand has a place of its own, so the one entry of
    // `required_list` is the first 货号.
    const properties = matchCategroyProperties(
      {},
      convert(
        { attr_name: '品牌', type: 'text', required: 1 },
        { attr_name: '货号', type: 'text', required: '1' },
        { attr_name: '货号', type: 'select', required: 0 },
      ),
    )
    expect(properties).toMatchObject({
      brand_property: { property_name: '品牌' },
      required_list: [{ property_value: '' }],
      other_list: [{ property_value: undefined, property_values: [] }],
      require_count: 0,
    })
  })

  test('specs have groups, colours and their own `is_upload_image`, but no values', () => {
    // Child ids are ten times the group's, 10 and 20, so a group id in place of a value id would
    // be noticed.
    const group = (id: number, title: string, color_number?: string) => ({
      id,
      title: `${title}系`,
      children: [{ id: id * 10, title, color_number }],
    })
    const { specs } = reply({
      specs: [
        { id: 3, spec_name: '尺码', is_upload_image: 0 },
        {
          id: 8,
          spec_name: '颜色',
          is_upload_image: '1',
          spec_value_group_list: [group(1, '红', '#f00'), group(2, '花')],
        },
      ],
    })
    const [sizes, colours] = createCategorySpecs(8, 1, aGoods(), {
      rules: { product_spec_rule: { required_spec_details: specs } },
    })
    expect(sizes).toMatchObject({ property_type: 1, is_upload_image: 0, list: [] })
    expect(colours).toMatchObject({
      property_type: 2,
      is_upload_image: 1,
      list: [],
      property_groups: [{ name: '红系' }, { name: '花系' }],
    })
    expect(colours.property_values).toEqual([
      { name: '红', value: 10, value_pic: { type: 'rgb', value: '#f00' } },
      { name: '花', value: 20 },
    ])
  })
})

// Code 2 has a converter, but not for shop type 2; 5 and 9 have none at all. The result is empty
// before records or rules are read, so `{}` is enough for both.
test.each([
  [2, 2],
  [5, 1],
  [9, 1],
])('platform %i with shop type %i has neither properties nor specs', (code, shopType) => {
  expect(createCategoryProperties(code, shopType, [{}])).toEqual([])
  expect(createCategorySpecs(code, shopType, aGoods(), { rules: {} })).toEqual([])
})

test('a cascade does not count as filled, and an error during a change is only logged', () => {
  const cascade = createProperty(propertyKind.cascade, {
    property_id: 1,
    property_name: '产地',
    property_required: true,
  })
  const properties = matchCategroyProperties({}, [cascade])
  // A value is set, so a count of 0 can only come from leaving out the cascade kind.
  cascade.property_value = { name: '广州', value_id: 1, value: 1 }
  uploadModules.changeCategroyPropertyValue(cascade, properties)
  expect(properties).toMatchObject({ require_total: 1, require_count: 0 })

  const logged = vi.spyOn(console, 'error').mockImplementation(() => {})
  // The null list makes the change throw. It is set on a copy, and the call must return normally
  // for the next line to run.
  uploadModules.changeCategroyPropertyValue(cascade, { ...properties, required_list: null as never })
  expect(logged).toHaveBeenCalledOnce()
  logged.mockRestore()
})

describe('differences from the newer converters', () => {
  // For 颜色 the platform offers the name 花色, which the newer Pinduoduo converter would take. The
  // empty `required_spec_details` leads to the specs of the goods.
  const product_spec_rule = {
    max_spec_num_limit: 2,
    support_property_diy: true,
    required_spec_details: [],
    custom_spec_details: [{ spec_id: 1, spec_name: '花色' }],
    custom_spec_result: { 颜色: { status: 1, data: { parent_spec_id: 1, parent_spec_name: '花色' } } },
  }

  // Only Taobao, 2, keeps `property_type`, because its converter here removes just the lock.
  test.each([
    [1, undefined],
    [2, 1],
    [4, undefined],
    [7, undefined],
  ])('platform %i copies the specs of the goods, with their own names and without a lock', (code, kind) => {
    const [spec] = createCategorySpecs(code, 1, aGoods(), { rules: { product_spec_rule } })
    expect([spec.spec_name, spec.list.length, spec.is_lock, spec.property_type]).toEqual([
      '颜色',
      2,
      undefined,
      kind,
    ])
  })

  test('the last rule of JD counts, and no rule forbids custom values', () => {
    const model = (id: number, unit?: { enum: string[] }): JdValueRule => ({
      features: { isLocked: '1' },
      properties: { id: { type: 'model', enum: [id] }, unit },
    })
    // In `applyRule` the first rule sets both ids to 5 and the unit to 克; the second sets
    // `property_id` to 6 and, having no unit, leaves the unit as it was. The rules are taken out
    // before `jdConverter` runs, so the text '1' can't forbid custom values.
    const valueRules = [model(5, { enum: ['克'] }), model(6)]
    const required_spec_details = [{ id: 1, name: '重量', features: [], attrValueList: [], valueRules }]
    const rules = { product_spec_rule: { ...product_spec_rule, required_spec_details } }
    expect(createCategorySpecs(3, 1, aGoods(), { rules })).toMatchObject([
      { property_id: 6, property_unit_id: 5, property_unit_list: ['克'], support_diy: true },
    ])
  })

  test('empty choices of WeChat are kept', () => {
    // Splitting at the semicolons gives three parts, and the one in the middle must stay.
    const [property] = createCategoryProperties(12, 1, [
      { id: 1, name: '风格', type_v2: 'select_one', value: '通勤;;甜美' } as never,
    ])
    expect(property.property_values.map(({ name }) => name)).toEqual(['通勤', '', '甜美'])
  })

  test('one field of Taobao that can not be converted throws', () => {
    const input = { unit: '', format: [] }
    // A material property needs a field that lists the materials, and `fields` is empty. Nothing
    // on the way catches the error, so the caller gets it instead of a list without this property.
    const field = { id: 'p-1', name: '材质', type: 'multiComplex', options: [], rules: [], fields: [], input }
    expect(() => createCategoryProperties(2, 1, [field as never])).toThrow('names no materials')
  })
})
