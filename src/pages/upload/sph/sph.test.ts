// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { openApp, server, type Screen } from '@/testing/app'
import { acceptProducts, chooseCategory, chooseProperty, givenGoods, listGoods } from '../common/testPage'

const CATEGORY = 'getCategoryAttribute'
const open = (id = 10001) => openApp('/pages/upload/sph/sph', { query: { id } })
/**
 * Reads the choice shown behind the label, or undefined if neither word follows. The third choice,
 * 支持(定制商品除外), would also be read as 支持.
 */
const returns = (app: Screen) => /支持7天无理由\s*(不支持|支持)/.exec(app.text())?.[1]

// Follows one product all the way: the reply names the attributes, the goods and the user fill
// them in, and the sent product is compared as a whole. 报告 has no `type_v2` and does not turn up
// among the expected attributes.
test("from the category's reply through the form to the product", async () => {
  givenGoods({ video_url: 'film.mp4', attr: [{ attr_name: '风格', value: ['通勤', '甜美'] }] })
  server.reply(CATEGORY, {
    product_attr_list: [
      { id: 1, name: '品牌', type_v2: 'string', _required: true },
      { id: 2, name: '货号', type_v2: 'string', value: null },
      { id: 3, name: '领型', type_v2: 'select_one', value: '圆领;V领', _required: true },
      { id: 4, name: '风格', type_v2: 'select_many', value: '通勤;甜美;复古' },
      { id: 5, name: '净重', type_v2: 'integer_unit', value: 'g;kg' },
      { id: 6, name: '件数', type_v2: 'integer', _required: true },
      { id: 7, name: '报告' },
    ],
    sale_attr_list: null,
    seven_day_return: true,
  })
  acceptProducts()
  const app = await open()
  await app.tap('陈晓好物')
  await chooseProperty(app, '领型', 'V领')
  await app.tap('商品属性:')
  // Both numbers are typed without a unit. 净重 is still sent as "200 g", with the first unit of its
  // list "g;kg".
  for (const [name, number] of Object.entries({ 净重: '200', 件数: '2' })) {
    await app.tap(name)
    await app.type(`请输入${name}`, number)
    await app.tap('确定')
  }
  await app.tap('确定')
  await app.type('请输入商品短标题', '开衫')
  await app.type('详情描述', '柔软亲肤')
  // The reply marks 品牌, 领型 and 件数 as required, yet the total is 2, because the form keeps the
  // brand apart from the property list.
  expect(app.text()).toContain('必填 2 / 2')
  expect(app.text()).not.toContain('商品视频')

  // Prices are in fen here, so 5000 stands for 50 yuan. Colour and size also make up the code, as
  // in "code:红_M".
  const sku = (colour: string, size: string, sale_price: number, thumb_img: string) => ({
    thumb_img,
    sale_price,
    stock_num: 100,
    sku_code: `code:${colour}_${size}`,
    sku_attrs: [
      { attr_key: '颜色', attr_value: colour },
      { attr_key: '尺码', attr_value: size },
    ],
    sku_deliver_info: { stock_type: 0 },
  })
  // The order matters, since these entries become an array: the brand, then the required
  // properties, then the rest. "2 " ends in a blank because the blank before the unit is added
  // even when there is no unit.
  const attrs = { 品牌: '无品牌', 领型: 'V领', 件数: '2 ', 货号: 'A12', 风格: '通勤;甜美', 净重: '200 g' }
  expect(await listGoods(app)).toEqual([
    {
      pt_id: 12,
      goods_id: '10001',
      shop_id: 121,
      up_data: {
        mrvGoodsId: '10001',
        platform_shop_id: 121,
        title: '针织开衫',
        sub_title: '开衫',
        brand_id: '2100000000',
        express_info: { template_id: 12101 },
        cats: [{ cat_id: 1 }, { cat_id: 7 }],
        attrs: Object.entries(attrs).map(([attr_key, attr_value]) => ({ attr_key, attr_value })),
        out_product_id: '云裳#A12',
        head_imgs: ['zhutu-00'],
        desc_info: { desc: '柔软亲肤', imgs: ['xqt-00'] },
        skus: [
          sku('红', 'M', 5000, 'sku_img-00'),
          sku('红', 'L', 5500, 'sku_img-00'),
          sku('蓝', 'M', 5200, 'sku_img-02'),
          sku('蓝', 'L', 5200, 'sku_img-02'),
        ],
        listing: 1,
        extra_service: { freight_insurance: 1, seven_day_return: 1 },
      },
    },
  ])
  expect(app.sent('upPtImg')[0]).toMatchObject({ spaceId: '' })
  // The goods do have a video, film.mp4, but the submit steps say `video: 'never'`, so no transfer
  // may be requested.
  expect(app.sent('upPtVideo')).toEqual([])
})

