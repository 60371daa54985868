// @vitest-environment jsdom
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { hideAllMasks, storage } from '@/platform'
import { openApp, server, type Screen } from '@/testing/app'
import {
  acceptProducts,
  chooseCategory,
  givenGoods,
  listGoods,
  sentUploads,
  startUpload,
  uploadResults,
} from '../common/testPage'

/**
 * Holds a time in milliseconds. The question for the authorisation stays away until that time has
 * passed.
 */
const SILENT_UNTIL = 'storageKey__Tolvo_DyUpload_AuditAutoRectify'
const DAY = 24 * 3600_000

/** Opens the page. The question for the authorisation appears only if `asked` is set. */
function open(id = 10001, { asked = false } = {}) {
  // One millisecond in the past makes the question due at once. A full day ahead keeps its dialog
  // out of tests that are about something else.
  const before = () => storage.set(SILENT_UNTIL, Date.now() + (asked ? -1 : DAY))
  return openApp('/pages/upload/dy/dy', { query: { id }, before })
}

/**
 * Each name is tapped before its share is typed, because the field for the share is labelled with
 * the chosen name. The first "确定" confirms the materials, the second the list of properties they
 * belong to.
 */
async function setMaterials(app: Screen, shares: Record<string, string>): Promise<void> {
  await app.tap('商品属性:')
  await app.tap('面料材质')
  for (const [name, share] of Object.entries(shares)) {
    await app.tap(name)
    await app.type(`${name}含量`, share)
  }
  await app.tap('确定')
  await app.tap('确定')
}

/**
 * Ids count from 1, so the second name gets `value_id` 2 and the `value` "other1". As that differs
 * from the name, a product built from the wrong field would be noticed.
 */
const options = (...names: string[]) =>
  names.map((name, at) => ({ name, value_id: at + 1, value: `other${at}` }))
/**
 * Has the server's shape, with a list of `units` and a `prefix` that may be null. The expected
 * product below has a single unit per module instead, and empty strings in place of null.
 */
const valueModule = (module_id: number, input_type: string, units: object[] | null) => ({
  module_id,
  input_type,
  prefix: null,
  suffix: '',
  units,
})
const percent = [{ unit_id: 15, unit_name: '%' }]
/**
 * `required` is the string '1' here and the number 1 for 领型 further down, so both spellings are
 * covered. The first module takes the material's name, the second its share in percent.
 */
const materials = {
  property_id: 5,
  property_name: '面料材质',
  type: 'multi_value_measure',
  required: '1',
  options: options('棉', '麻'),
  measure_templates: [
    { template_id: 87, value_modules: [valueModule(1, 'enum_diy', null), valueModule(2, 'input', percent)] },
  ],
}

/**
 * The rules are repeated for any number of requests, so further shops get the same ones. The
 * property list has no such count, which lets a test set a different list for the next shop.
 */
function givenCategory(properties: object[], chart: object = {}): void {
  server.reply('getCategoryPropertyList', properties)
  server.reply('getProductUpdateRule', { component_template_rule: chart, product_spec_rule: [] }, Infinity)
}

