// @vitest-environment jsdom
import { describe, expect, test } from 'vitest'
import { openApp, server, type Screen } from '@/testing/app'
import { chooseCategory, chooseProperty, listGoods, startUpload, uploadResults } from '../common/testPage'

const SECOND_SHOP = '晓晓衣橱二店'
/**
 * Must be exactly the name in the request, because replies are held or refused and sent requests
 * are found by it.
 */
const CHILDREN = 'getAlibabaItemPublihProps'
const open = (id = 10001) => openApp('/pages/upload/tb/tb', { query: { id } })

/**
 * Opens the sheet, reads its rows and closes it again, so the next step of a test finds the page
 * as before.
 */
async function propertyRows(app: Screen): Promise<string> {
  await app.tap('商品属性:')
  const rows = app.texts('.property-group').join()
  await app.tap('确定')
  return rows
}

// The season is the only thing chosen here. The other tests that upload also choose it first.
test('a form with the specs of the goods can be uploaded without changes', async () => {
  const app = await open(120001)
  await chooseProperty(app, '适用季节', '秋季')
  expect(await listGoods(app)).toHaveLength(1)
})

test('a shop whose default template charges by weight has a field for it', async () => {
  const app = await open()
  // Shows that the field below comes from the second shop and not from the first.
  expect(app.text()).not.toContain('物流重量')
  await app.tapInTurn(SECOND_SHOP, '点击展开')
  expect(app.text()).toMatch(/物流重量:.*kg/s)
})

// 1.5 kg must not turn into 1.5 m³. The value goes back to 0, which the check before an upload
// refuses, so the user has to enter a volume.
test('a freight template of another kind empties the field', async () => {
  const app = await open()
  await app.tapInTurn('运费模板:', '按重量计费', '确定')
  await app.type('物流重量:', '1.5')
  await app.tapInTurn('运费模板:', '按体积计费', '确定')
  expect((await app.field('物流体积:')).value).toBe('0')
})

test('a refused brand is explained', async () => {
  const app = await open()
  await chooseProperty(app, '适用季节', '秋季')
  // The platform's text speaks of an invalid property value and doesn't mention the brand, so the
  // expected line below comes from `brandRefusalText`.
  server.refuse('upGoodsV2/upGoods', { msg: 'p-20000:您填写的不是枚举的属性值。请选择枚举的属性值' })
  await startUpload(app)
  expect(await uploadResults(app)).toEqual(['上传失败: 品牌不合法，请重新选择或者设置品牌！'])
})

describe('a category that fails', () => {
  test.each<[string, () => void]>([
    ['店铺授权已被关闭', () => server.refuse('getPublicRule', { msg: '非法或过期的SessionKey参数' })],
    ['系统:类目未授权', () => server.refuse('getPublicRule', { msg: '类目未授权' })],
    ['平台返回的分类规则不完整', () => server.reply('getPublicRule', null)],
  ])('disables a further shop with "%s" and keeps what was entered', async (text, given) => {
    const app = await open()
    await chooseProperty(app, '适用季节', '秋季')
    // Set up only after the first shop has loaded, so the failure hits the second shop alone.
    given()
    await app.tap(SECOND_SHOP)
    expect(app.texts('.upload-shop [aria-disabled=true]').at(-1)).toContain(`错误提示:${text}`)
    // The season was chosen before the second shop was ticked, so it shows that the first shop's
    // properties weren't reset.
    expect(await propertyRows(app)).toContain('秋季')
  })

  test.each<[string, string, () => void]>([
    ['平台分类属性加载失败', '重新加载', () => server.fail('getAlibabaProps')],
    ['平台分类属性获取失败', '重新获取', () => server.reply('getAlibabaProps', { field: [] })],
  ])('asks "%s" and is loaded again after a tap on %s', async (text, button, given) => {
    // Set up before the page opens, so the very first load of the category fails.
    given()
    const app = await open()
    expect(await app.answer(button)).toContain(text)
    expect(app.text()).toContain('已设置 20个规格')
    // The schema was requested just once: the retry asks only for the properties, whose request
    // had failed.
    expect([app.sent('getPublicRule').length, app.isMasked()]).toEqual([1, false])
  })

  test('in both requests leaves no mask', async () => {
    server.fail('getPublicRule')
    server.fail('getAlibabaProps')
    const app = await open()
    // One answer is enough, although two requests failed.
    await app.answer('重新加载')
    expect([app.texts('.upload-shop [aria-checked=true]'), app.isMasked()]).toEqual([[], false])
  })

  test('for a shop with an expired authorisation asks once, and the other shops can be used', async () => {
    const app = await open()
    await chooseProperty(app, '适用季节', '秋季')
    // The properties are refused twice, once for the first load and once for the reload after the
    // answer. The second refusal must disable the shop instead of asking again.
    for (const call of ['getPublicRule', 'getAlibabaProps', 'getAlibabaProps'])
      server.refuse(call, { msg: '非法或过期的SessionKey参数' })
    await app.tap(SECOND_SHOP)
    await app.answer('重新加载')
    expect(app.texts('.upload-shop [aria-disabled=true]').at(-1)).toContain('店铺授权已被关闭')
    // Only the first shop is left in the upload.
    expect(await listGoods(app)).toMatchObject([{ shop_id: 21 }])
  })
})

