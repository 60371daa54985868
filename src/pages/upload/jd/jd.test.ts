// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { aSourceSku, aSourceSpec } from '@/components/zrmrv/upload/testRecords'
import { settings } from '@/settings'
import { openApp, server, type Screen } from '@/testing/app'
import {
  acceptProducts,
  chooseCategory,
  chooseProperty,
  givenGoods,
  listGoods,
  startUpload,
  uploadResults,
} from '../common/testPage'

const SHOP = '晓晓服饰专营店'
const SMALL_SHOP = '晓晓京东小店'
const ATTRIBUTES = 'getCategoryPropertyList'
const PROMISES = 'selectSendTemplateByCategory'

/**
 * The id is a number here but comes back as the text '10001' in the product, because it passes
 * through the page's query.
 */
const open = (id = 10001) => openApp('/pages/upload/jd/jd', { query: { id } })

/**
 * Ticks the shop before unfolding it. A second tap on the same shop would untick it again, so call
 * this once per shop.
 */
async function unfold(app: Screen, shop: string): Promise<void> {
  await app.tap(shop)
  await app.tap('点击展开', { near: shop })
}

/**
 * Numbers the names upwards from `first`: `values(81, 'S', 'M', 'L')` gives S 81, M 82 and L 83.
 */
const values = (first: number, ...names: string[]) => names.map((name, at) => ({ id: first + at, name }))
/**
 * Builds a value rule for the sale attribute called `title`. Its `id` returns in the JSON alias of
 * the sent value; `more` adds further properties such as `unit`, or replaces the default ones.
 */
const rules = (title: string, id: number, isLocked: string, more = {}) => ({
  valueRules: {
    title,
    items: [{ features: { isLocked }, properties: { id: { type: 'model', enum: [id] }, ...more } }],
  },
})

test('from the reply for the category to the whole product', async () => {
  // Blue loses its own image. The expected lists below show it with red's second picture, so
  // `sku_img-01` appears under both colours but is planned for upload only once.
  const colours = aSourceSpec('颜色', ['红', '蓝'])
  colours.list[1].image = ''
  givenGoods({
    spec: [colours, aSourceSpec('尺码', ['M', 'L'])],
    attr: [
      { attr_name: '元素', value: ['印花', '条纹'] },
      { attr_name: '成分', value: ['棉[95%]', '氨纶[5%]'] },
    ],
  })
  // Replies to the same address are used in the order they are given. The first one answers the
  // request for properties, the second one the request for sale attributes, because the category
  // load starts them in that order.
  server.reply(ATTRIBUTES, [
    { id: 1, name: '季节', inputType: 1, isRequired: true, attrValueList: values(11, '春', '秋') },
    { id: 2, name: '货号', inputType: 3 },
    { id: 3, name: '元素', inputType: 2, attrValueList: values(31, '印花', '条纹') },
    {
      id: 4,
      name: '成分',
      inputType: 2,
      features: [{ key: 'inputPercent', fvalue: '1' }],
      attrValueList: values(41, '棉', '氨纶'),
    },
    {
      id: 5,
      name: '产地',
      inputType: 15,
      attrValueList: [
        { id: 52, name: '广州', features: [{ key: 'businessParentId', fvalue: '51' }] },
        ...values(51, '广东'),
      ],
    },
  ])
  // The sizes come before the colours here, and their rule is an entry of its own without an id.
  // The expected `saleAttrs` nevertheless follow the specs of the goods: colour 9 first, then size
  // 8.
  server.reply(ATTRIBUTES, [
    { id: 8, name: '尺码', attrValueList: values(81, 'S', 'M', 'L') },
    { templateData: JSON.stringify([rules('尺码', 80, '1', { unit: { enum: ['件'] } })]) },
    { id: 9, name: '颜色', features: [{ key: 'color', fvalue: '1' }] },
  ])
  acceptProducts()

  const app = await open()
  await unfold(app, SHOP)
  await app.type('请输入商品货号', 'B7')
  await chooseProperty(app, '季节', '秋')
  await app.tapInTurn('商品属性:', '产地', '广东', '广州', '确定')
  await app.tap('商品规格')
  // Only M is left, so two skus remain, one for each colour. The quantity and unit entered next
  // belong to M and become the second object of its alias.
  await app.tap('删除L')
  await app.answer('确定')
  await app.type('数量', '2')
  await app.tapInTurn('单位:', '确定')
  await app.back()

  // Material and origin are missing here although both are sent by id: `attr_list` has just three
  // of the five properties that `multiCateProps` contains.
  const attr_list = { 季节: '秋', 货号: 'B7', 元素: ['印花', '条纹'] }
  // The colours have no standard values, so they are numbered within the first spec: 1000 * 1 + 0
  // gives 1000 for red and 1001 for blue, each after seven zeros.
  const [RED, BLUE] = ['00000001000', '00000001001']
  const pictures = (colorId: string, ...names: string[]) =>
    names.map((imgUrl, at) => ({ colorId, imgIndex: at + 1, imgUrl }))
  // Compared as text, so the order of the keys matters. 80 is the id from the rule, 82 the
  // standard id of M; the quantity stays a number.
  const medium = '[{"id":80,"value":"M","value_id":82},{"id":80,"value":2,"unit":"件"}]'
  const sku = (colour: string, id: string, at: number, jdPrice: number) => ({
    guideImageList: pictures(id, `sku_guide_img-${at}`),
    jdPrice,
    outerId: `code:${colour}_M`,
    saleAttrs: [
      { attrId: 9, attrValueAlias: [colour], attrValues: [id], attrValuesSeqNo: [at + 1], index: 1 },
      { attrId: 8, attrValueAlias: [medium], attrValues: [82], attrValuesSeqNo: [1], index: 1 },
    ],
    saleAttrTemplateId: 'POP_MODEL',
    stockNum: 100,
    venderId: 0,
  })
  // The guide pictures are named by colour, `sku_guide_img-0` and `sku_guide_img-1`. Blue has one
  // of its own although its picture is shared, since duplicates are only dropped within the same
  // type. The product's price is 52, that of the dearer sku.
  expect(await listGoods(app)).toEqual([
    {
      pt_id: 3,
      goods_id: '10001',
      shop_id: 31,
      attr_list,
      up_data: {
        mrv_goods_id: '10001',
        jdShopId: 31,
        transportId: 3101,
        title: '晓晓家针织开衫',
        brandId: 46002,
        promiseId: 31001,
        sendTempId: 31001,
        categoryId: 7,
        attr_list,
        multiCateProps: [
          { attrId: 1, attrValueAlias: ['秋'], attrValues: [12] },
          { attrId: 2, attrValueAlias: ['B7'], attrValues: [] },
          { attrId: 3, attrValueAlias: ['元素'], attrValues: [31, 32] },
          {
            attrId: 4,
            attrValueAlias: ['棉', '氨纶'],
            attrValues: [41, 42],
            expands: [95, 5],
            units: ['%', '%'],
          },
          { attrId: 5, attrValueAlias: ['广东', '广州'], attrValues: [51, 52] },
        ],
        itemNum: 'B7',
        imageListMap: {
          '0000000000': pictures('0000000000', 'zhutu-00'),
          [RED]: pictures(RED, 'sku_img-00', 'sku_img-01'),
          [BLUE]: pictures(BLUE, 'sku_img-01'),
        },
        introduction: `<img style="width:100%;max-height: none !important;" src="${settings.jdImageUrl}imgzone/xqt-00" alt="详情图0"></img>`,
        skuList: [sku('红', RED, 0, 50), sku('蓝', BLUE, 1, 52)],
        jdPrice: 52,
        marketPrice: 52,
        is7ToReturn: 1,
        wareStatus: 8,
      },
    },
  ])
})

