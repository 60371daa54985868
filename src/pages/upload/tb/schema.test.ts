/*
 * Builds small item schemas from nested records and checks which rules `readSchema` takes from
 * them: the properties a SKU consists of, and the required fields of the size chart. Each schema
 * first passes through `tbFieldsShape`, as the raw records nest their lists under `fields.field`.
 * The last tests look up sizes in the table directly and need no schema.
 */
import { expect, test } from 'vitest'
import { tbFieldsShape } from '@/project/records/taobao'
import { readSchema } from './schema'
import { tbSizeTable } from './sizeTable'

/**
 * `field` may be a list or a single record. `more` is spread last, so it can add rules or replace
 * a key.
 */
const holding = (id: string, field: object, more = {}) => ({
  id,
  type: 'complex',
  fields: { field },
  ...more,
})
const required = { rules: { rule: { name: 'requiredRule', value: 'true' } } }
/**
 * The ids become p-0, p-1 and p-2. The prefix matters, because only fields of "props" that start
 * with "p-" count as sale properties.
 */
const [size, style, colour] = ['尺码', '款式', '主要颜色'].map((name, at) => ({ id: `p-${at}`, name }))
const sku = (props: object, ...more: object[]) => holding('sku', [holding('props', props), ...more])
const read = (...schema: object[]) => readSchema(tbFieldsShape(schema))
/**
 * Its id contains "p-1", which is how the options of the style are found when "saleProp" doesn't
 * list it.
 */
const styles = holding('sku_p-1', { options: { option: { displayName: '长款', value: 5 } } })

test.each<[string, object[], string[] | undefined]>([
  ['as many as a SKU has', [holding('saleProp', [style, size]), sku([size, style])], ['款式', '尺码']],
  [
    'fewer than a SKU has',
    [holding('saleProp', [colour, size]), sku([size, style, colour], styles)],
    ['主要颜色', '尺码', '款式:长款'],
  ],
  ['one record', [holding('saleProp', size), sku(size)], ['尺码']],
  ['none in a SKU', [holding('saleProp', size), sku({ id: 'custom' })], []],
  ['one that is described nowhere', [sku(style)], undefined],
  ['no SKU', [holding('saleProp', size)], undefined],
])('sale properties: %s', (_case, schema, names) => {
  const sale = read(...schema)?.product_spec_rule.required_spec_details
  expect(
    sale?.map(({ name, options }) => [name, ...options.map((one) => one.displayName)].join(':')),
  ).toEqual(names)
})

// A required chart without a required input gets height and weight. A required chest measure is
// enough by itself, and an optional chart gets no additions.
test.each([
  [required, {}, ['size', 'sizeMapping_shengao', 'sizeMapping_tizhong']],
  [required, required, ['size', 'sizeMapping_xiongwei']],
  [{}, {}, ['size']],
])('the size chart %j with the chest measure %j requires %j', (chart, chest, ids) => {
  const fields = [
    { id: 'size', type: 'complex', ...required },
    { id: 'sizeMapping_xiongwei', type: 'input', ...chest },
    { id: 'sizeMapping_shengao', type: 'input' },
    { id: 'sizeMapping_tizhong', type: 'input' },
  ]
  // The SKU needs some field in its "props", or `readSchema` returns undefined before it reaches
  // the chart.
  const rule = read(sku({ id: 'custom' }), holding('sizeMapping', fields, chart))?.size_mapping_rule
  expect([rule?.is_required, rule?.required_size_details.map(({ id }) => id)]).toEqual([
    chart === required,
    ids,
  ])
})

test.each([
  ['S', { shengao: [155, 165], tizhong: [45, 55] }],
  ['8XL', { jiankuan: [56, 58], tizhong: [145, 155] }],
  ['29', { shengao: [160, 170], yaowei: [72, 76] }],
  ['30', { tizhong: [60, 86], jiaochang: [19, 19.5] }],
  ['35.5', { jiaochang: [24.5, 25] }],
  ['47.5', { jiaochang: [34.5, 35] }],
  ['165/88A', { shengao: [160, 170], xiongwei: [86, 90] }],
  ['185/92A', { yaowei: [90, 94], tizhong: [85, 95] }],
])('the size %s has the measures %j', (label, measures) =>
  expect(tbSizeTable.get(label)).toMatchObject(measures),
)

// A repeated label would overwrite its earlier row and lower the count: 13 + 1 + 5 + 13 + 24 + 1 +
// 16 + 11 = 84.
test('every label of the size table is unique', () => expect(tbSizeTable.size).toBe(84))