// Takes properties of several kinds from the server's format through the form into the product. 里料
// is left unfilled, and a property without entries is skipped, so it is missing from both
// `attr_list` and `property_list`.
test('a category becomes a form, and the form a product', async () => {
  givenGoods({
    baiditu_url: 'white.jpg',
    attr: [
      { attr_name: '领型', value: 'V领' },
      { attr_name: '季节', value: ['秋', '春'] },
    ],
  })
  const grams = [
    { template_id: 9, value_modules: [valueModule(3, 'input', [{ unit_id: 2, unit_name: 'g' }])] },
  ]
  givenCategory(
    [
      { property_id: 1, property_name: '品牌', type: 'select', options: null },
      { property_id: 2, property_name: '货号', type: 'text' },
      { property_id: 3, property_name: '领型', type: 'select', required: 1, options: options('圆领', 'V领') },
      {
        property_id: 4,
        property_name: '季节',
        type: 'multi_select',
        multi_select_max: '2',
        options: options('春', '秋'),
      },
      materials,
      { property_id: 6, property_name: '重量', type: 'measure', measure_templates: grams },
      { property_id: 7, property_name: '里料', type: 'multi_value_measure' },
    ],
    { is_show: true, support_template_sub_type: 'shoes' },
  )
  acceptProducts()
  const app = await open()
  // The shares have to add up to 100, as the checks before sending demand: 95.5 + 4.5.
  await setMaterials(app, { 棉: '95.5', 麻: '4.5' })
  await app.tapInTurn('商品属性:', '重量')
  // The point at the end is typed on purpose: the product must contain "50g", not "50.g".
  await app.type('请输入重量', '50.')
  await app.tapInTurn('确定', '确定', '尺码模板:', '确认选择')
  await app.type('用户累计限购', '5')

  // The brand is 无, which is sent as an empty string here. 季节 keeps the order of the goods' own
  // attributes, 秋 before 春, although the category lists 春 first. 面料材质 is absent because materials
  // go into `property_list` alone.
  const attr_list = { 品牌: '', 货号: 'A12', 领型: 'V领', 季节: ['秋', '春'], 重量: '50g' }
  // The value 0 is for typed text. Chosen options carry their `value_id` instead, such as 2 for
  // V领, the second of its options.
  const entry = (property_name: string, name: string, value: unknown = 0) => ({
    diy_type: 0,
    property_name,
    value,
    name,
  })
  // The share appears twice: within the name, as in "棉95.5%", and as the value of the second
  // module. The first module was given no units, which becomes unit 0 with an empty name.
  const material = (name: string, share: string) => ({
    ...entry('面料材质', `${name}${share}%`),
    diy_type: 1,
    property_id: 5,
    measure_info: {
      template_id: 87,
      values: [
        { module_id: 1, unit_id: 0, unit_name: '', prefix: '', suffix: '', value: name },
        { module_id: 2, unit_id: 15, unit_name: '%', prefix: '', suffix: '', value: share },
      ],
    },
  })
  // Prices are in fen, so 5000 stands for 50 yuan. The third spec is null because the goods have
  // just colour and size.
  const sku = (colour: string, size: string, price: number) => ({
    spec_detail_name1: colour,
    spec_detail_name2: size,
    spec_detail_name3: null,
    price,
    stock_num: 100,
    code: `code:${colour}_${size}`,
    step_stock_num: 0,
    supplier_id: null,
    out_sku_id: null,
  })
  const up_data = {
    mrv_goods_id: '10001',
    mrv_goods_image_url: ['main.jpg'],
    mrv_image_desc_url: ['detail.jpg'],
    mrv_sku_image_url: { 红: '红.jpg', 蓝: '蓝.jpg' },
    shop_id: 41,
    freight_id: 4101,
    size_info_template_id: 7103,
    name: '针织开衫',
    standard_brand_id: '596120136',
    mobile: '13800138000',
    recommend_id: '',
    category_leaf_id: 7,
    attr_list,
    property_list: {
      1: [entry('品牌', '无', '596120136')],
      2: [entry('货号', 'A12')],
      3: [entry('领型', 'V领', 2)],
      4: [entry('季节', '秋', 2), entry('季节', '春', 1)],
      5: [material('棉', '95.5'), material('麻', '4.5')],
      6: [entry('重量', '50g')],
    },
    pic_images: ['zhutu-00'],
    description_images: ['xqt-00'],
    spec_pic_list: { 红: 'sku_img-00', 蓝: 'sku_img-02' },
    material_video_id: '',
    main_image_three_to_four: '',
    white_back_ground_pic_url: 'baidi-00',
    spec_list: { 颜色: ['红', '蓝'], 尺码: ['M', 'L'] },
    spec_prices: [sku('红', 'M', 5000), sku('红', 'L', 5500), sku('蓝', 'M', 5200), sku('蓝', 'L', 5200)],
    outer_product_id: '云裳#A12',
    commit: true,
    supply_7day_return: 1,
    pay_type: 1,
    presell_type: 0,
    delivery_delay_day: 2,
    appoint_delivery_day: 2,
    presell_end_time: '',
    presell_delay: 2,
    reduce_type: 1,
    start_sale_type: 0,
    minimum_per_order: 0,
    maximum_per_order: 0,
    limit_per_buyer: 5,
  }
  // `toEqual` compares the complete record, so a field added to the product must be added above
  // too, unless its value is undefined.
  expect(await listGoods(app)).toEqual([{ pt_id: 4, goods_id: '10001', shop_id: 41, attr_list, up_data }])
})

