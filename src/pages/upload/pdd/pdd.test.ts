// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { aGoods } from '@/components/zrmrv/upload/testRecords'
import { openApp, server } from '@/testing/app'
import { chooseCategory, givenGoods } from '../common/testPage'

const ROUTE = '/pages/upload/pdd/pdd'
const open = (id = 10001) => openApp(ROUTE, { query: { id } })
const isOpen = (app: Awaited<ReturnType<typeof open>>) => app.routes().some((route) => ROUTE.endsWith(route))

/** Goods with three SKUs, the most expensive at 35 yuan, and a profit of 20 yuan. */
function givenShortGoods(more = {}): void {
  givenGoods({ sku_list: aGoods().sku_list, ...more })
  server.reply('getCatRule', {
    cat_rule_get_response: {
      goods_properties_rule: {
        properties: [
          { ref_pid: 1, name: '品牌', choose_max_num: 1 },
          { ref_pid: 2, name: '货号', required: true, choose_max_num: 0 },
          { ref_pid: 3, name: '风格', required: true, choose_max_num: 0 },
        ],
      },
      two_pieces_discount_rule: { min_two_pieces_discount: null, recommend_two_pieces_discount: '90' },
    },
  })
  server.reply('getPddGoodsSpec', { pt_goods_spec_list: null, mrv_goods_spec_list: [] })
}

test('after the warning about missing stock the form has the prices and stock of the defaults', async () => {
  givenShortGoods({ path: '数码-手机配件', specs: { 4: {}, 9: {} } })
  const app = await open()
  expect(app.sent('getCatRule')).toEqual([])
  expect(await app.answer('继续上传')).toContain('sku缺货')

  for (const text of ['必填 1 / 2', '已设置 4个规格', '价格区间 ￥55.00-60.50 | 总库存 200', '48小时'])
    expect(app.text()).toContain(text)
  const fields = await Promise.all(['参考价', '满件折扣', '商品重量'].map((label) => app.field(label)))
  expect(fields.map(({ value }) => value)).toEqual(['90.75', '90', '50'])
  expect(app.sent('getPddGoodsSpec')).toEqual([{ shop_id: 11, cate_id: 7, mrv_spec_ids: ['4', '9'] }])
  expect(app.isMasked()).toBe(false)

  await app.type('参考价', '12.345')
  expect((await app.field('参考价')).value).toBe('12.34')
})

test('a changed category without a rule leaves the form as it was', async () => {
  const app = await open()
  await app.type('参考价', '199')
  server.reply('getCatRule', {})
  await chooseCategory(app, '女装', '上装', 'T恤')
  expect(await app.answer('返回')).toContain('无法获取到属性')
  expect(app.text()).toContain('女装-上装-卫衣')
  expect((await app.field('参考价')).value).toBe('199')
})

test('shops that cannot be used show the reason and stay unticked', async () => {
  const app = await open()
  expect(app.text()).toContain('错误提示:店铺授权未设置运费模板，请先到拼多多平台添加运费模板！')
  await app.tap(/店铺授权已被关闭，请重新授权后再使用/)
  expect(app.texts('[role=checkbox][aria-checked=true]')).toHaveLength(1)
  expect(app.sent('getCatRule')).toHaveLength(1)
})

test.each<[string, () => void, string, string]>([
  ['no shop', () => server.reply('getShopsAndUpGoods', null), '确定', '尚未绑定拼多多店铺'],
  ['no usable shop', () => server.fail('getTemplateList', Infinity), '返回', '未检测到可用状态的店铺'],
  ['goods that cannot be ordered', () => givenShortGoods({ is_order: '0' }), '返回', '不支持代发'],
  ['missing stock', givenShortGoods, '返回', 'sku缺货'],
  ['a category without a rule', () => server.reply('getCatRule', {}), '返回', '无法获取到属性'],
  ['a category that fails', () => server.fail('getCatRule'), '返回', '属性与规则加载失败'],
])('with %s a dialog closes the page', async (_case, given, button, text) => {
  given()
  const app = await open()
  expect(isOpen(app)).toBe(true)
  expect(await app.answer(button)).toContain(text)
  expect(isOpen(app)).toBe(false)
})

test('the category is loaded while the shops are being checked', async () => {
  const release = server.hold('getTemplateList', 4)
  const app = await open()
  expect([app.sent('getCatRule').length, app.text().includes('商品分类')]).toEqual([1, false])
  release()
  await app.settle()
  expect([app.sent('getCatRule').length, app.text().includes('已设置 20个规格')]).toEqual([1, true])
})

