/*
 * Checks the complaints, prices, purchase limits and refund rules of Kuaishou uploads. Each case
 * is a change to a ready form; `complaints` shows what the checks report, and `productOf` reads
 * the finished product from the payload.
 */
import { expect, it } from 'vitest'
import type { Id } from '@/project/records/common'
import type { KsProduct } from '@/project/records/kuaishou'
import { propertyKind } from '@/project/records/upload'
import { aProperty, pictures, testForms, type Change } from '../common/testForm'
import { ksPlatform } from './platform'
import { refundOption, type KsForm } from './service'
import { ksSubmit } from './submit'

const { changed, datas, shop, sku, complaints, payloadOf } = testForms(ksPlatform, ksSubmit)
const productOf = (change: Change<KsForm>) => payloadOf(changed(change)).up_data as KsProduct

/**
 * Replaces both bounds together; 0 means no bound, which is why `limit(3, 0)` passes although 3 is
 * greater than 0.
 */
const limit =
  (minOrderCount: number, maxOrderCount: number): Change<KsForm> =>
  (form) =>
    (form.serviceDatas.orderPurchaseLimitType = { minOrderCount, maxOrderCount })
const brand = (property_required: boolean) =>
  datas({ brand_property: aProperty(propertyKind.single, '品牌', { property_required }) })

const SKU = '销售sku [红_M]'
const CHEAP = `(${SKU}单买价小于商品批发价，请谨慎设置！)`

// A Chinese character counts as two: ten of them make exactly 20 and pass, and one more letter
// makes 21. In the same way, twelve reach the limit of 24 for the selling point.
it.each<[string[], Change<KsForm>]>([
  [[], datas({ short_title: '衫'.repeat(10), recommend_title: '衫'.repeat(12) })],
  [
    ['短标题字数不能超过20个字符！', '商品卖点字数不能超过24个字符！', '商品主图不能超过9张'],
    datas({
      short_title: `${'衫'.repeat(10)}a`,
      recommend_title: `${'衫'.repeat(12)}a`,
      goods_images: pictures(...'abcdefghij'),
    }),
  ],
  [[], brand(false)],
  [['[店1]: 商品品牌未选择，请选择品牌！'], brand(true)],
  [['[店1]: 运费模板不能为空，请选择模板！模板可以到”快手“后台进行添加'], shop({ template_id: 0 })],
  [[`${SKU}未设置售卖价！`, CHEAP], sku({ sku_price: '.' })],
  [['商品划线价不能为空！'], datas({ sold_price: '' })],
  [[], limit(3, 0)],
  [[], limit(2, 3)],
  [['[商品限购]服务每笔订单‘最少购买’必须小于‘最多购买’！'], limit(3, 3)],
])('the checks find %j', (lines, change) => expect(complaints(changed(change))).toEqual(lines))

it.each([
  [0, 0, 0],
  [2, 0, 1],
  [0, 10, 2],
  [2, 10, 3],
])('%i to %i pieces in an order have the limit type %i', (min, max, type) => {
  expect(productOf(limit(min, max)).serviceRule).toMatchObject({
    minOrderCount: min,
    maxOrderCount: max,
    orderPurchaseLimitType: type,
  })
})

// In floating point 4.35 * 100 is slightly below 435, so cutting that product would lose a fen.
// Further decimals are cut, not rounded: 55.559 gives 5555.
it.each([
  [19.9, 1990],
  ['4.35', 435],
  [55.559, 5555],
])('a price of %j yuan is sent as %i fen', (sku_price, fen) => {
  expect(productOf(sku({ sku_price })).skuList[0].skuSalePrice).toBe(fen)
})

it('sends no brand in a category without one', () => {
  // The shop has a brand, but the form has no brand property to send it under.
  expect(productOf(shop({ brand: '云裳', brand_id: 46 })).itemPropValues).toEqual([])
})

// The form's choice is the number 1. It is found in [4, 1] but not among the strings '4' and '1',
// so there the first entry applies. An unknown code such as 99 gets an empty title, and an empty
// list leaves the choice at 1.
it.each<[Id[], Id, string[]]>([
  [[4, 1], 1, ['不支持', '支持']],
  [['4', '1'], '4', ['不支持', '支持']],
  [[99, 13], 99, ['', '不可退']],
  [[], 1, []],
])('of the refund rules %j, %j is chosen', (refundRuleList, value, titles) => {
  const { uploadRules, serviceDatas } = changed()
  const option = refundOption({
    serviceDatas,
    uploadRules: { ...uploadRules, service_rule: { refundRuleList } },
  })
  expect([option.value, option.options.map(({ title }) => title)]).toEqual([value, titles])
})