// The first shop offers 面料材质 as a plain choice without a template, under the id '5'. The second
// has it as materials under the number 5. Both must be taken for the same property, and the
// materials must win.
test('a further shop that requires materials turns a choice into materials', async () => {
  givenGoods()
  givenCategory([{ ...materials, property_id: '5', type: 'select', measure_templates: null }])
  acceptProducts()
  const app = await open()
  // Set after the page has opened, so that the first shop keeps the choice and the second shop
  // alone receives the materials.
  server.reply('getCategoryPropertyList', [materials])
  await app.tap('晓晓穿搭二店')
  await setMaterials(app, { 棉: '100' })
  const product = {
    up_data: { property_list: { 5: [{ name: '棉100%', measure_info: { template_id: 87 } }] } },
  }
  // Both shops get the materials with template 87, although the first shop's own list had no
  // template at all.
  expect(await listGoods(app)).toMatchObject([product, product])
})

// The rules count as failed not just when the request fails, but also when the reply lacks either
// of its two parts. The prepared failure is used up by the first attempt, so loading again
// succeeds. Two rows share a text, hence the index in the title.
test.each<[string, () => void]>([
  ['平台分类属性加载失败', () => server.fail('getCategoryPropertyList')],
  ['平台分类规则加载失败', () => server.reply('getProductUpdateRule', { product_spec_rule: {} })],
  ['平台分类规则加载失败', () => server.reply('getProductUpdateRule', { component_template_rule: {} })],
])('after "%s" the category can be loaded again (%#)', async (question, given) => {
  given()
  const app = await open()
  expect(await app.answer('重新加载')).toContain(question)
  expect([app.text().includes('已设置 20个规格'), app.isMasked()]).toEqual([true, false])
})

test('a category without specs has no SKUs, and nothing is sent', async () => {
  givenGoods()
  const required_spec_details = [...'甲乙丙'].map((name) => ({ sell_property_name: name, is_required: true }))
  // Null instead of a list of properties, and an empty array instead of the size chart rule, must
  // both be accepted as having none.
  server.reply('getCategoryPropertyList', null)
  server.reply('getProductUpdateRule', {
    component_template_rule: [],
    product_spec_rule: { required_spec_details },
  })
  const app = await open()
  await app.tap('上 传')
  expect(app.text()).toMatch(/商品规格\s*未设置/)
  expect(app.toast()).toBe('请先完善商品规格与sku！')
})

test('a shop whose rule cannot be loaded cannot be used', async () => {
  server.fail('getProductShopRuleByDySh')
  const app = await open()
  expect(app.text()).toContain('错误提示:项目报错，请联系开发人员修复！')
  // Matching against an array also checks its length: there was exactly one request, and it was
  // made for the second shop because the first had dropped out.
  expect(app.sent('getCategoryPropertyList')).toMatchObject([{ shop_id: '42' }])
})

