/*
 * Checks the converter from raw fields to finished properties and specs. The helpers build
 * fragments of the nested raw format, which the cases spread together into fields, and
 * `tbFieldsShape` parses these before the converter sees them. A case can therefore fail because
 * of the parsing as well as the conversion.
 */
import { expect, test, vi } from 'vitest'
import { tbFieldsShape } from '@/project/records/taobao'
import { aGoods } from '../testRecords'
import { tbConverter } from '.'

const convert = (...fields: object[]) => tbConverter.createCategoryProperties(tbFieldsShape(fields))
const typed = (property: object) => ({ type: 'input', properties: { property } })
const unit = (value: string) => ({ unitNames: { unitName: { value } } })
/**
 * The unit of a date decides its format: 年 gives `yyyy`, 年月日 gives `yyyy-MM-dd`, and anything
 * else, such as 季度, gives `yyyy-MM`.
 */
const date = (name: string) => typed({ ...unit(name), taoSirType: { value: 'date' } })
const rule = (name: string, value: string) => ({ rules: { rule: { name, value } } })
const options = (...names: string[]) => ({
  options: { option: names.map((name) => ({ displayName: name, value: name })) },
})
/**
 * The texts join to 长×宽. Each input takes its title from the item right before it, so the input at
 * index 1 is 长 and the one at index 4 is 宽.
 */
const format = [
  { type: 'text', text: '长' },
  { type: 'input' },
  { type: 'operator', text: '×' },
  { type: 'text', text: '宽' },
  { type: 'input' },
]

// Some rows also vary the raw form: a precision comes as text or number, and a single option comes
// without a list, with the number 2026 as its name. An empty `devTipRule` is enough for
// `has_children`, because only its presence counts. A `multiCheck` without a limit gets 5.
test.each<[object, object]>([
  [
    { ...typed({ precision: { value: '2' } }), ...rule('maxLengthRule', '40') },
    { property_type: 1, input_type: 'float', input_max_num: 40, property_required: false },
  ],
  [date('年'), { property_type: 5, date_format: 'yyyy' }],
  [date('年月日'), { date_format: 'yyyy-MM-dd' }],
  [date('季度'), { date_format: 'yyyy-MM' }],
  [
    typed({ ...unit('g'), precision: { value: 0 }, tip: { value: '净重' } }),
    { property_type: 4, input_type: 'number', property_units: ['g'], property_tips: '净重' },
  ],
  [
    typed({ ...unit('cm'), formats: { format } }),
    {
      property_type: 8,
      input_format: '长×宽',
      input_operator: '×',
      input_values: [{ title: '长' }, { title: '宽' }],
    },
  ],
  [
    { type: 'singleCheck', options: { option: { displayName: 2026, value: 7 } }, ...rule('devTipRule', '') },
    { property_type: 2, has_children: true, property_values: [{ name: '2026', value_id: 7, value: 7 }] },
  ],
  [
    { type: 'multiCheck', ...rule('requiredRule', 'true') },
    { property_type: 3, select_max_num: 5, property_required: true },
  ],
  [{ type: 'multiCheck', ...rule('maxInputNumRule', '2') }, { select_max_num: 2 }],
  [{ type: 'multiCheck', ...rule('requiredRule', 'false') }, { property_required: false }],
  [{ type: 'label' }, { property_type: 0 }],
])('the field %j becomes %j', (field, property) => expect(convert(field)).toMatchObject([property]))

// Fields may come as one object, as a list or as an object with numeric keys. Entries that are
// null or empty are left out.
test.each<[unknown, string[]]>([
  [{}, []],
  [null, []],
  [{ id: 'p-1' }, ['p-1']],
  [[{ id: 'p-1' }, {}, null], ['p-1']],
  [{ 0: { id: 'p-1' }, 2: { id: 'p-2' } }, ['p-1', 'p-2']],
])('the fields %j have the ids %j', (fields, ids) =>
  expect(tbFieldsShape(fields).map(({ id }) => id)).toEqual(ids),
)

test('a material without a percentage is listed once, and a field without materials is left out', () => {
  // Replaces the log for a single call, because the first field below is bound to fail.
  const log = vi.spyOn(console, 'error').mockImplementationOnce(() => {})
  // The first two entries refer to the names field, so 其他 and 7 have no percentage. The third
  // belongs to another field, so 棉 keeps its percentage although its value is listed.
  const depends = [
    { fieldId: 'material_prop_name', value: '其他' },
    { fieldId: 'material_prop_name', value: '7' },
    { fieldId: 'p-1', value: '棉' },
  ]
  // 皮革 has the number 7 as its value while the rule says "7", so the two must be compared as ids
  // and not with `===`.
  const field = [
    {
      id: 'material_prop_name',
      options: { option: [...options('其他', '棉').options.option, { displayName: '皮革', value: 7 }] },
    },
    {
      id: 'material_prop_content',
      rules: { rule: [{ name: 'disableRule', 'depend-group': { 'depend-express': depends } }] },
    },
  ]
  // Materials with a percentage come first, then the others in the order of the rule. 其他 is in
  // both sources but appears once.
  expect(convert({ type: 'multiComplex' }, { type: 'multiComplex', fields: { field } })).toMatchObject([
    {
      property_type: 6,
      select_max_num: 7,
      property_values: [
        { name: '棉', disableContent: false },
        { name: '其他', disableContent: true },
        { name: '皮革', disableContent: true },
      ],
    },
  ])
  // The one error comes from the field without `material_prop_name`, and it doesn't stop the
  // second field from being converted.
  expect(log).toHaveBeenCalledOnce()
})

/**
 * With `support_property_diy` off, any sale property passed in leads to locked specs. The goods
 * matter only when there is none.
 */
const specsOf = (...fields: object[]) =>
  tbConverter.createCategorySpecs(
    {
      product_spec_rule: {
        max_spec_num_limit: 3,
        support_property_diy: false,
        custom_spec_details: [],
        required_spec_details: tbFieldsShape(fields),
      },
    },
    aGoods(),
  )

test('sale properties become locked specs, with or without groups', () => {
  // The values field stands before the group field here, but the result has them the other way
  // round, since they are found by type. 欧码 has no field of its own, hence its empty id and list.
  const field = [
    { id: 'values', type: 'complex', fields: { field: { id: 'g1', name: '通用', ...options('M') } } },
    { id: 'group', type: 'singleCheck', ...options('欧码', '通用') },
  ]
  // The sentence in the `tipRule` is what makes `support_diy` true for the first spec. The last
  // field has options, but its type `input` gives it neither a kind nor values.
  expect(
    specsOf(
      { type: 'multiCheck', ...options('红'), ...rule('tipRule', '提示：该属性支持自定义输入。') },
      { type: 'complex', fields: { field } },
      { type: 'input', ...options('甲') },
    ),
  ).toMatchObject([
    { is_upload_image: 1, is_lock: true, support_diy: true, property_type: 1 },
    {
      is_upload_image: 0,
      support_diy: false,
      property_values: [{ name: 'M' }],
      property_groups: [
        { id: '', name: '欧码', list: [] },
        { id: 'g1', name: '通用', list: [{ name: 'M' }] },
      ],
      property_groups_field: [{ id: 'group' }, { id: 'values' }],
    },
    { property_type: 0, property_values: [] },
  ])
})

test("without sale properties the goods' own specs are used", () =>
  expect(specsOf()).toMatchObject([
    { spec_name: '颜色', is_lock: false, property_type: 1 },
    { spec_name: '尺码', support_diy: true },
  ]))
