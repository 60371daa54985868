// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { logIn, openApp, server } from '@/testing/app'
import {
  acceptProducts,
  chooseCategory,
  chooseProperty,
  givenGoods,
  listGoods,
  startUpload,
  uploadResults,
} from '../common/testPage'

const ROUTE = '/pages/upload/ks/ks'
const CONFIG = 'getCategoryConfig'

async function open(id = 10001) {
  const app = await openApp(ROUTE, { query: { id } })
  // The tests that use this helper expect a single product or result afterwards.
  await app.tap('晓姐严选')
  return app
}

/**
 * `more` is spread last, so a case can add `required`, `options` or conditions to the three basic
 * fields.
 */
const property = (propId: number, propName: string, propInputType: string, more = {}) => ({
  propId,
  propName,
  propInputType,
  ...more,
})
/**
 * The id is derived from the name, 棉 becoming v棉, so that `under` and the expected values can
 * refer to an option without a table of ids.
 */
const options = (...names: string[]) => names.map((name) => ({ propValue: name, propValueId: `v${name}` }))
/**
 * Ties a property to a value of property 3. The id is a string here but a number in the property
 * itself, so the condition has to hold across the two types.
 */
const under = (value: string) => [{ propId: '3', propValues: [{ propValueId: `v${value}` }] }]

test('from the reply for the category to the whole product', async () => {
  // Both shares are given, but 面料 is 棉, so only 含棉量 may reach the product; 含麻量 is left out
  // although it is required.
  givenGoods({
    video_url: 'video.mp4',
    baiditu_url: 'white.jpg',
    attr: [
      { attr_name: '面料', value: '棉' },
      { attr_name: '风格', value: ['通勤', '甜美'] },
      { attr_name: '含棉量', value: '95' },
      { attr_name: '含麻量', value: '5' },
    ],
  })
  // The promises arrive as '1', '0' and 2. A non-empty string such as '0' is truthy, so it must
  // have been converted before `promisesOf` applies `Boolean`; the product is expected to have
  // false there.
  server.reply(CONFIG, {
    categoryConfig: { refundRuleList: ['9', '4'], allergyRefund: '1', brokenRefund: '0', freshRotRefund: 2 },
    propConfigs: [
      property(1, '品牌', 'RADIO', { required: true }),
      property(2, '货号', 'TEXT', { unitProp: null, prePropValues: null }),
      property(3, '面料', 'RADIO', { required: true, options: options('麻', '棉') }),
      property(4, '含棉量', 'TEXT', { prePropValues: under('棉') }),
      property(5, '含麻量', 'TEXT', { required: true, prePropValues: under('麻') }),
      property(6, '风格', 'CHECKBOX', { options: options('通勤', '街头', '甜美') }),
      property(7, '衣长', 'TEXT', { unitProp: [{ unitPropValueName: '厘米' }] }),
      property(8, '上市时间', 'DATETIME'),
      property(9, '吊牌图', 'IMAGE'),
    ],
  })
  acceptProducts()
  const app = await open()
  expect(app.text()).toContain('过敏包退·坏了包退')
  // The goods do have a video, but the Kuaishou steps set `video` to 'never'. The form shows no
  // video section, and the end of the test checks that none is sent.
  expect(app.text()).not.toContain('商品视频')

  await app.tap('商品属性:')
  await app.tap('衣长')
  await app.type('请输入衣长', '62')
  await app.tap('确定')
  // The date is confirmed without choosing one, which gives the current month.
  await app.tap('上市时间')
  await app.tap('确定')
  await app.back()
  await app.type('请输入商品短标题', '开衫')
  await app.type('请输入商品卖点', '软糯')
  await app.type('每笔订单最多购买', '5')

  const today = new Date()
  // The month has no leading zero: March 2030 would be 2030-3.
  const month = `${today.getFullYear()}-${today.getMonth() + 1}`
  // Values by property name, expected twice below: beside the product and inside it. The brand is
  // the platform's `nullBrandValue`, since none was chosen.
  const attr_list = {
    品牌: '其他/other',
    面料: '棉',
    含棉量: '95',
    货号: 'A12',
    风格: ['通勤', '甜美'],
    衣长: '62厘米',
    上市时间: month,
  }
  // Only the first spec of a SKU is the main one and has a picture; for the others `imageUrl`
  // stays empty.
  const spec = (isMainProp: number, propName: string, propValueName: string, imageUrl = '') => ({
    isMainProp,
    imageUrl,
    propName,
    propValueName,
    propValueGroupId: '0',
    propVersion: '1',
  })
  // Prices are in fen here, so 5000 stands for 50 yuan. Both sizes of a colour share one picture.
  const sku = (colour: string, size: string, skuSalePrice: number, picture: string) => ({
    skuNick: `code:${colour}_${size}`,
    skuSalePrice,
    skuStock: 100,
    skuProps: [spec(1, '颜色', colour, picture), spec(0, '尺码', size)],
  })
  // The order of `itemPropValues` is compared too: 含棉量 follows 面料, on which it depends, and 货号
  // comes after them although it is second in the reply. The refund rule is '9' because the
  // default 1 is not in the category's list, so its first entry applies. With only a maximum of 5
  // entered, the limit type is 2.
  expect(await listGoods(app)).toEqual([
    {
      pt_id: 7,
      goods_id: '10001',
      shop_id: 71,
      attr_list,
      up_data: {
        relItemId: '10001',
        platformShopId: 71,
        expressTemplateId: 7101,
        categoryId: 7,
        categoryName: '云裳#A12',
        attr_list,
        itemPropValues: [
          { propId: 1, propName: '品牌', radioPropValue: { propValue: '其他/other', propValueId: '95038' } },
          { propId: 3, propName: '面料', radioPropValue: options('棉')[0] },
          { propId: 4, propName: '含棉量', textPropValue: '95' },
          { propId: 2, propName: '货号', textPropValue: 'A12' },
          { propId: 6, propName: '风格', checkBoxPropValuesList: options('通勤', '甜美') },
          { propId: 7, propName: '衣长', textPropValue: '62厘米' },
          { propId: 8, propName: '上市时间', textPropValue: month },
        ],
        title: '针织开衫',
        shortTitle: '开衫',
        sellingPoint: '软糯',
        imageUrls: ['zhutu-00'],
        details: '',
        detailImageUrls: ['xqt-00'],
        skuList: [
          sku('红', 'M', 5000, 'sku_img-00'),
          sku('红', 'L', 5500, 'sku_img-00'),
          sku('蓝', 'M', 5200, 'sku_img-02'),
          sku('蓝', 'L', 5200, 'sku_img-02'),
        ],
        serviceRule: {
          immediatelyOnOfflineFlag: 0,
          promiseDeliveryTime: '172800',
          refundRule: '9',
          servicePromise: { allergyRefund: true, brokenRefund: false, freshRotRefund: true },
          orderPurchaseLimitType: 2,
          maxOrderCount: 5,
          minOrderCount: 0,
        },
      },
    },
  ])
  // The white picture is not part of the product's `imageUrls`, so its upload can only be seen
  // among the picture requests.
  expect(app.sent('upPtImg')).toContainEqual(expect.objectContaining({ imageUrl: 'white.jpg', imageType: 5 }))
  expect(app.sent('upPtVideo')).toEqual([])
})