describe('the prediction', () => {
  test('uploads one picture after the other, and skips shops and pictures that fail', async () => {
    // The picture with an empty address is left out, and b is sent as "small" because a thumbnail
    // is preferred where there is one. Six pictures remain, of which five are tried, so f is not
    // sent.
    givenGoods({
      goods_image: ['', ...'abcdef'].map((name) => ({ url: name, thumb_url: name === 'b' ? 'small' : '' })),
    })
    // The folder fails for the first shop, so the pictures go to the next one, 42.
    server.fail('createFolder')
    const release = server.hold('upPtImg')
    const app = await open()
    // While the first picture is held back no second request may start, and the page stays masked.
    expect([app.sent('upPtImg').length, app.isMasked()]).toEqual([1, true])
    server.fail('upPtImg')
    release()
    await app.settle()
    expect(app.sent('upPtImg')).toMatchObject(
      ['a', 'small', 'c', 'd', 'e'].map((imageUrl) => ({ shop_id: 42, imageUrl })),
    )
    // One of the five uploads failed, which leaves four pictures for the prediction. A failed
    // picture is dropped and doesn't end the whole attempt.
    expect(app.sent('getRecommendCategory')).toMatchObject([{ shop_id: 42, images: { length: 4 } }])
    expect(app.sent('getCategoryPropertyList')).toEqual([])
  })

  // Two failures of `createFolder` use up both shops, so no shop is left and the question appears.
  // The second attempt finds the server working again.
  test.each<[string, () => void]>([
    ['上传图片预测图片失败', () => server.fail('createFolder', 2)],
    ['重新进行预测？ 系统:繁忙', () => server.refuse('getRecommendCategory', { msg: '繁忙' })],
  ])('is tried again after "%s"', async (text, given) => {
    given()
    const app = await open()
    expect(await app.answer('确定')).toContain(text)
    expect([app.dialog(), app.text().includes('已设置 20个规格')]).toEqual(['', true])
  })

  test('can be skipped', async () => {
    server.fail('getRecommendCategory')
    const app = await open()
    await app.answer('取消')
    // The single request shows that "取消" doesn't start another attempt. The form is still filled,
    // without a prediction.
    expect([app.sent('getRecommendCategory').length, app.text().includes('已设置 20个规格')]).toEqual([
      1,
      true,
    ])
  })

  // The page is left while the first picture is on its way. Its late reply must neither start the
  // next upload nor open a dialog on another page.
  test('ends when the page closes', async () => {
    const release = server.hold('upPtImg')
    const app = await open()
    await app.back()
    release()
    await app.settle()
    expect([app.sent('createFolder').length, app.sent('upPtImg').length, app.dialog()]).toEqual([1, 1, ''])
  })

  test.each([
    ['a picture', 'upPtImg'],
    ['its answer', 'getRecommendCategory'],
  ])('shows no question if the user has chosen a category during the request %s', async (_, call) => {
    // The request stays open until the user has chosen a category, so its reply comes too late and
    // must be ignored.
    const release = server.hold(call)
    const app = await open()
    // The masks also end when the user returns to the app.
    hideAllMasks()
    await chooseCategory(app, '服饰内衣', '女装', '连衣裙')
    // Counted before the reply is released. The same number afterwards proves that the late reply
    // started no further upload.
    const pictures = app.sent('upPtImg').length
    release()
    await app.settle()
    expect([app.dialog(), app.isMasked(), app.sent('upPtImg').length]).toEqual(['', false, pictures])
    // The user's own category must still be there and not be replaced by the predicted one.
    expect(app.text()).toMatch(/商品分类:\s*\S*连衣裙/)
  })

  // The columns are the button, the category sent, the brand shown and the reports sent. Taking
  // the predicted category resets the brand to 无; keeping the old one keeps the shop's brand and
  // reports the rejection with the old category's path.
  test.each([
    ['使用推荐分类', 15111, '无', []],
    [
      '使用原分类',
      15113,
      '晓晓家',
      [{ recommend_id: 'R1', product_category_name: '服饰内衣-女装-上装-卫衣' }],
    ],
  ])(
    'of other categories is shown, with the answer "%s"',
    async (button, category_leaf_id, brand, reports) => {
      // The levels are read until an id is 0: `third_cid` is '0', so 15111 on the second level is
      // the leaf, and the 9 on the fourth level must not be used.
      const category_detail = {
        first_cid: 4,
        first_cname: '服饰',
        second_cid: 15111,
        second_cname: 'T恤',
        third_cid: '0',
        fourth_cid: 9,
      }
      server.reply('getRecommendCategory', { recommend_id: 'R1', categoryDetails: [{ category_detail }] })
      server.reply('getShopsAndUpGoods', [
        { id: 41, shop_name: '店', is_default: 1, brand: '晓晓家', server_mobile: '1' },
      ])
      // The failing report must not disturb the user: the goods can still be listed after "使用原分类".
      server.fail('submitRejectionReason')
      givenCategory([])
      acceptProducts()
      const app = await open()
      // Pressing the back key once must leave the question open, as it is answered on the next
      // line.
      await app.back()
      expect(await app.answer(button)).toContain('服饰-T恤')
      expect(app.text()).toMatch(new RegExp(`商品品牌:\\s*${brand}`))
      expect(await listGoods(app)).toMatchObject([{ up_data: { category_leaf_id, recommend_id: 'R1' } }])
      expect(app.sent('submitRejectionReason')).toMatchObject(reports)
    },
  )
})

