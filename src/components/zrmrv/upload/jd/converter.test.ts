/*
 * Checks the conversion of category attributes into properties and of sale attributes into specs.
 * Raw records first pass through the shape reader, so the tests cover loosely typed input together
 * with the conversion. For specs, readSaleAttributes comes in between: it combines the attributes
 * with rules that arrive as JSON text inside template records. Small builders create these nested
 * records, so that each case shows just what differs.
 */
import { describe, expect, test } from 'vitest'
import { read } from '@/common/shape'
import { jdAttributeShape, type JdAttribute } from '@/project/records/jingdong'
import { someRules } from '../testRecords'
import { jdConverter } from '.'
import { readSaleAttributes } from './saleAttributes'

/**
 * The records may be incomplete or loosely typed. The converter compares input types strictly with
 * numbers, so the case with inputType '1' passes only if reading turns the text into a number.
 */
const received = (records: object[]) => read<JdAttribute[]>(records, [jdAttributeShape])
/**
 * The default '1' is the value that switches a feature on.
 */
const feature = (key: string, fvalue: unknown = '1') => ({ features: [{ key, fvalue }] })
const propertiesOf = (...raws: object[]) =>
  jdConverter.createCategoryProperties(received(raws.map((raw) => ({ id: 1, name: '属性', ...raw }))))

describe('properties', () => {
  // The rows with inputType 2 show one input type leading to two kinds: inputPercent 1 gives
  // materials (6), while '0' or no such feature gives a multiple choice (3). Without valCount two
  // values may be chosen.
  test.each<[object, object]>([
    [{ inputType: '1' }, { property_type: 2, property_required: false, property_cstore: false }],
    [{ inputType: 2 }, { property_type: 3, select_max_num: 2 }],
    [
      { inputType: 2, ...feature('valCount', '3') },
      { property_type: 3, select_max_num: 3 },
    ],
    [
      { inputType: 2, ...feature('inputPercent', 1) },
      { property_type: 6, select_max_num: 0 },
    ],
    [{ inputType: 2, ...feature('inputPercent', '0') }, { property_type: 3 }],
    [
      { inputType: 3, isRequired: true, features: null },
      { property_type: 1, property_required: true },
    ],
    [
      { inputType: 4, ...feature('isCStoreRequired') },
      { date_format: 'yyyy', property_required: true },
    ],
    [
      { inputType: 5, ...feature('isCStore') },
      { date_format: 'yyyy-MM', property_cstore: true },
    ],
    [{ inputType: 6, ...feature('attrLevel', '0') }, { date_format: 'yyyy-MM-dd' }],
    [{ inputType: 7 }, { property_type: 4, input_type: 'number', property_unit: '' }],
    [{ inputType: 10 }, { property_type: 0 }],
  ])('%j', (raw, property) => expect(propertiesOf(raw)).toMatchObject([property]))

  // The table above has the counterpart: attrLevel '0' keeps the property.
  test('with attrLevel 1 are left out', () => {
    expect(propertiesOf({ inputType: 3, ...feature('attrLevel') })).toEqual([])
  })

  test('second-level values find their parent anywhere in the list; those without a parent are left out', () => {
    const child = (id: number, name: string, parent: string) => ({
      id,
      name,
      ...feature('businessParentId', parent),
    })
    // 广州 stands before its parent 广东, so a single pass in list order would miss it. 无主 names the
    // parent 9, which doesn't exist. 其他 has an empty feature list and so counts as a first-level
    // value.
    const attrValueList = [
      child(11, '广州', '1'),
      { id: 1, name: '广东' },
      { id: 2, name: '其他', features: [] },
      child(12, '汕头', '1'),
      child(91, '无主', '9'),
    ]
    // Array lengths are compared as well, so this also proves that 无主 appears on neither level.
    expect(propertiesOf({ inputType: 15, attrValueList })[0].property_values).toMatchObject([
      {
        name: '广东',
        parent_id: 0,
        children_values: [{ name: '广州', value: 11, parent_id: 1, parent_name: '广东' }, { name: '汕头' }],
      },
      { name: '其他', children_values: [] },
    ])
  })
})

