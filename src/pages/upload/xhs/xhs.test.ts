// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { openApp, server } from '@/testing/app'
import {
  acceptProducts,
  chooseCategory,
  chooseProperty,
  givenGoods,
  listGoods,
  sentUploads,
  startUpload,
  uploadResults,
} from '../common/testPage'

const [FIRST, SECOND] = ['晓晓的穿搭日记', '晓晓好物分享']
const PLANS = 'getLogisticsList'
const open = (id = 10001) => openApp('/pages/upload/xhs/xhs', { query: { id } })
const values = (...names: string[]) => names.map((valueName) => ({ valueId: `v${valueName}`, valueName }))

test("from the category's replies through the form to the product", async () => {
  givenGoods({
    video_url: 'film.mp4',
    baiditu_url: 'white.jpg',
    attr: [{ attr_name: '风格', value: ['通勤', '甜美'] }],
  })
  server.reply('getAttributeLists', [
    { id: 'a', name: '品牌', inputType: 1 },
    { id: 'b', name: '货号', inputType: '0', values_list: null },
    { id: 'c', name: '领型', inputType: 1, isRequired: true, values_list: values('圆领', 'V领') },
    { id: 'd', name: '风格', inputType: 2, values_list: values('通勤', '甜美', '复古') },
  ])
  server.reply('getVariations', [
    { id: 's2', name: '尺寸' },
    { id: 's1', name: '颜色分类' },
  ])
  acceptProducts()
  const app = await open()
  await app.tap(FIRST)
  await chooseProperty(app, '领型', 'V领')
  await app.type('请输入商品货号', 'B7')
  await app.tapInTurn('承诺发货', '24小时', '确定')
  await startUpload(app)
  await app.answer('直接上传')
  expect(await uploadResults(app)).toEqual(['上传成功！'])

  const sku = (colour: string, size: string, price: number, specImage: string) => ({
    deliveryTime: { type: 4, time: 24 },
    erpCode: `code:${colour}_${size}`,
    ipq: 0,
    logisticsPlanId: 'p6101',
    originalPrice: '',
    price,
    priceType: 0,
    specImage,
    stock: 100,
    variants: [
      { id: 's1', name: '颜色分类', valueId: '', value: colour },
      { id: 's2', name: '尺寸', valueId: '', value: size },
    ],
    whcode: '',
  })
  const attr_list = { 领型: 'V领', 货号: 'B7', 风格: ['通勤', '甜美'] }
  const valueList = attr_list.风格.map((value) => ({ valueId: `v${value}`, value }))
  expect(sentUploads(app)).toEqual([
    {
      pt_id: 6,
      goods_id: '10001',
      shop_id: 61,
      attr_list,
      upGoods_version: 2,
      up_data: {
        mrvGoodsId: '10001',
        articleNo: 'B7',
        sellerId: 61,
        name: '针织开衫',
        shortName: '',
        brandId: '',
        shippingTemplateId: 6101,
        categoryId: 7,
        attr_list,
        attributes: [
          { propertyId: 'c', name: '领型', valueId: 'vV领', value: 'V领' },
          { propertyId: 'b', name: '货号', valueId: '', value: 'B7' },
          { propertyId: 'd', name: '风格', valueId: '', value: '', valueList },
        ],
        outer_product_id: '云裳#A12',
        imageUrls: [{ link: 'zhutu-00' }],
        transparentImageUrl: '',
        desc: '',
        imageDescUrls: [{ link: 'xqt-00' }],
        videoUrl: 'video',
        itemList: [
          sku('红', 'M', 5000, 'sku_img-00'),
          sku('红', 'L', 5500, 'sku_img-00'),
          sku('蓝', 'M', 5200, 'sku_img-02'),
          sku('蓝', 'L', 5200, 'sku_img-02'),
        ],
        variantIds: ['s1', 's2'],
        isStore: 0,
      },
    },
  ])
  const white = app.sent('upPtImg').find(({ imageName }) => imageName === 'baidi-00')
  expect(white).toMatchObject({ water_image_url: '' })
  expect(white).not.toHaveProperty('spaceId')
})

test.each([
  ['getVariations', 'reply', '重新获取', '平台分类规则获取失败，是否重新获取？'],
  ['getVariations', 'fail', '重新加载', '平台分类规则加载失败，是否重新加载？'],
  ['getAttributeLists', 'reply', '重新获取', '平台分类属性加载失败，是否重新加载？'],
])('%s is loaded again after a %s without data', async (path, how, button, question) => {
  if (how === 'fail') server.fail(path)
  else server.reply(path, null)
  const app = await open()
  expect(await app.answer(button)).toContain(question)
  expect(app.text()).toContain('已设置 20个规格')
})

test('the chosen plan and services stay after a change of category', async () => {
  const app = await open()
  await app.tap(FIRST)
  await app.tap('点击展开', { nth: 0 })
  for (const label of ['物流模板:', '杭州仓·顺丰速运', '确定', '上架方式', '立即上架', '确定'])
    await app.tap(label)
  await chooseCategory(app, '女装', '上装', 'T恤')
  await chooseProperty(app, '适用季节', '秋季')
  const [{ up_data }] = await listGoods(app)
  expect(up_data).toHaveProperty('itemList.0.logisticsPlanId', 'p6102')
  expect(up_data).toMatchObject({ isStore: 1, videoUrl: '' })
  expect(app.sent('getCateTree')).toMatchObject([{ version: '2' }])
})

test('a shop without plans loads them again when it is ticked, and at each tap on the row', async () => {
  const app = await open()
  const asked = () => app.sent(PLANS).filter(({ shop_id }) => shop_id === '62').length
  await app.tap(SECOND)
  await app.tap('点击展开')
  expect(asked()).toBe(2)

  await app.tap('物流模板:')
  expect([asked(), app.toast()]).toEqual([3, expect.stringContaining('暂无物流模板')])
  server.refuse(PLANS, { msg: '繁忙' })
  await app.tap('物流模板:')
  expect(app.toast()).toBe('系统:繁忙')
  server.reply(PLANS, [{ planInfoId: 9, planInfoName: '新仓' }])
  await app.tapInTurn('物流模板:', '确定')
  expect(app.text()).toMatch(/物流模板:\s*新仓/)
})

test('with too few variations there are no specs at first, and the first added one has pictures', async () => {
  server.reply('getVariations', [{ id: 's3', name: '款式' }])
  const app = await open()
  expect(app.text()).toMatch(/商品规格\s*未设置/)
  await app.tapInTurn('商品规格', '+ 添加规格 (0/2)', '款式', '确认添加')
  expect(app.wrapper.findComponent({ name: 'GoodsSpecsPopup' }).props('dataList')).toMatchObject([
    { spec_id: 's3', is_upload_image: 1 },
  ])
})
