/*
 * Tests the checks and the payload of a WeChat shop on ready-made forms, without opening the page.
 * Each case describes a change to a valid form, and `complaints` or `payloadOf` then runs the
 * submit steps on the changed form.
 */
import { expect, test } from 'vitest'
import { propertyKind } from '@/project/records/upload'
import { aProperty, somePictures, testForms, type Change } from '../common/testForm'
import { sphPlatform } from './platform'
import type { SphForm } from './service'
import { sphSubmit } from './submit'

const { changed, datas, shop, sku, complaints, payloadOf } = testForms(sphPlatform, sphSubmit)
const brand = (property_required: boolean) =>
  datas({ brand_property: aProperty(propertyKind.text, '品牌', { property_required }) })

// An empty list means that the form passes. The first two cases sit on either side of the limits:
// 250 Chinese characters count as 500, two each, and one more letter is too many, just like a
// tenth main picture or a 21st detail picture.
test.each<[string[], Change<SphForm>]>([
  [
    [],
    datas({ desc_content: '衫'.repeat(250), goods_images: somePictures(9), desc_images: somePictures(20) }),
  ],
  [
    ['商品主图不能超过9张', '商品详情图不能超过20张！', '商品详情描述长度不能超过500！'],
    datas({
      desc_content: `${'衫'.repeat(250)}a`,
      goods_images: somePictures(10),
      desc_images: somePictures(21),
    }),
  ],
  [[], brand(false)],
  [['[店1]: 商品品牌未选择，请选择品牌！'], brand(true)],
  [['[店1]: 运费模板不能为空，请选择模板！模板可以到”微信小店“后台进行添加'], shop({ template_id: 0 })],
  [['(销售sku [红_M]单买价小于商品批发价，请谨慎设置！)'], sku({ sku_price: '29.99' })],
  [['商品一口价不能为空！'], datas({ sold_price: '.' })],
])('the checks say %j', (lines, change) => expect(complaints(changed(change))).toEqual(lines))

// Half a fen is kept: 33.635 yuan become 3363.5, neither rounded nor cut off.
test.each([
  ['19.9', 1990],
  [33.635, 3363.5],
])('%s yuan are %d fen', (sku_price, fen) => {
  expect(payloadOf(changed(sku({ sku_price })))).toHaveProperty('up_data.skus.0.sale_price', fen)
})

// The brand still goes out as `brand_id`. Only the entry in `attrs` depends on the category having
// a brand property.
test("a category without a brand property gets no attribute for the shop's brand", () => {
  const form = changed(shop({ brand: '云裳', brand_id: 46 }))
  expect(payloadOf(form).up_data).toMatchObject({ brand_id: 46, attrs: [] })
})

test('a single point is not a number: a required property counts as empty, and it is not sent', () => {
  const length = aProperty(propertyKind.number, '长度', { property_required: true, property_value: '.' })
  const form = changed(({ uploadDatas }) => uploadDatas.property_list.list.push(length))
  expect(complaints(form)).toEqual(['必填属性 [长度] 不能为空'])
  expect(payloadOf(form)).toHaveProperty('up_data.attrs', [])
})

// Both messages have the same wording and differ only in the id. The brand's id leads to the text
// about the brand, and another id keeps the platform's reason.
test.each([
  ['id品牌', '品牌不合法'],
  ['id面料', '不是枚举的属性值'],
])('the refusal of the property %s is shown as "%s"', (id, text) => {
  const msg = `系统:${id}:您填写的不是枚举的属性值。请选择枚举的属性值`
  expect(sphSubmit.refusalText?.(msg, changed(brand(true)))).toContain(text)
})
