import { describe, expect, it } from 'vitest'
import type { PddProduct } from '@/project/records/pinduoduoProduct'
import { propertyKind } from '@/project/records/upload'
import { checkSubmitDatas, missingBasics, hasErrors } from '../common/submit/checks'
import { aProperty, aValue, pictures, type Change } from '../common/testForm'
import type { PddForm } from './service'
import { pddSubmit } from './submit'
import { pddForms } from './testForm'

const { aForm, changed, datas, shop, sku, complaints, payloadOf } = pddForms
const productOf = (form: PddForm) => payloadOf(form).up_data as PddProduct

describe('the checks', () => {
  it.each<[string | undefined, Change<PddForm>]>([
    [undefined, () => {}],
    ['请先选择商品分类！', datas({ pt_c_id: 0, goods_images: [] })],
    ['请选择要上传的店铺！', shop({ disable: true })],
    ['请设置商品轮播图！', datas({ goods_images: pictures('') })],
    ['请设置商品详情图！', datas({ desc_images: [] })],
    ['请先完善商品规格与sku！', datas({ sku_list: [] })],
  ])('stop at %s', (text, change) => expect(missingBasics(changed(change))).toBe(text))

  const SKU = '销售sku [红_M]'
  const CHEAP = `(${SKU}单买价小于商品批发价，请谨慎设置！)`

  it.each<[string[], Change<PddForm>]>([
    [[], shop({ goods_title: '衫'.repeat(30), two_discount: 50 })],
    [
      ['[店1]: 商品标题超过字数限制，请根据要求填写标题！'],
      shop({ goods_title: `${'衫'.repeat(30)}a`, two_discount: 99 }),
    ],
    [
      ['[店1]: 商品标题未填写，请根据要求填写标题！', '[店1]: 满减折扣不能为空！'],
      shop({ goods_title: '', two_discount: 0 }),
    ],
    [['[店1]: 运费模板不能为空，请选择模板！模板可以到”拼多多“后台进行添加'], shop({ template_id: 0 })],
    [['[店1]: 满减折扣需要在50折-99折范围内，请修改！'], shop({ two_discount: 49 })],
    [['商品主图不能超过10张'], datas({ goods_images: pictures(...'abcdefghijk') })],
    [[], sku({ sku_d_price: '99', sku_price: '100' })],
    [[`${SKU}拼单价不能大于单买价！`], sku({ sku_d_price: '50.0', sku_price: 50 })],
    [[`${SKU}未设置拼单价！`], sku({ sku_d_price: '.' })],
    [[`${SKU}未设置单买价！`, `${SKU}拼单价不能大于单买价！`, CHEAP], sku({ sku_price: '.' })],
    [[CHEAP, `${SKU}未设置规格编码！`], sku({ sku_d_price: 20, sku_price: 29.99, sku_code: '' })],
    [['商品销售总库存不能为0！', '商品参考价不能为空！'], datas({ store_count: 0, sold_price: '.' })],
    [
      ['规格[颜色]内规格值“蓝”未添加规格图片，请添加！'],
      ({ uploadDatas }) => uploadDatas.spec_list.forEach(({ list }) => (list[1].image = '')),
    ],
    [['规格[尺码]未添加规格值，请完善！'], ({ uploadDatas }) => (uploadDatas.spec_list[1].list = [])],
    [['商品重量不能为空！'], ({ serviceDatas }) => (serviceDatas.weight = 0)],
    [['[店1]: 商品标题未填写，请根据要求填写标题！'], shop({ goods_title: ' 　' })],
    [['团购人数不能少于2人！'], ({ serviceDatas }) => (serviceDatas.order_limit.customer_num = 1)],
  ])('find %j', (lines, change) => expect(complaints(changed(change))).toEqual(lines))

  it('allow warnings, and show a shop as ready only if it has no errors', () => {
    const form = aForm(2)
    form.shopList[0].is_up = 1
    expect(hasErrors(checkSubmitDatas(form, pddSubmit.checks))).toBe(false)
    form.shopList[1].two_discount = 0
    expect(checkSubmitDatas(form, pddSubmit.checks)[0].info.map(({ content }) => content)).toEqual([
      '[店1]: 店铺已上传过该商品！',
      '[店1]: 准备完成！',
      '[店2]: 满减折扣不能为空！',
    ])
  })

  it.each([
    ['never', true, 0],
    ['ifRequired', true, 1],
    ['ifRequired', false, 0],
    ['always', false, 1],
  ] as const)('require a brand %s (property required: %s)', (brand, property_required, count) => {
    const form = changed(
      datas({ brand_property: aProperty(propertyKind.single, '品牌', { property_required }) }),
    )
    expect(complaints(form, { brand })).toHaveLength(count)
  })

  it('refuse a single point as a price, also with the rule of the other platforms', () => {
    expect(complaints(changed(sku({ sku_price: '.' })), { skuPrices: undefined })).toContain(
      `${SKU}未设置售卖价！`,
    )
  })
})

describe('properties', () => {
  const child = { show_condition: [{ parent_property_id: 'id面料', parent_property_value: ['v棉'] }] }

  it('are required and sent only while they are shown', () => {
    const form = aForm()
    form.uploadDatas.brand_property = aProperty(propertyKind.single, '品牌')
    Object.assign(form.shopList[0], { brand: '云裳', brand_id: 46 })
    form.uploadDatas.property_list.list = [
      aProperty(propertyKind.single, '面料', { property_value: aValue('棉') }),
      aProperty(propertyKind.text, '含量', { ...child, property_value: '95' }),
      aProperty(propertyKind.text, '报告', { ...child, property_required: true }),
      aProperty(propertyKind.text, '隐藏必填', { ...child, property_required: true, show: false }),
      aProperty(propertyKind.text, '隐藏已填', { ...child, property_value: '旧', show: false }),
      aProperty(propertyKind.text, '隐藏选填', { ...child, show: false }),
      aProperty(propertyKind.multiple, '风格', { property_value: [aValue('通勤'), aValue('甜美')] }),
      aProperty(propertyKind.number, '净重', { property_value: '200', property_unit: 'g' }),
      aProperty(propertyKind.date, '日期'),
    ]

    expect(complaints(form)).toEqual([
      '必填属性 [报告] 不能为空',
      '(分类属性还有1项”非必填“属性未填，填写完整可提升曝光概率！)',
    ])
    expect(productOf(form).goods_properties.map((entry) => Object.values(entry).join('|'))).toEqual([
      '品牌|id品牌|云裳||46',
      '面料|id面料|棉||v棉',
      '含量|id含量|95||',
      '风格|id风格|通勤||v通勤',
      '风格|id风格|甜美||v甜美',
      '净重|id净重|200|g|',
    ])
  })

  it('contain no brand in a category without one', () => {
    expect(productOf(changed(shop({ brand: '云裳', brand_id: 46 }))).goods_properties).toEqual([])
  })
})

it('sends the group price and the single price in their own fields', () => {
  expect(productOf(aForm()).items[1]).toMatchObject({
    multi_price: 55,
    price: 60.5,
    out_sku_sn: 'code:L _ 红',
  })
})
