/*
 * Tests the checks before sending and the conversion into Douyin's product without opening the
 * page. Each case starts from a valid form, applies small changes to it, and then looks at either
 * the list of complaints or the finished product. The changes are functions that modify the form
 * in place, so several can be combined in one case.
 */
import { expect, test } from 'vitest'
import type { DyProduct } from '@/project/records/douyin'
import { propertyKind } from '@/project/records/upload'
import { aProperty, aValue, testForms, type Change } from '../common/testForm'
import { dyPlatform } from './platform'
import { NO_BRAND, type DyForm, type DyService } from './service'
import { dySubmit } from './submit'

/**
 * Gives the first shop a brand and a phone number, without which even the unchanged form would
 * have complaints.
 */
const { changed, datas, shop, sku, complaints, payloadOf } = testForms(dyPlatform, dySubmit, ({ shopList }) =>
  Object.assign(shopList[0], { brand: '无', brand_id: NO_BRAND, server_mobile: '020-88886666' }),
)
const productOf = (...changes: Change<DyForm>[]) => payloadOf(changed(...changes)).up_data as DyProduct

/**
 * `Object.assign` returns the service data itself, so the mode is set on the same object right
 * after the other fields.
 */
const presale =
  (value: number, own: Partial<DyService>): Change<DyForm> =>
  ({ serviceDatas }) =>
    (Object.assign(serviceDatas, own).presell_type.value = value)
const limits =
  (own: Partial<DyService['order_limit']>): Change<DyForm> =>
  ({ serviceDatas }) =>
    Object.assign(serviceDatas.order_limit, own)
/**
 * The chart is required in both cases, which shows that `must_input` has no effect while `is_show`
 * is false.
 */
const sizeChart =
  (is_show: boolean): Change<DyForm> =>
  ({ uploadRules }) =>
    Object.assign(uploadRules.component_template_rule, { is_show, must_input: true })
/**
 * The names come from the string by position, so it serves three shares at most.
 */
const materials =
  (...shares: string[]): Change<DyForm> =>
  ({ uploadDatas }) =>
    uploadDatas.property_list.list.push(
      aProperty(propertyKind.materials, '材质', {
        property_required: true,
        property_value: shares.map((content, at) => ({ ...aValue('棉麻丝'[at]), content })),
      }),
    )

const END = '2027-01-05 00:00:00'
const DELAY = '预售结束时间后发货天数异常，选择范围为2-15天！'

// Complaints are compared in full and in order. A delay of 16 days is refused for a presale (mode
// 1) but ignored in mode 2, and a limit of 3 per order fails while the total limit is still 0.
test.each<[string[], Change<DyForm>]>([
  [[], () => {}],
  [['[店1]: 商品品牌未选择，请选择品牌！'], shop({ brand: '' })],
  [['[店1]: 客服电话为空，请完善！'], shop({ server_mobile: ' ' })],
  [['[店1]: 当前分类下尺码模板不能为空，请选择模板！模板可以到”抖店“后台进行添加'], sizeChart(true)],
  [[], sizeChart(false)],
  [[], materials('0.07', '64.4', '35.53')],
  [['必填属性 [材质] 所选属性中成分总数必须等于100%！'], materials('50', '49.9')],
  [['必填属性 [材质] 所选属性中成分占比必须大于0！'], materials('100', '')],
  [['必填属性 [材质] 不能为空'], materials()],
  [
    ['规格[尺码]不支持自定义规格值“L”，请根据标准规格值修改！'],
    ({ uploadDatas }) =>
      Object.assign(uploadDatas.spec_list[1], { support_diy: false, property_values: [aValue('M')] }),
  ],
  [['(销售sku [红_M]售卖价小于商品批发价，请谨慎设置！)'], sku({ sku_price: '29.99' })],
  [['商品售卖价不能为空！'], datas({ sold_price: 0 })],
  [['预售结束时间不能为空，请选择结束时间！', DELAY], presale(1, { presell_delay: 1 })],
  [[DELAY], presale(1, { presell_end_time: END, presell_delay: 16 })],
  [[], presale(2, { presell_delay: 16 })],
  [['每次限购件数不能超过累计限购件数！'], limits({ maximum_per_order: 3 })],
  [['每次至少购买件数不能超过累计限购件数！'], limits({ minimum_per_order: 3, limit_per_buyer: 2 })],
  [[], limits({ minimum_per_order: 3, maximum_per_order: 3, limit_per_buyer: 3 })],
])('the checks say %j (%#)', (lines, change) => expect(complaints(changed(change))).toEqual(lines))

// Cutting must not lose a whole fen: 19.99 * 100 is slightly below 1999 in floating point, yet the
// price must be 1999.
test.each([
  ['8.2', 820],
  [19.99, 1999],
  [55.559, 5555],
])('%s yuan are %i fen', (sku_price, fen) =>
  expect(productOf(sku({ sku_price })).spec_prices[0].price).toBe(fen),
)

test.each([
  [1, END, 9],
  [2, '', 2],
])(
  'in shipping mode %i the presale goes out as "%s" and %i days',
  (mode, presell_end_time, presell_delay) => {
    // Mode 2 gets the same date and the same 9 days as mode 1, but must send neither.
    expect(productOf(presale(mode, { presell_end_time: END, presell_delay: 9 }))).toMatchObject({
      presell_end_time,
      presell_delay,
    })
  },
)

test('a brand other than 无 is sent with its id in both lists', () => {
  const product = productOf(
    datas({ brand_property: aProperty(propertyKind.single, '品牌') }),
    shop({ brand: '云裳', brand_id: 46 }),
  )
  expect([product.attr_list, product.property_list]).toEqual([
    { 品牌: 46 },
    { id品牌: [{ diy_type: 0, property_name: '品牌', value: 46, name: '云裳' }] },
  ])
})

test('materials without a measure template are sent with their names', () => {
  // "100." loses its point, and "." counts as no share, like the empty string. `toEqual` ignores
  // the undefined `measure_info`.
  expect(productOf(materials('100.', '', '.')).property_list['id材质']).toEqual(
    ['棉100%', '麻', '丝'].map((name) => ({
      diy_type: 1,
      property_id: 'id材质',
      property_name: '材质',
      value: 0,
      name,
    })),
  )
})
