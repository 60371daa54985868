/*
 * Runs the checks and the payload of `tbSubmit` on test forms. Each case describes its form as a
 * list of changes, which `changed` applies to a form. `complaints` then gives the lines that the
 * checks report, while `fieldsOf` gives the fields that would be sent. The payload tests don't go
 * through the checks, so they can also use forms with incomplete input.
 */
import { expect, test } from 'vitest'
import { aSpec } from '@/components/zrmrv/upload/testRecords'
import type { TbProduct } from '@/project/records/taobao'
import { propertyKind, type PropertyItem } from '@/project/records/upload'
import { aProperty, aValue, testForms, type Change } from '../common/testForm'
import { tbPlatform } from './platform'
import type { TbForm } from './service'
import { tbSubmit } from './submit'

const { changed, datas, shop, sku, complaints, payloadOf } = testForms(tbPlatform, tbSubmit)

const fieldsOf = (...changes: Change<TbForm>[]) =>
  (payloadOf(changed(...changes)).up_data as TbProduct).goodsInfo.field

/**
 * Replaces the whole list of properties, so a test knows exactly which ones the form has.
 */
const properties =
  (...list: PropertyItem[]): Change<TbForm> =>
  (form) =>
    (form.uploadDatas.property_list.list = list)

/** The percentages of the materials. Undefined for a material that needs none. */
const materials = (shares: (string | undefined)[], show = true) =>
  datas({
    material_quality_property: aProperty(propertyKind.materials, '材质', {
      show,
      property_value: shares.map((content) => ({
        ...aValue('棉'),
        content,
        disableContent: content === undefined,
      })),
    }),
  })

/**
 * Only the rule is set. The complaint appears because the form has no certificate number.
 */
const certified: Change<TbForm> = (form) => (form.uploadRules.auth_ccc_code_rule = { is_required: true })
const SHARES = '属性 [材质] 中所有成分含量总和'

// The first column has the expected lines in their order, and lines in brackets are warnings. A
// description of 250 Chinese characters passes and one more letter fails, so such a character
// counts as two towards the limit of 500. The shares 33.33, 33.34 and 33.33 must add up to exactly
// 100 despite the decimals. A material that needs no share is skipped, and so is a hidden
// property. With "100" and "." the total is complete, so only the unfinished share is reported.
test.each<[string[], ...Change<TbForm>[]]>([
  [[], shop({ template_valuation: 1, template_value: 1.5 }), datas({ desc_content: '衫'.repeat(250) })],
  [['[店1]: 当前运费模板需要填写 物流重量以计算运费'], shop({ template_valuation: '1' })],
  [['[店1]: 当前运费模板需要填写 物流体积以计算运费'], shop({ template_valuation: 3 })],
  [
    ['[店1]: 商品品牌未选择，请选择品牌！'],
    datas({ brand_property: aProperty(propertyKind.single, '品牌', { property_required: true }) }),
  ],
  [[], materials(['33.33', '33.34', '33.33', undefined])],
  [[], materials([undefined])],
  [[], materials(['60'], false)],
  [[`${SHARES}已超过100%，请重新输入！`], materials(['60', '40.5'])],
  [['属性 [材质] 中材质“棉”！', `${SHARES}不足100%，请重新输入！`], materials(['60', ''])],
  [['属性 [材质] 中材质“棉”！'], materials(['100', '.'])],
  [
    ['(分类属性还有1项”非必填“属性未填，填写完整可提升曝光概率！)', '3C证书编号不能为空！'],
    certified,
    properties(aProperty(propertyKind.text, '型号')),
  ],
  [['商品详情描述长度不能超过500！'], datas({ desc_content: `${'衫'.repeat(250)}a` })],
  [
    ['销售sku [红_M]未设置拼单价！', '(销售sku [红_M]单买价小于商品批发价，请谨慎设置！)'],
    sku({ sku_price: '.' }),
  ],
  [['商品一口价不能为空！'], datas({ sold_price: '' })],
  [
    ['(规格[尺码]不支持自定义规格值“XXL”，请根据标准规格值修改！)'],
    datas({
      spec_list: [
        aSpec('尺码', ['L', 'XXL'], { support_diy: false, property_values: [{ name: 'L', value: 1 }] }),
      ],
    }),
  ],
])('the checks say %j', (lines, ...changes) => expect(complaints(changed(...changes))).toEqual(lines))

