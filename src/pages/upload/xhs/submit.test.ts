import { expect, test } from 'vitest'
import { checkSubmitDatas } from '../common/submit/checks'
import { somePictures, testForms, type Change } from '../common/testForm'
import { xhsPlatform } from './platform'
import type { XhsForm } from './service'
import { xhsSubmit } from './submit'

const { aForm, changed, datas, shop, sku, complaints, payloadOf } = testForms(
  xhsPlatform,
  xhsSubmit,
  (form) => (form.shopList[0].logisticsPlanId = 'p1'),
)

test.each<[string[], Change<XhsForm>]>([
  [[], datas({ goods_sn: '号'.repeat(30), goods_images: somePictures(10), desc_images: somePictures(50) })],
  [
    ['货号字数不能超过60个字符！', '商品主图不能超过10张', '商品详情图不能超过50张！'],
    datas({ goods_sn: `${'号'.repeat(30)}1`, goods_images: somePictures(11), desc_images: somePictures(51) }),
  ],
  [
    [
      '[店1]: 运费模板不能为空，请选择模板！模板可以到”小红书“后台进行添加',
      '[店1]: 物流模板不能为空，请选择模板！模板可以到”小红书“后台进行添加',
    ],
    shop({ template_id: 0, logisticsPlanId: '' }),
  ],
  [['商品划线价不能为空！'], datas({ sold_price: '' })],
])('the checks say %j', (lines, change) => expect(complaints(changed(change))).toEqual(lines))

test('a shop without an error has no line', () => {
  expect(checkSubmitDatas(aForm(), xhsSubmit.checks)[0]).toEqual({ title: '店铺列表', info: [] })
})

test.each([
  ['19.9', 1990],
  [33.639, 3363],
])('%s yuan are %d fen', (sku_price, fen) => {
  expect(payloadOf(changed(sku({ sku_price })))).toHaveProperty('up_data.itemList.0.price', fen)
})