test('each category has its own refund rules and promises; the chosen services stay', async () => {
  const app = await open()
  await app.tap('上架方式')
  // Chosen before the category changes, so the later texts show whether it survives two changes.
  await app.tap('放入仓库')
  await app.tap('确定')
  expect(app.text()).toMatch(/七天无理由\s*支持\s*承诺/)
  await chooseCategory(app, '童装', '童卫衣')
  expect(app.text()).toMatch(/放入仓库.*支持（拆封后不支持）.*过敏包退·破损包退/s)

  await chooseCategory(app, '女装', '上装', '卫衣')
  // 童装 does not allow refund rule 1 and showed another one, but the user's own choice was not
  // overwritten. Back in 卫衣 it applies again, and the product below has `refundRule` 1.
  expect(app.text()).toMatch(/放入仓库.*七天无理由\s*支持\s*承诺.*服务承诺\s*破损包退/s)
  // The rules were shown three times but requested twice, so returning to 卫衣 uses those already
  // loaded.
  expect(app.sent(CONFIG)).toHaveLength(2)
  await chooseProperty(app, '适用季节', '秋季')
  const servicePromise = { allergyRefund: false, brokenRefund: true, freshRotRefund: false }
  expect(await listGoods(app)).toMatchObject([
    { up_data: { serviceRule: { immediatelyOnOfflineFlag: 1, refundRule: 1, servicePromise } } },
  ])
})

test.each<[string, () => void, string]>([
  ['a failed request', () => server.fail(CONFIG), '加载'],
  ['a reply without data', () => server.reply(CONFIG, null), '加载'],
  ['a reply without properties', () => server.reply(CONFIG, { categoryConfig: {} }), '获取'],
])('after %s the category can be loaded again', async (_case, given, verb) => {
  // Must come before the page is opened, because opening it already requests the category. The bad
  // reply serves one request only, so the retry succeeds.
  given()
  const app = await openApp(ROUTE, { query: { id: 10001 } })
  // The verb appears in both the button and the message: 加载 if no data came, 获取 if the data had no
  // properties.
  expect(await app.answer(`重新${verb}`)).toContain(`平台分类属性${verb}失败，是否重新${verb}？`)
  expect(app.text()).toContain('已设置 20个规格')
})

test('if the login has expired during the upload, the login page opens above the form', async () => {
  const app = await open()
  await chooseProperty(app, '适用季节', '秋季')
  // The login expires only after the form is filled in, so the failure happens in the upload
  // itself.
  server.expireLogins()
  await startUpload(app)
  await expect.poll(() => app.top().route, { timeout: 5000 }).toBe('pages/account/login/password')
  await logIn()
  await app.back()
  await app.tap('返回修改')
  // The season is not chosen again: the form under the login page has kept its values and can be
  // uploaded.
  expect(await listGoods(app)).toHaveLength(1)
})

test('the refusal of a brand is explained', async () => {
  // The platform's message does not mention a brand; `refusalText` of the Kuaishou steps turns it
  // into the text expected below.
  server.refuse('upGoodsV2/upGoods', { msg: '102:您填写的不是枚举的属性值。请选择枚举的属性值' })
  const app = await open()
  await chooseProperty(app, '适用季节', '秋季')
  await startUpload(app)
  expect(await uploadResults(app)).toEqual(['上传失败: 品牌不合法，请重新选择或者设置品牌！'])
})