describe('the authorisation for corrections', () => {
  const tags = (app: Screen) => app.texts('.upload-shop .zr-tag').filter((text) => text === '自动整改')

  // The columns are the button, the `operate` code, the number of failing requests and the number
  // of tags shown. Two failures, one for each shop, leave no tag even though the user agreed.
  test.each([
    ['同意授权', 1, 0, 1],
    ['同意授权', 1, 2, 0],
    ['暂不授权', 3, 0, 0],
    ['拒绝授权', 2, 0, 0],
  ])(
    'answered with %s (%i; %i failures) is not asked for three days',
    async (button, operate, failures, shown) => {
      if (failures) server.fail('auditAutoRectifyGrantByDySh', failures)
      const app = await open(10001, { asked: true })
      await app.back()
      expect(await app.answer(button)).toContain('待授权店铺（共2个）')
      // One answer is sent on for both shops, with a request for each.
      expect(app.sent('auditAutoRectifyGrantByDySh')).toEqual(
        [8401, 8402].map((shop_id) => ({ shop_id, pt_id: 4, operate })),
      )
      // A failed grant is passed over without a message: there is no dialog, toast or mask in the
      // row with two failures either.
      expect([tags(app).length, app.dialog(), app.toast(), app.isMasked()]).toEqual([shown, '', '', false])
      // The pause applies after every one of these answers, refusals and failed grants included.
      // Two decimals allow a difference of 0.005 days, about seven minutes, for the running time
      // of the test.
      expect((Number(storage.get(SILENT_UNTIL)) - Date.now()) / DAY).toBeCloseTo(3, 2)
    },
  )

  test('does not keep the user on the page: pressing the back key twice leaves it without an answer', async () => {
    const app = await open(10001, { asked: true })
    await app.back()
    expect(app.dialog()).toContain('店铺自动整改授权')
    await app.back()
    expect(app.routes()).not.toContain('pages/upload/dy/dy')
    expect(app.sent('auditAutoRectifyGrantByDySh')).toEqual([])
    // The time is still in the past, so leaving without an answer doesn't count as one and starts
    // no pause.
    expect(storage.get(SILENT_UNTIL)).toBeLessThan(Date.now())
  })

  // Nothing is left to ask if the grant exists already or the shop has no such rule. The reply is
  // repeated without limit so that it holds for both shops.
  test.each([[{ is_grant: 1 }], [null]])('is not asked for if the shops have the rule %j', async (rule) => {
    server.reply('getProductShopRuleByDySh', { audit_auto_rectify_rule: rule }, Infinity)
    expect((await open(10001, { asked: true })).dialog()).toBe('')
  })
})

