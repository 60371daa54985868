/*
 * Checks the JD upload steps from two sides: the complaints that a changed form causes, and the
 * product that is built from it. `testForms` binds the platform and the steps to a ready form, and
 * each table case is a change applied to such a form before its complaints are compared. The
 * product tests go through `productOf` instead, which fills in value ids and then reads `up_data`
 * from the payload.
 */
import { expect, test, vi } from 'vitest'
import { addPictureLists } from '@/components/zrmrv/upload/common/spec'
import type { JdProduct } from '@/project/records/jingdongProduct'
import { propertyKind, type UploadSpec } from '@/project/records/upload'
import { settings } from '@/settings'
import { aProperty, aValue, pictures, testForms, type Change } from '../common/testForm'
import { skuPictures } from './pictures'
import { jdPlatform } from './platform'
import { giveValueIds } from './product'
import type { JdForm } from './service'
import { jdSubmit } from './submit'

const { aForm, changed, datas, shop, sku, complaints, payloadOf } = testForms(
  jdPlatform,
  jdSubmit,
  (form) => {
    // Brand, brand id and `promise_id` must be set for the unchanged form to pass: a `promise_id`
    // of 0 alone already causes a complaint.
    Object.assign(form.shopList[0], { brand: '云裳', brand_id: 46, promise_id: 5 })
    addPictureLists(form.uploadDatas.spec_list, form.uploadDatas.goods_images)
  },
)

function productOf(form: JdForm): JdProduct {
  // `jdSubmit` names the same function as its `setValueIds` step, so the payload is built from a
  // form that has been through that step.
  giveValueIds(form.uploadDatas)
  return payloadOf(form).up_data as JdProduct
}

const sizes =
  (own: Partial<UploadSpec>): Change<JdForm> =>
  (form) =>
    Object.assign(form.uploadDatas.spec_list[1], own)

const materials =
  (...shares: string[]): Change<JdForm> =>
  ({ uploadDatas }) => {
    // One value per share, named 材质0, 材质1 and so on. `materials('60', '30')` adds up to 90, hence
    // the complaint about 100%, while an empty share is reported as not above 0.
    const property_value = shares.map((content, at) => ({ ...aValue(`材质${at}`), content }))
    uploadDatas.property_list.list = [
      aProperty(propertyKind.materials, '成分', { property_required: true, property_value }),
    ]
  }

const SKU = '销售sku [红_M]'
const CHEAP = `(${SKU}售卖价小于商品批发价，请谨慎设置！)`

test.each<[string[], Change<JdForm>]>([
  [[], materials('33.33', '33.33', '33.34')],
  [['必填属性 [成分] 所选属性中成分占比必须大于0！'], materials('60', '')],
  [['必填属性 [成分] 所选属性中成分总数必须等于100%！'], materials('60', '30')],
  [
    ['[店1]: 商品品牌未选择，请选择品牌！', '[店1]: 发货时效不能为空，请选择'],
    shop({ brand: '', promise_id: 0 }),
  ],
  [['[店1]: 运费模板不能为空，请选择模板！模板可以到”京东“后台进行添加'], shop({ template_id: 0 })],
  [['商品主图不能超过10张'], datas({ goods_images: pictures(...'abcdefghijk') })],
  [
    ['规格[尺码]不支持自定义规格值“L”，请根据标准规格值修改！'],
    sizes({ support_diy: false, property_values: [{ name: 'M', value: 51 }] }),
  ],
  [
    ['规格[尺码]内规格值“L”未填写规格单位，请添加！'],
    ({ uploadDatas: { spec_list } }) => {
      spec_list[1].property_unit_id = 7
      // The first value gets a unit, so only “L” is left to complain about.
      spec_list[1].list[0].unit_value = '件'
    },
  ],
  [[CHEAP], sku({ sku_price: '29.99' })],
  [[`${SKU}未设置售卖价！`, CHEAP], sku({ sku_price: '.' })],
  [['商品售卖价不能为空！'], datas({ sold_price: '' })],
])('the checks find %j', (lines, change) => expect(complaints(changed(change))).toEqual(lines))

test('a picture of two colours is uploaded once and used for both', () => {
  const form = aForm()
  form.uploadDatas.spec_list[0].list[1].image_list = ['红.jpg', '蓝.jpg']
  // The second colour begins with 红.jpg, already listed as `sku_img-00`. There is therefore no
  // `sku_img-10`, yet the colour's own list below still has both pictures.
  expect(skuPictures(form.uploadDatas).map(({ name, type, image }) => `${name} ${type} ${image}`)).toEqual([
    'sku_img-00 3 红.jpg',
    'sku_img-01 3 main.jpg',
    'sku_guide_img-0 7 红.jpg',
    'sku_img-11 3 蓝.jpg',
  ])
  const { imageListMap, skuList } = productOf(form)
  expect(imageListMap['00000001001'].map(({ imgUrl }) => imgUrl)).toEqual(['shop/红.jpg', 'shop/蓝.jpg'])
  expect(skuList[2].guideImageList).toEqual([{ colorId: '00000001001', imgIndex: 1, imgUrl: 'shop/红.jpg' }])
})

test('a small shop gets only its own properties and no market price; no shop gets hidden ones or dates', () => {
  const form = aForm()
  form.uploadDatas.property_list.list = [
    aProperty(propertyKind.text, '货号', { property_value: 'A12', property_cstore: true }),
    aProperty(propertyKind.text, '隐藏', { property_value: '旧', property_cstore: true, show: false }),
    aProperty(propertyKind.date, '年份', { property_value: 2024, property_cstore: true }),
    aProperty(propertyKind.number, '克重', { property_value: '100', property_unit: 'g' }),
  ]
  const sent = () => {
    // Built anew on each call, so the second call sees the changed `main_account_id`.
    const { attr_list, multiCateProps, marketPrice } = productOf(form)
    return [attr_list, multiCateProps.map(({ attrId }) => attrId), marketPrice]
  }
  expect(sent()).toEqual([{ 货号: 'A12', 克重: '100g' }, ['id货号'], 55])
  // Now 克重, which lacks `property_cstore`, and the market price of 55 disappear. The hidden
  // property and the date are absent in both states.
  form.shopList[0].main_account_id = '2'
  expect(sent()).toEqual([{ 货号: 'A12' }, ['id货号'], 0])
})

test('a brand without an id is not added to the title', () => {
  expect(productOf(changed(shop({ brand_id: 0 }))).title).toBe('针织开衫')
})

test('in a picture address only characters that could end the tag are replaced', () => {
  const { introduction } = productOf(changed(datas({ desc_images: pictures(`a"><b c='.jpg?x=1&y=$&`) })))
  // `&` and `$&` must come through unchanged. In a replacement string for `String.replace`, `$&`
  // would insert the matched text instead.
  expect(introduction).toContain(
    ` src="${settings.jdImageUrl}imgzone/shop/a&quot;&gt;&lt;b c=&#39;.jpg?x=1&y=$&" alt="详情图0"></img>`,
  )
})

test.each(['https://img.example.com', 'https://img.example.com/'])(
  'the image server may be set as %s',
  async (address) => {
    vi.stubEnv('VITE_JD_IMAGE_URL', address)
    // The settings module was already evaluated by the import at the top, so without the reset the
    // dynamic import would return the old address.
    vi.resetModules()
    const deployed = await import('@/settings').finally(vi.unstubAllEnvs)
    expect(deployed.settings.jdImageUrl).toBe('https://img.example.com/')
  },
)