test('the rules of a category apply only while it is chosen', async () => {
  const app = await open()
  const asksCertificate = () => app.text().includes('3C证书:')
  await chooseCategory(app, '数码周边')
  expect(asksCertificate()).toBe(true)

  // Holds back the properties of the next category, so that the check below sees the page while
  // they are still loading. The old rule must be gone by then, not only once the reply is there.
  const release = server.hold('getAlibabaProps')
  await chooseCategory(app, '箱包')
  expect(asksCertificate()).toBe(false)
  release()
  await app.settle()

  await chooseCategory(app, '数码周边')
  await app.type('请输入3C证书编号', '2026C')
  await chooseProperty(app, '适用季节', '秋季')
  await chooseProperty(app, '材质', '硅胶')
  // Searching the text finds an entry at any depth of the payload.
  const sent = JSON.stringify(await listGoods(app))
  // The certificate number is sent, but there is no size chart.
  expect([sent.includes('2026C'), sent.includes('sizeMapping')]).toEqual([true, false])
})

test('for a further shop without a brand, the properties of any brand are loaded', async () => {
  const app = await open()
  await app.tap(SECOND_SHOP)
  // "1" is the brand value that is sent when the shop has no brand.
  expect(app.sent('getAlibabaProps').at(-1)).toMatchObject({ shop_id: '24', brandValue: '1' })
})

test('a certificate that a further shop requires is asked for, and nothing else changes', async () => {
  const app = await open()
  await chooseProperty(app, '适用季节', '秋季')
  // The certificate is nested in another field and isn't the first one there, so finding it takes
  // more than a look at the top level.
  const qualification = {
    id: 'qualification',
    fields: { field: [{ id: 'licence' }, { id: 'org_auth_tri_c_code' }] },
  }
  // Replaces the reply after the first shop has loaded, so it applies to the second shop. Its
  // properties are empty, which must not clear those already shown.
  server.reply('getAlibabaProps', { field: [qualification, { id: 'catProp' }] })
  await app.tap(SECOND_SHOP)
  expect(app.text()).toContain('3C证书:')
  expect(await propertyRows(app)).toContain('秋季')
})

test('a change of brand loads the properties of the brand, but not the schema', async () => {
  const app = await open()
  await app.tap('商品品牌:')
  await app.type('品牌搜索', '云裳')
  await app.tap('云裳')
  // The first request is from opening the page, the second from choosing the brand.
  expect(app.sent('getAlibabaProps').map(({ brandValue }) => brandValue)).toEqual(['1', '46004'])
  expect(app.sent('getPublicRule')).toHaveLength(1)
  expect(app.text()).toMatch(/商品品牌:\s*云裳/)
  expect(await propertyRows(app)).toContain('系列')
})

test('entered prices and stock stay after a change of brand, and after ticking and unticking a shop', async () => {
  const app = await open()
  await chooseProperty(app, '适用季节', '秋季')
  await app.tapInTurn('价格库存', '批量设置', '确认选择')
  await app.type('请输入销售价', '88')
  await app.type('请输入库存', '7')
  await app.tapInTurn('确定修改', '确定')
  // Holds two replies, so that the brand change and the ticking of the shop overlap.
  const release = server.hold('getAlibabaProps', 2)
  await app.tap('商品品牌:')
  await app.type('品牌搜索', '云裳')
  // The shop is ticked and then unticked while the replies are still held.
  await app.tapInTurn('云裳', SECOND_SHOP, SECOND_SHOP)
  release()
  await app.settle()
  const sent = JSON.stringify(await listGoods(app))
  // Finds the value that follows the id within the same object, as `[^}]` can't cross its end. The
  // set merges equal values, so a single "88" means that no SKU has another price.
  const valuesOf = (field: string) =>
    new Set(
      [...sent.matchAll(new RegExp(`"id":"${field}"[^}]*?"value":"([^"]*)"`, 'g'))].map(([, value]) => value),
    )
  expect([valuesOf('skuPrice'), valuesOf('skuStock')]).toEqual([new Set(['88']), new Set(['7'])])
})