describe('the size chart', () => {
  const givenShop = (size_info_template_id: unknown) =>
    server.reply('getShopsAndUpGoods', [{ id: 41, shop_name: '店', is_default: 1, size_info_template_id }])
  beforeEach(() => givenGoods())

  // The first id is a string and must still match the chart's id. 7103 exists but is not a chart
  // for clothing, and in the last row the charts can't be loaded at all.
  test.each([
    ['7101', 0, '女装上衣尺码表'],
    [7103, 0, '未选择'],
    [7101, 1, '未选择'],
  ])("that is the shop's default %j (%i failures) is shown as %s", async (id, failures, shown) => {
    givenShop(id)
    givenCategory([], { is_show: 1, support_template_sub_type: 'clothing' })
    if (failures) server.fail('getComponentTemplate')
    const app = await open()
    expect(app.text()).toMatch(new RegExp(`尺码模板:\\s*${shown}`))
    // Removing the default chart is silent, since the user hasn't chosen it on this page.
    expect(app.toast()).toBe('')
  })

  // An upload during the check is turned down with a message. Otherwise 7103 could be sent for a
  // category that doesn't allow it; after the check the product goes out with an empty id.
  test('is not sent before it was checked for the category', async () => {
    givenShop(7103)
    givenCategory([], { is_show: 1, support_template_sub_type: 'clothing' })
    acceptProducts()
    const release = server.hold('getComponentTemplate')
    const app = await open()
    await app.tap('上 传')
    expect([app.toast(), app.dialog()]).toEqual(['分类数据加载中，请稍候！', ''])
    release()
    expect(await listGoods(app)).toMatchObject([{ up_data: { size_info_template_id: '' } }])
  })

  // Tapping a tab of another kind explains which kind is allowed. Confirming afterwards gives a
  // different message, and no chart is set.
  test('must be of the kind that the category allows', async () => {
    givenCategory([], { is_show: true, support_template_sub_type: 'undies' })
    const app = await open()
    await app.tap('尺码模板:')
    await app.tap('鞋靴')
    expect(app.toast()).toBe('当前分类仅支持"内衣"的尺寸模版。')
    await app.tap('确认选择')
    expect(app.toast()).toBe('非常抱歉，当前分类不支持该尺寸模版类型！')
    expect(app.text()).toMatch(/尺码模板:\s*未选择/)
  })

  test('shows a message if loading fails, and if the shop has none', async () => {
    givenCategory([], { is_show: true })
    const app = await open()
    server.refuse('getComponentTemplate', { msg: '繁忙' })
    await app.tap('尺码模板:')
    expect(app.toast()).toBe('系统:繁忙')
    // The failed attempt must not be remembered: the second tap loads again. A list holding just a
    // "ring" chart is then treated like an empty one.
    server.reply('getComponentTemplate', [{ template_id: 1, template_sub_type: 'ring' }])
    await app.tap('尺码模板:')
    expect(app.toast()).toContain('当前店铺未获取到尺寸模板')
  })
})

// The upload needs two attempts and the search three, since its first two replies have an empty
// `Vid`. An upload count of 2 shows that searching again doesn't send the video again.
test('each step of uploading a video is repeated separately if its reply has no id', async () => {
  const app = await open(10007)
  await app.tapInTurn('尺码模板:', '确认选择')
  server.reply('upPtVideo', {})
  server.reply('searchVideo', { Vid: '' }, 2)
  await startUpload(app)
  await app.answer('直接上传')
  expect(await uploadResults(app)).toEqual(['上传成功！'])
  expect([app.sent('upPtVideo').length, app.sent('searchVideo').length]).toEqual([2, 3])
  expect(sentUploads(app)).toMatchObject([
    { up_data: { material_video_id: expect.stringMatching(/^v0d/) as string } },
  ])
})

test('the refusal of a code that the shop has already is explained', async () => {
  const app = await open()
  await setMaterials(app, { 棉: '100' })
  // The refusal names technical fields that mean little to the user, so the result must tell them
  // to change the external code instead.
  server.refuse('upGoodsV2/upGoods', { msg: '参数错误：outProductId或者outerProductId已经存在' })
  await startUpload(app)
  expect(await uploadResults(app)).toEqual([
    expect.stringContaining('商品已上传过了，如需重复上传请修改外部编码'),
  ])
})

test('a presale ends tomorrow at the earliest', async () => {
  // Replacing `Date` alone keeps the real timers running, which waiting for the page depends on.
  // Months count from 0, so this is noon on 5 November, and the 5th must be disabled.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 10, 5, 12) })
  const app = await open()
  await app.tapInTurn('发货模式', '预售发货', '确定', '预售结束时间')
  await expect.poll(() => app.texts('.van-calendar__day--disabled')).toContain('5')
})
