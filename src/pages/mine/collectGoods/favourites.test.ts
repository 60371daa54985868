// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { appEvents } from '@/platform'
import { openApp, server } from '@/testing/app'
import { itemMainCate } from '../collectShop/mainCategories'

const GOODS = '/pages/mine/collectGoods/collectGoods'
const STALLS = '/pages/mine/collectShop/collectShop'

test('the selection is kept after "完成" and after an error, and is sent in the order of selection', async () => {
  const app = await openApp(GOODS)
  expect(app.sent('getCollectGoodsList')).toEqual([{ page: '1', limit: '60', type: '1' }])
  expect(app.texts('.goods-off')).toHaveLength(1)
  const titles = app.texts('.favourite_title')
  await app.tapBarButton()
  // The second tap on title 1 deselects it. Titles 2 and 0 remain, in that order, and the request
  // has to list them so.
  for (const at of [2, 1, 0, 1]) await app.tap(titles[at])
  // Ends the edit mode and starts it again; the selection has to survive both.
  await app.tapBarButton()
  await app.tapBarButton()
  server.refuse('delColGoods', { msg: '请稍后再试' })
  await app.tap('取消收藏')
  await app.answer('确定')
  expect(app.sent('delColGoods')).toEqual([{ goods_id: [10115, 10233] }])
  expect(app.text()).toContain('已选 2 个')
})

test('the selection stays when the list refreshes by itself, without goods that have left it', async () => {
  const gone = { goods_id: 1, title: '已取消收藏' }
  const kept = { goods_id: 10115, title: '仍在收藏' }
  // With status 1 this is a normal reply, used to show goods 1, which the server's own list
  // doesn't contain.
  server.refuse('getCollectGoodsList', { status: 1, data: [gone, kept], count: 7 })
  const app = await openApp(GOODS)
  await app.tapBarButton()
  for (const { title } of [gone, kept]) await app.tap(title)
  // Loading from the server again drops goods 1 from the selection and keeps 10115.
  await app.reachEnd()
  expect(app.text()).toContain('已选 1 个')
  // Unlike a refusal, a lost reply leaves the result unknown, so the list is reloaded and the
  // selection ends up empty.
  server.lose('delColGoods')
  await app.tap('取消收藏')
  await app.answer('确定')
  expect(app.sent('delColGoods')).toEqual([{ goods_id: [10115] }])
  await app.answer('知道了')
  expect(app.texts('.favourite_title')).toHaveLength(5)
  expect(app.text()).toContain('已选 0 个')
})

test('pinning reloads the list and ends the edit mode', async () => {
  const app = await openApp(STALLS)
  await app.tapBarButton()
  // Nothing is selected yet, so the button only shows a hint. Pinning acts on a single stall and
  // needs no selection.
  await app.tap('取消关注')
  expect(app.toast()).toBe('请选择要取消关注的档口！')
  await app.tap('取消置顶')
  expect(app.sent('setCollectSellerIsTop')).toEqual([{ seller_id: 1018, is_top: 0 }])
  expect(app.toast()).toBe('已取消置顶!')
  // Neither the button nor the selection count may remain: the stall is no longer pinned and the
  // edit mode is over.
  expect(app.text()).not.toMatch(/取消置顶|已选/)
})

// The event makes the open list reload, and that request fails. The goods page then leaves the
// edit mode, while the stalls page stays in it.
test.each([
  [GOODS, 'getCollectGoodsList', 'collectionGoodsUpdate', false],
  [STALLS, 'getCollectShopList', 'collectionShopUpdate', true],
] as const)(
  '%s: edit mode after the first page failed to load',
  async (route, path, event, staysInEditMode) => {
    const app = await openApp(route)
    await app.tapBarButton()
    server.fail(path)
    appEvents.emit(event)
    await app.settle()
    expect(app.text()).toContain('重新加载')
    expect(app.wrapper.text().includes('完成')).toBe(staysInEditMode)
  },
)

// The text has to be a JSON array; null entries are skipped. A single object or invalid JSON gives
// no names, and `alert(1)` is not run as code.
test.each([
  ['[{"cate_name":"女装"},null,{"cate_name":"童装"}]', '女装 童装'],
  ['', ''],
  ['{"cate_name":"女装"}', ''],
  ['[alert(1)]', ''],
])('the main categories %j are shown as %j', (text, names) => expect(itemMainCate(text)).toBe(names))