// `toMatchObject` still compares the length of arrays, so `saleAttrs` must have exactly two
// entries: 版型 is not sent as a sale attribute, though 常规 remains in the sku's code.
test('a third spec with a single value prevents no upload: the sizes are sent as the standard ones', async () => {
  givenGoods({
    spec: [aSourceSpec('颜色', ['红']), aSourceSpec('尺码', ['M', 'L']), aSourceSpec('版型', ['常规'])],
    sku_list: [aSourceSku('红_M_常规', 30), aSourceSku('红_L_常规', 35)],
  })
  server.reply(ATTRIBUTES, [])
  server.reply(ATTRIBUTES, [
    { id: 9, name: '颜色' },
    { id: 8, name: '尺码', attrValueList: values(81, 'M', 'L') },
    { templateData: JSON.stringify([rules('尺码', 80, '1')]) },
  ])
  acceptProducts()
  const app = await open()
  await app.tap(SHOP)
  const sku = (outerId: string, jdPrice: number, size: number) => ({
    outerId,
    jdPrice,
    saleAttrs: [{ attrId: 9 }, { attrId: 8, attrValues: [size] }],
  })
  expect(await listGoods(app)).toMatchObject([
    { up_data: { skuList: [sku('code:红_M_常规', 50, 81), sku('code:红_L_常规', 55, 82)] } },
  ])
})

// The season has `isRequired: '0'` and is never filled in, so the missing picture is the reason
// for the refusal checked below.
test('a colour without pictures prevents the upload, until it uses the main pictures', async () => {
  givenGoods()
  server.reply(ATTRIBUTES, [{ id: 1, name: '季节', inputType: 1, isRequired: '0' }])
  server.reply(ATTRIBUTES, [
    { id: 9, name: '颜色' },
    { id: 8, name: '尺码', attrValueList: values(81, 'M', 'L') },
    // With a template without values, the attribute keeps its own.
    { templateData: JSON.stringify([rules('尺码', 80, '1', { value: { enum: [{}] } })]) },
  ])
  acceptProducts()
  const app = await open()
  await app.tap(SHOP)
  await app.tap('商品规格')
  // The element is looked up anew in each round, because every confirmed deletion changes the
  // list. Red starts with two pictures.
  for (let left = 2; left > 0; left--) {
    await app.wrapper.get('.spec-value [aria-label=删除图片]').trigger('click')
    await app.settle()
    expect(await app.answer('确定')).toContain('是否确定删除规格【红】的图片？')
  }
  await app.back()
  await app.tap('上 传')
  expect(app.dialog()).toContain('规格[颜色]内规格值“红”未添加规格图片，请添加！')

  await app.tapInTurn('返回修改', '商品规格')
  await app.tap('复用商品图片', { nth: 0 })
  await app.back()
  expect(await listGoods(app)).toMatchObject([
    { up_data: { imageListMap: { '00000001000': [{ imgIndex: 1, imgUrl: 'sku_img-00' }] } } },
  ])
})