// The loose ends of typed numbers are removed: "3.×4." with its unit becomes "3×4cm", and "100."
// becomes "100". Numbers are sent as texts.
test('each kind of property has its own type of field, and hidden properties are not sent', () => {
  // It has a content although its input is disabled, to show that the flag decides: the expected
  // record of this material has no content field.
  const other = { ...aValue('其他'), disableContent: true, content: 5 }
  const fields = fieldsOf(
    properties(
      aProperty(propertyKind.text, '隐藏', { property_value: '旧', show: false }),
      aProperty(propertyKind.date, '年份', { property_value: 2026 }),
      aProperty(propertyKind.range, '尺寸', { property_value: '3.×4.', property_unit: 'cm' }),
      aProperty(propertyKind.multiple, '风格', { property_value: [aValue('通勤')] }),
      aProperty(propertyKind.materials, '材质', {
        property_value: [{ ...aValue('棉'), content: '100.' }, other],
      }),
    ),
  )
  const material = (value: string) => ({ id: 'material_prop_name', type: 'singleCheck', value })
  // The strict comparison also fails on keys that are present but undefined.
  expect(fields.find(({ id }) => id === 'catProp')?.['complex-value']?.field).toStrictEqual([
    { id: 'id年份', name: '年份', type: 'input', value: '2026' },
    { id: 'id尺寸', name: '尺寸', type: 'input', value: '3×4cm' },
    {
      id: 'id风格',
      name: '风格',
      type: 'multiCheck',
      values: { value: [{ inputValue: '通勤', value: 'v通勤' }] },
    },
    {
      id: 'id材质',
      name: '材质',
      type: 'multiComplex',
      'complex-values': [
        { field: [material('棉'), { id: 'material_prop_content', type: 'input', value: '100' }] },
        { field: [material('其他')] },
      ],
    },
  ])
})

// The freight measure is expected as the last field of this payload.
test('a volume is sent as a text', () =>
  expect(fieldsOf(shop({ template_valuation: 3, template_value: 0.25 })).at(-1)).toEqual({
    id: 'deliverVolumn',
    name: '物流体积',
    type: 'input',
    value: '0.25',
  }))

// "30.5" is a shoe size, so it has a foot length of 30.5 - 11 = 19.5 to 20 but no height. "XXL" is
// not a label of the table, which has "2XL" instead, so its row stays empty.
test('a size without a certain measure has 0 in the size chart, and an unknown size has no measures', () => {
  // A grouped spec needs a group, or building the payload throws before there is a size chart.
  const property_groups = [{ id: 'g', name: '通用', value: 1, list: [] }]
  // The size chart is the last field here.
  const chart = fieldsOf(
    datas({ spec_list: [aSpec('尺码', ['30.5', 'XXL'], { property_type: 2, property_groups })] }),
    ({ uploadRules }) =>
      (uploadRules.size_mapping_rule = {
        is_required: true,
        required_size_details: ['shengao', 'jiaochang'].map((id) => ({
          id: `sizeMapping_${id}`,
          type: 'input',
        })),
      }),
  ).at(-1)
  expect(chart?.['complex-values']?.map(({ field }) => field.map(({ value }) => value))).toEqual([
    [
      { value: 'shengao', valueStart: '0', valueEnd: '0' },
      { value: 'jiaochang', valueStart: '19.5', valueEnd: '20' },
    ],
    [],
  ])
})

// The spec is grouped but gets no groups, so `groupOf` throws. The message must name the spec, so
// that the user knows which one to change.
test('a grouped spec without a group throws', () =>
  expect(() => fieldsOf(datas({ spec_list: [aSpec('尺码', ['M'], { property_type: 2 })] }))).toThrow(
    expect.objectContaining({ msg: expect.stringContaining('规格[尺码]') as string }),
  ))
