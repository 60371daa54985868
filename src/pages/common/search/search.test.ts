// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { hideAllMasks, storage } from '@/platform'
import { $user } from '@/project/user'
import { openApp, server } from '@/testing/app'
import { choosePhotos } from '@/testing/choosers'

const FIELD = '搜索商品关键字或货号'
const MODE = 'storageKey__Tolvo__searchImageType'
const openSearch = (query = {}) => openApp('/pages/common/search/search', { query, real: /common\/search/ })
const lastSite = (path: string) => server.requests(path).at(-1)!.headers.site
const withPicture = () => $user.saveSearchSameImage({ path: 'a.png', base64: 'abc' })

test('a keyword arrives as it was typed and stands once in the history', async () => {
  const app = await openSearch()
  await app.tap('搜索')
  await app.type(FIELD, '  ', { enter: true })
  expect(app.toasts()).toEqual(['请输入搜索内容！', '输入内容不能为空字符！'])
  const odd = ' a&b#c=%41%'
  for (const text of [odd, '裙', odd]) {
    await app.type(FIELD, text, { enter: true })
    expect(app.sent('getGoodsList').at(-1)).toMatchObject({ key: text, goods_sn: '', is_ccc_code: '' })
    await app.back()
  }
  expect($user.getSearchHistory(0)).toMatchObject([{ title: odd }, { title: '裙' }])
  await app.tap('档口')
  expect(app.text()).not.toContain('搜索历史')
})

test('the field hands the site back, the back key leaves it, the arrow resets it', async () => {
  const app = await openSearch()
  await app.type(FIELD, '找不到', { enter: true })
  await app.tap('杭州')
  await app.tap('找不到')
  await app.tap('找不到')
  expect(lastSite('getGoodsList')).toBe('hz')
  await app.back()
  await app.type(FIELD, '另一个', { enter: true })
  expect(lastSite('getGoodsList')).toBe('hz')
  await app.tap('返回')
  await app.tap('搜索')
  expect(lastSite('getGoodsList')).toBe('www')
  await app.back()
  await app.tap('找不到')
  expect(lastSite('getGoodsList')).toBe('hz')
})

test('a history entry is searched in the mode that is chosen now', async () => {
  const app = await openSearch()
  await app.type(FIELD, 'A12', { enter: true })
  await app.back()
  await app.tapInTurn('全部', '货号', '确定', 'A12')
  expect(app.sent('getGoodsList').at(-1)).toMatchObject({ key: '', goods_sn: 'A12' })
})

test('categories that come late, for a site that was left, do not replace the menu', async () => {
  const release = server.hold('getCateList')
  const app = await openApp('/pages/common/search/goods/goods', { query: { searchkey: '裙' } })
  // The mask ends by itself on a slow network.
  hideAllMasks()
  server.reply('getCateList', [{ id: 9, title: '杭州的分类' }])
  await app.tap('杭州')
  release()
  await app.settle()
  await app.tap('全部分类')
  expect(app.texts('.goods-menu_line')).toEqual(['全部分类', '杭州的分类'])
})

test('opened for stalls it offers nothing else; an unknown site lists the current one', async () => {
  const app = await openSearch({ type: 1 })
  expect(app.text()).not.toMatch(/ID查询|全部/)
  await app.type('搜索档口名称', '衣', { enter: true })
  expect(app.sent('getShopList')).toMatchObject([{ key: '衣' }])
  await openApp('/pages/common/search/shop/shop', { query: { site: 999 } })
  expect(lastSite('getShopList')).toBe('www')
})

test('the search page asks for a login before a picture, the results do not', async () => {
  let app = await openApp('/pages/common/search/search', { query: { image: 1 }, user: false })
  expect(app.top().route).toContain('login')
  app = await openApp('/pages/common/search/image/image', { user: false })
  await app.tap('淘宝')
  expect(server.requests('').filter(({ path }) => path.includes('soutu'))).toEqual([])
  await app.tap('更换图片')
  await choosePhotos()
  expect(app.toast()).toBe('获取图片失败！')
})

test.each([
  [undefined, 3],
  ['2', 2],
  [0, 3],
  ['x', 3],
])(
  'the stored mode %j searches with %i; a new one is kept, and the site goes to both sources',
  async (mode, crop) => {
    server.reply('searchMvrGoodsV2', [], Infinity)
    const app = await openApp('/pages/common/search/image/image', {
      before: () => (mode !== undefined && storage.set(MODE, mode), withPicture()),
    })
    expect(app.sent('searchMvrGoodsV2')).toEqual([{ img_base64: 'abc', page: 1, limit: 60, crop }])
    await app.tapInTurn('正常', '杭州', '淘宝')
    expect(storage.get(MODE)).toBe(1)
    expect(lastSite('searchTbGoods')).toBe('hz')
    expect(app.text()).not.toContain('杭州')
  },
)