// The season is chosen before any shop is ticked and still reaches the product.
test('a shop that is ticked later gets promises and brands; a small shop gets only its own properties', async () => {
  const app = await open()
  await chooseProperty(app, '上市时间', '秋季')
  await unfold(app, SMALL_SHOP)
  // The `s` flag lets the dot cross line breaks. The brand is still open while the promise is
  // already set, since ticking the shop selects the first promise that it loads.
  expect(app.text()).toMatch(/商品品牌:\s*未选择.*发货时效:\s*48小时内发货/s)
  await app.tapInTurn('商品品牌:', '云裳', '确定')
  expect(await listGoods(app)).toMatchObject([
    { attr_list: { 上市时间: '秋季' }, up_data: { marketPrice: 0 } },
  ])
})

test('a change of category keeps the brands, and the promise if the new category has it too', async () => {
  server.reply('shop/getBrandList', [{ brand_id: 5, brand_name: '简白' }], 2)
  const app = await open()
  await unfold(app, SHOP)
  await unfold(app, SMALL_SHOP)
  // One reply only, so just the first shop's promises change. The small shop's request gets the
  // usual reply, which still has its promise 32001.
  server.reply(PROMISES, { promiseTemplateDtoList: [{ templateId: 7, templateName: '72小时内发货' }] })
  await chooseCategory(app, '女装', '上装', 'T恤')
  expect(app.text()).toContain('女装-上装-T恤')
  // Two shops in two categories make four requests for promises. The brands are requested once per
  // shop and not again for the new category.
  expect([app.sent('shop/getBrandList').length, app.sent(PROMISES).length]).toEqual([2, 4])

  await chooseProperty(app, '上市时间', '秋季')
  acceptProducts()
  expect((await listGoods(app)).map(({ up_data }) => up_data)).toMatchObject([
    { promiseId: 7, title: expect.not.stringContaining('简白') },
    { promiseId: 32001, brandId: 5 },
  ])
})

// After the failure the shop has promise 0, which the check reports. Nothing was stored for the
// category, so unticking and ticking the shop sends the request again.
test('without loaded promises the check fails, and the next tick loads them again', async () => {
  server.fail(PROMISES)
  const app = await open()
  await unfold(app, SHOP)
  await app.tap('上 传')
  expect([app.toasts(), app.dialog()]).toEqual([[], expect.stringContaining('发货时效不能为空，请选择')])
  await app.tapInTurn('返回修改', SHOP, SHOP)
  expect(app.text()).toContain('48小时内发货')
})

test('the two requests for a category are repeated separately', async () => {
  // Both requests of the first attempt fail. Each has its own question, and each answer repeats
  // only that request, which gives the types 3, 4, 3, 4 and not a longer series.
  server.fail(ATTRIBUTES, 2)
  const app = await open()
  expect(await app.answer('重新加载')).toContain('平台分类属性加载失败')
  expect(await app.answer('重新加载')).toContain('平台分类规则加载失败')
  expect(app.sent(ATTRIBUTES).map(({ attribute_type }) => Number(attribute_type))).toEqual([3, 4, 3, 4])
  expect([app.text().includes('已设置 20个规格'), app.isMasked()]).toEqual([true, false])
})

test('who gives up a further shop is asked only once', async () => {
  const app = await open()
  await app.tap(SHOP)
  // Both failures are meant for the second shop. After one 返回 no second question may follow, and
  // only the first shop stays ticked.
  server.fail(ATTRIBUTES, 2)
  await app.tap(SMALL_SHOP)
  await app.answer('返回')
  expect([app.dialog(), app.texts('.upload-shop [aria-checked=true]').length]).toEqual(['', 1])
})

test('a reply without a folder fails the upload to the shop; a created folder is used again by the next upload', async () => {
  const app = await open()
  await app.tap(SHOP)
  await chooseProperty(app, '上市时间', '秋季')
  server.reply('upGoods/createFolder', [])
  server.refuse('upGoodsV2/upGoods', { msg: '类目已停用' })
  // The first upload gets no folder. The second creates one but is refused by the server. The
  // third, in `listGoods`, reuses that folder, hence two requests in total.
  for (const failure of ['创建素材文件夹失败: ', '系统:类目已停用']) {
    await startUpload(app)
    expect(await uploadResults(app)).toEqual([expect.stringContaining(`上传失败: ${failure}`)])
    await app.tap('返回修改')
  }
  await listGoods(app)
  expect(app.sent('upGoods/createFolder')).toHaveLength(2)
})