// Moves between a category that lets the user decline returns and one that does not. The form
// keeps the user's choice, while the rule of the present category decides whether that choice
// counts.
test('each category has its own rule for returns, and that of the present one is sent', async () => {
  server.reply(CATEGORY, { seven_day_return: false })
  const app = await open()
  await app.tap('陈晓好物')
  const decline = async () => {
    await app.tapInTurn('支持7天无理由', '不支持', '确定')
  }
  await decline()
  expect(returns(app)).toBe('不支持')

  await chooseCategory(app, '女装', '上装', 'T恤')
  expect(returns(app)).toBe('支持')
  await chooseCategory(app, '女装', '上装', '卫衣')
  await decline()
  expect(returns(app)).toBe('不支持')

  await chooseCategory(app, '女装', '上装', 'T恤')
  await chooseProperty(app, '适用季节', '秋季')
  // The last choice was 不支持, which is 0, but T恤 requires returns. The option falls back to an
  // allowed one, so 1 is sent.
  const [{ up_data }] = await listGoods(app)
  expect(up_data).toMatchObject({ extra_service: { seven_day_return: 1 } })
  expect(up_data).toHaveProperty('cats.2.cat_id', 125111)
  // The page showed four categories in turn, two of them twice. Two requests are enough only if
  // the rules of a category are kept and used again on return.
  expect(app.sent(CATEGORY)).toHaveLength(2)
})

// The property is chosen before any shop is ticked and must survive the ticking, or else
// `listGoods` would not get a product through.
test('a shop that is ticked later gets its brand at once, and the form does not change', async () => {
  const app = await open()
  await chooseProperty(app, '适用季节', '秋季')
  expect(app.sent('getBrandList')).toEqual([])
  await app.tap('晓晓家精选')
  await app.tap('点击展开')
  await app.tap('商品品牌:')
  await app.type('品牌搜索', '云')
  await app.tap('确定')
  // Ticking the shop loads its brands once. Typing in the search box adds no request, as
  // `searchesBrands` is false for this platform.
  expect(app.sent('getBrandList')).toHaveLength(1)
  expect(await listGoods(app)).toMatchObject([{ shop_id: 122, up_data: { brand_id: 46002 } }])
})

test.each([[[]], [[1, 9]]])(
  'goods whose category comes with the levels %j have none',
  async (pt_c_id_path) => {
    // An empty path and the path [1, 9] both leave the form without a category: the user is told
    // to choose one by hand, and no attributes are requested.
    givenGoods({ pt_c_id_path })
    const app = await open()
    expect(await app.answer('确定')).toContain('请手动选择上传分类')
    expect(app.text()).toMatch(/商品分类:\s*未选择/)
    expect(app.sent(CATEGORY)).toEqual([])
  },
)

test('a reply without data counts as a failure, not as a category without attributes', async () => {
  server.reply(CATEGORY, null)
  const app = await open()
  // Answering with 重新加载 repeats the request. The total behind the slash must then be at least 1,
  // which shows that the second reply brought required attributes.
  expect(await app.answer('重新加载')).toContain('平台分类属性加载失败，是否重新加载？')
  expect(app.text()).toMatch(/必填 \d \/ [1-9]/)
})

test('nothing is checked or sent while the brand of a ticked shop is being loaded', async () => {
  const app = await open()
  // The reply has to be held before the shop is ticked, because the ticking itself sends the
  // request.
  const release = server.hold('getBrandList')
  await app.tap('晓晓家精选')
  await app.tap('上 传')
  // The toast comes alone. A dialog would mean that the checks had already run on a form whose
  // brand is still unknown.
  expect([app.toast(), app.dialog()]).toEqual(['分类数据加载中，请稍候！', ''])
  release()
})

// The first reply allows 不支持, and the user picks it while the request for a second shop is still
// held. Its reply then requires returns while the picker is open, so confirming must not bring the
// 0 into the product.
test('an option for returns that a late reply has removed can not be chosen', async () => {
  server.reply(CATEGORY, { seven_day_return: false })
  const app = await open()
  const release = server.hold(CATEGORY)
  await app.tapInTurn('晓晓家精选', '支持7天无理由', '不支持')
  release()
  // The held reply takes effect some time after `release`. The first reply named no attributes, so
  // a total of 1 or more shows that the later one has arrived, and only then is the choice
  // confirmed.
  await vi.waitFor(() => expect(app.text()).toMatch(/必填 \d \/ [1-9]/))
  await app.tap('确定')
  await chooseProperty(app, '适用季节', '秋季')
  expect(await listGoods(app)).toMatchObject([{ up_data: { extra_service: { seven_day_return: 1 } } }])
})
