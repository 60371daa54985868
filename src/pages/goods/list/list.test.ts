// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { goodsListKind } from '@/project/pageLinks'
import { openApp, server } from '@/testing/app'

const [LIST, GOODS] = ['/pages/goods/list/list', 'v1/getGoodsList'] as const
const rows = (title: string) => [{ id: 1, title, price: '1.00', xj_time: 0 }]

test('the list of featured goods stays featured when it is filtered; an unchanged sort loads nothing', async () => {
  server.reply(GOODS, rows('衬衫'), Infinity)
  const app = await openApp(LIST, { query: { type: goodsListKind.featured } })
  expect(app.title()).toBe('精选商品')
  await app.tap('综合排序')
  await app.tap('综合排序', { nth: 1 })
  await app.tap('筛选')
  await app.tap('视频')
  await app.type('最高价', '0')
  await app.tap('确定')
  expect(app.toast()).toBe('最高价必须大于0！')
  await app.type('最高价', '20')
  await app.tap('确定')
  expect(app.sent(GOODS)).toHaveLength(2)
  expect(app.sent(GOODS)[1]).toMatchObject({
    is_hot: '1',
    is_video: '1',
    is_pass: '',
    price_range: ' - 20',
    cat_id: '',
  })
})

test('the list of one category shows its full name, and no other can be chosen', async () => {
  const app = await openApp(LIST, {
    query: { type: goodsListKind.category, cate_id: 5104, cate_name: 'A&B #=50%' },
  })
  expect(app.title()).toBe('A&B #=50%')
  await app.wrapper.findAll('.goods-sort_menu')[1].trigger('click')
  expect(app.text()).not.toContain('全部分类')
  expect(app.sent(GOODS)[0]).toMatchObject({ cat_id: '5104' })
})

test('if the categories fail to load, no goods are requested, and the failure panel loads both again', async () => {
  server.refuse('getCateList', { msg: '忙' })
  const app = await openApp(LIST, { query: { site: 'nt' } })
  expect([app.toast(), app.sent(GOODS)]).toEqual(['系统:忙', []])
  await app.wrapper.get('.zr-empty .zr-button').trigger('click')
  await expect.poll(() => app.texts('.goods-cell').length).toBeGreaterThan(0)
})

test('a site without gifts shows those of the main site', async () => {
  const app = await openApp('/pages/goods/list/gift', { query: { site: 'hz' } })
  await app.tap('广州')
  await app.tap('义乌')
  expect(server.requests(GOODS).map(({ headers }) => headers.site)).toEqual(['www', 'yw'])
})