describe('specs', () => {
  // Attributes and template records go in as one list, as readSaleAttributes expects them.
  const specsOf = (...records: object[]) =>
    jdConverter.createCategorySpecs({
      product_spec_rule: {
        ...someRules().product_spec_rule,
        required_spec_details: readSaleAttributes(received(records)),
      },
    })
  // The class feature holds a colour, which is expected back as an rgb picture of the value.
  const size = { id: 5, name: '尺码', attrValueList: [{ id: 51, name: 'M', ...feature('class', '#fff') }] }
  // A rule carries the id that the spec should take over as property_id. Further properties, such
  // as unit or value, are merged in beside it.
  const rule = (id: number, isLocked?: unknown, more = {}) => ({
    features: { isLocked },
    properties: { id: { type: 'model', enum: [id] }, ...more },
  })
  // Each argument becomes one entry of valueRules. An argument that is itself a text ends up as
  // JSON within JSON, and one that is an object is nested directly.
  const template = (...valueRules: unknown[]) => ({
    templateData: JSON.stringify(valueRules.map((valueRules) => ({ valueRules }))),
  })
  // The title equals the name of the size attribute, which is what ties the rules to it; the case
  // with the title 款式 leaves property_id at 0.
  const ofSize = (...items: object[]) => ({ title: '尺码', items })

  // The input order is A, 尺码, B and the result is B, A, 尺码, so the picture flag goes to the colour
  // that came last.
  test('colours come first, in reverse order, and the first one has the pictures', () => {
    const colour = (id: number, name: string) => ({ id, name, ...feature('color', '') })
    const specs = specsOf(colour(1, 'A'), size, colour(2, 'B'))
    expect(specs.map((spec) => `${spec.spec_name} ${spec.is_upload_image}`)).toEqual(['B 1', 'A 0', '尺码 0'])
    expect(specs[2]).toMatchObject({
      property_id: 0,
      support_diy: true,
      property_values: [{ name: 'M', value: 51, value_pic: { type: 'rgb', value: '#fff' } }],
    })
  })

  // The expected property_id tells which rule was picked. A lock of '1' on rule 7 leaves 7 in use
  // and turns support_diy off, but a numeric 1 on rule 8 makes 8 the choice. Of two templates the
  // later one counts, and a template that can't be read or has no rules doesn't undo an earlier
  // one.
  test.each<[string, object[], object]>([
    ['a rule as text', [template(JSON.stringify(ofSize(rule(7))))], { property_id: 7, property_unit_id: 0 }],
    ['a rule of another attribute', [template({ title: '款式', items: [rule(7)] })], { property_id: 0 }],
    [
      'a rule that is no model',
      [template(ofSize({ properties: { id: { enum: [7] } } }))],
      { property_id: 0 },
    ],
    ['a lock as text', [template(ofSize(rule(7, '1'), rule(8)))], { property_id: 7, support_diy: false }],
    ['a lock as number', [template(ofSize(rule(7, '1'), rule(8, 1)))], { property_id: 8, support_diy: true }],
    [
      'units',
      [template(ofSize(rule(7, 0, { unit: { enum: ['g', 'kg'] } })))],
      { property_unit_id: 7, property_unit_list: ['g', 'kg'] },
    ],
    ['two templates', [template(ofSize(rule(7))), template(ofSize(rule(8))), template()], { property_id: 8 }],
    ['an unreadable template', [{ templateData: '[{' }, template(ofSize(rule(7)))], { property_id: 7 }],
    ['unreadable rules', [template(ofSize(rule(7))), template('{"title"')], { property_id: 7 }],
  ])('with %s', (_case, records, spec) => expect(specsOf(...records, size)).toMatchObject([spec]))

  test('the values of a rule replace those of the attribute, with and without groups', () => {
    // 大码 has children and becomes a group, while 均码 has none and appears only in the flat list.
    // That list also repeats the grouped XL, and the attribute's own value M is gone.
    const preprocessingSaleAttrValTemplateValueList = [
      { id: 1, name: '大码', children: [{ id: 11, name: 'XL', features: { class: '#f00' } }] },
      { id: 2, name: '均码' },
    ]
    const value = { enum: [{ preprocessingSaleAttrValTemplateValueList }] }
    const large = { name: 'XL', value: 11, value_pic: { type: 'rgb', value: '#f00' } }
    expect(specsOf(size, template(ofSize(rule(7, 0, { value }))))[0]).toMatchObject({
      property_type: 2,
      property_groups: [{ id: 1, name: '大码', list: [large] }],
      property_values: [large, { name: '均码', value: 2 }],
    })
  })
})