describe('child properties', () => {
  test('belong to the value for which they were loaded', async () => {
    const app = await open()
    // The reply for the first value is held until a second value has been chosen, so a late reply
    // could overwrite the right properties.
    const release = server.hold(CHILDREN)
    await chooseProperty(app, '图案', '印花')
    expect(app.sent(CHILDREN).at(-1)).toMatchObject({
      shop_id: '21',
      prop_id: 'p-20603',
      prop_name: '图案',
      prop_type: 'singleCheck',
      prop_value: '2060302',
    })
    await chooseProperty(app, '图案', '条纹')
    // An upload now would lack the child properties, so it is put off with a message.
    await app.tap('上 传')
    expect(app.toast()).toBe('分类数据加载中，请稍候！')
    release()
    await app.settle()
    // Lists the children in the order of the page. A child of the wrong value or a duplicate would
    // show up in the comparison.
    const children = async () => (await propertyRows(app)).match(/印花工艺|条纹方向|图案位置/g)
    expect(await children()).toEqual(['条纹方向', '图案位置'])

    // Going back to the first value replaces the children again; the one that both values share
    // stays.
    await chooseProperty(app, '图案', '印花')
    expect(await children()).toEqual(['印花工艺', '图案位置'])
  })

  test('are loaded again after a failure', async () => {
    const app = await open()
    server.refuse(CHILDREN, { msg: '繁忙' })
    await chooseProperty(app, '图案', '印花')
    expect(app.toasts()).toEqual(['系统:繁忙'])
    // Chooses the same value again. That must send a new request, so a failed one may not count as
    // loaded.
    await chooseProperty(app, '图案', '印花')
    expect(await propertyRows(app)).toContain('印花工艺')
  })

  // The order of the replies is the point. The children arrive while the other category is still
  // loading, and only then does that category fail. After the return to the first category its
  // children must be there, although their reply came at the wrong time.
  test('are loaded again if their reply came during another category, which has failed', async () => {
    const app = await open()
    const release = server.hold(CHILDREN)
    await chooseProperty(app, '图案', '印花')
    // Holds the request that the next line lets fail, so `fail()` decides when the failure
    // arrives.
    const fail = server.hold('getPublicRule')
    server.fail('getPublicRule')
    await chooseCategory(app, '箱包')
    release()
    await app.settle()
    fail()
    await app.settle()
    await app.answer('返回')
    expect(await propertyRows(app)).toContain('印花工艺')
  })

  // In the first case the template itself chooses the pattern, so the children are requested after
  // it was applied. In the second case their request is already under way. Either way the
  // template's value for the child has to wait for the reply.
  test.each(['once it was applied', 'before it was applied'])(
    'are filled by a template, asked for %s',
    async (time) => {
      // The second entry belongs to a child property that doesn't exist until the children of the
      // first have loaded.
      const data = [
        { attr_name: '图案', value: '印花' },
        { attr_name: '印花工艺', value: '胶印' },
      ]
      server.reply('ptUpGoodsCatTemplate/getList', [{ id: 1, template_name: '印花款', data }])
      const app = await open()
      const release = server.hold(CHILDREN)
      if (time.startsWith('before')) await chooseProperty(app, '图案', '印花')
      await app.tapInTurn('分类模板(1/3)', '应用')
      release()
      await app.settle()
      expect(await propertyRows(app)).toMatch(/印花工艺\s*胶印/)
    },
  )
})

describe("a shop's own categories", () => {
  test('stay ticked when another schema is loaded', async () => {
    const app = await open()
    await app.tapInTurn('店铺分类', '清仓特惠', '确认选择')
    await chooseCategory(app, '箱包')
    await app.tapInTurn('店铺分类', '当季新品')
    // The category ticked before the change is still ticked next to the new one.
    expect(app.texts('.zr-sheet [aria-checked=true]')).toEqual(
      ['当季新品', '清仓特惠'].map((name) => expect.stringContaining(name) as string),
    )
    expect(app.text()).toMatch(/当季新品\s*\+1/)
  })

  test('are loaded only once at a time, and twenty can be ticked', async () => {
    const app = await open()
    // One more than can be ticked.
    const option = Array.from({ length: 21 }, (_, value) => ({ value, displayName: `类${value}` }))
    await app.tap('点击展开')
    // A schema without the field of the shop's own categories, so the tap below finds none.
    server.reply('getPublicRule', [{ itemSchema: { field: [] } }])
    await app.tap('店铺分类')
    // The first request is from opening the page, the second from the tap.
    expect([app.sent('getPublicRule').length, app.toast()]).toEqual([2, expect.stringContaining('未获取到')])

    server.reply('getPublicRule', [{ itemSchema: { field: { id: 'shopcat', options: { option } } } }])
    await app.tapInTurn('店铺分类', ...option.map(({ displayName }) => displayName))
    expect(app.toast()).toBe('最多选择20个分类！')
    // Unticks one. 19 are left, so the 21st was really refused and not only complained about.
    await app.tap('类5')
    expect(app.text()).toContain('已选 19个')
  })
})