test('shops that are loaded at the second attempt get their freight templates', async () => {
  server.fail('getTemplateList', 4)
  const app = await open()
  await app.answer('重新加载')
  expect(app.text()).toContain('销售信息')
  expect(app.text()).not.toMatch(/运费模板:\s*未选择/)
})

test('a category that failed together with the shops is loaded again with them', async () => {
  server.fail('getTemplateList', 4)
  server.fail('getCatRule')
  const app = await open()
  await app.answer('重新加载')
  expect([app.dialog(), app.text().includes('已设置 20个规格')]).toEqual(['', true])
})

test('a freight template that the shop no longer has is removed, and no other is set', async () => {
  server.reply('getTemplateList', [{ template_id: 9, template_name: '新模板' }], Infinity)
  const app = await open()
  expect(app.text()).toMatch(/运费模板:\s*未选择/)
  await app.tap('刷新店铺')
  expect(app.text()).toMatch(/运费模板:\s*未选择/)
})

test.each<[string, () => void]>([
  ['goods without an id', () => server.reply('upGoods/getGoodsInfo', [])],
  ['defaults without an id', () => server.reply('getUploadGoods', { lirun: 20 })],
])('%s are a data error', async (_case, given) => {
  given()
  const app = await open()
  expect(app.wrapper.findComponent({ name: 'zr-empty' }).props('code')).toBe('data_err')
  expect(app.isMasked()).toBe(false)
})

test('after a failed load the panel loads all again', async () => {
  server.fail('getShopsAndUpGoods')
  const app = await open()
  expect([app.text().includes('店铺列表'), app.isMasked()]).toEqual([false, false])
  await app.wrapper.find('.zr-empty button').trigger('click')
  await app.settle()
  expect(app.text()).toContain('销售信息')
})

test.each([
  [[{ brand_id: 5, brand_name: '晓晓家' }], /商品品牌:\s*晓晓家/],
  [[{ brand_id: 6, brand_name: '晓晓家居' }], /商品品牌:\s*未选择/],
])("the shop's brand stays only if the category offers it: %j", async (brands, row) => {
  server.reply('shop/getBrandList', brands)
  expect((await open()).text()).toMatch(row)
})

test('the list shows the brands for the latest search text', async () => {
  const app = await open()
  const release = server.hold('shop/getBrandList')
  await app.tap('商品品牌:')
  await app.type('品牌搜索', '云')
  await app.type('品牌搜索', '简白')
  release()
  await app.settle()
  expect(app.texts('.zr-sheet [role=radio]')).toEqual(['简白'])
})

test('without a category tree a message is shown, and it can be loaded again', async () => {
  const app = await open()
  server.reply('getCateTree', [])
  await app.tap('商品分类:')
  expect(await app.answer('重新加载')).toContain('未获取到拼多多的商品分类')
  expect(app.texts('.zr-sheet h2')).toContain('商品分类')
})

test('the title is counted as the platform counts it', async () => {
  const app = await open()
  await app.type('请输入上货商品标题', '衫'.repeat(31))
  expect(app.texts('.upload-count.zr-tone-error')).toEqual(['62 / 60'])
})

test('a template is saved for its category, and stays deleted', async () => {
  server.reply('ptUpGoodsCatTemplate/getList', [])
  const app = await open()
  await app.tap('新增模版')
  await app.type('请输入模板名称', '<b>春装')
  await app.tap('保存')
  expect(app.sent('ptUpGoodsCatTemplate/add')).toMatchObject([{ pt_id: 1, template_name: '<b>春装' }])

  await app.tap('分类模板(1/3)')
  await app.tap('删除')
  expect(await app.answer('确定')).toContain('是否确定删除该分类模板？')
  expect(app.sent('ptUpGoodsCatTemplate/del')).toHaveLength(1)
  expect(app.text()).not.toContain('分类模板(')
})

test('a template is saved and deleted also without replies', async () => {
  const app = await open()
  await app.tap('新增模版')
  await app.type('请输入模板名称', '春装')
  server.lose('ptUpGoodsCatTemplate/add')
  await app.tap('保存')
  await app.tap('分类模板(1/3)')
  server.lose('ptUpGoodsCatTemplate/del')
  await app.tap('删除')
  await app.answer('确定')
  expect(app.text()).not.toContain('分类模板(')
  expect(app.toasts()).toEqual([])
})

test('the goods can not be uploaded while the properties of a further shop are being loaded', async () => {
  const app = await open()
  const release = server.hold('getCatRule')
  await app.tap('晓晓优选服饰店')
  await app.tap('上 传')
  expect([app.toast(), app.text().includes('开始上传')]).toEqual(['分类数据加载中，请稍候！', false])
  release()
  await app.settle()
  expect(app.wrapper.findComponent({ name: 'UploadSubmit' }).props('isFormLoading')).toBe(false)
})
