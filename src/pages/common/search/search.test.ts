// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { hideAllMasks, storage } from '@/platform'
import { ONLY_STALLS } from '@/project/pageLinks'
import { $user } from '@/project/user'
import { openApp, server } from '@/testing/app'
import { choosePhotos } from '@/testing/choosers'

const FIELD = '搜索商品关键字或货号'
const MODE = 'storageKey__Tolvo__searchImageType'
const openSearch = (query = {}) => openApp('/pages/common/search/search', { query, real: /common\/search/ })
/**
 * The `!` makes a test fail here with a TypeError if the path was never requested.
 */
const lastSite = (path: string) => server.requests(path).at(-1)!.headers.site
const withPicture = () => $user.saveSearchSameImage({ path: 'a.png', base64: 'abc' })

test('a keyword is sent as it was typed, and is in the history only once', async () => {
  const app = await openSearch()
  // First the field is empty, then it holds two blanks: each case has its own message.
  await app.tap('搜索')
  await app.type(FIELD, '  ', { enter: true })
  expect(app.toasts()).toEqual(['请输入搜索内容！', '输入内容不能为空字符！'])
  // Blanks, `&`, `#`, `=` and `%41` would be cut off or changed (`%41` to `A`) if the text were
  // trimmed, or put into a page's address without encoding.
  const odd = ' a&b#c=%41%'
  for (const text of [odd, '裙', odd]) {
    await app.type(FIELD, text, { enter: true })
    expect(app.sent('getGoodsList').at(-1)).toMatchObject({ key: text, goods_sn: '', is_ccc_code: '' })
    await app.back()
  }
  // The odd text was searched first and third; the repeat moves it to the front instead of adding
  // a third entry.
  expect($user.getSearchHistory(0)).toMatchObject([{ title: odd }, { title: '裙' }])
  await app.tap('档口')
  expect(app.text()).not.toContain('搜索历史')
})

test('the site chosen for the results stays for the next search, until the back arrow resets it', async () => {
  const app = await openSearch()
  await app.type(FIELD, '找不到', { enter: true })
  await app.tap('杭州')
  // The first tap, on the search text of the results, returns to the search page and keeps the
  // site; the second picks the entry in the history.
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
  // The entry was stored with its site, so it is searched at `hz` although the page itself is back
  // at `www`.
  await app.tap('找不到')
  expect(lastSite('getGoodsList')).toBe('hz')
})

test('an entry of the history is searched as a goods number if that is chosen now', async () => {
  const app = await openSearch()
  await app.type(FIELD, 'A12', { enter: true })
  await app.back()
  // An entry keeps its text and site, but not whether it was a keyword or a goods number, so the
  // choice made now decides.
  await app.tapInTurn('全部', '货号', '确定', 'A12')
  expect(app.sent('getGoodsList').at(-1)).toMatchObject({ key: '', goods_sn: 'A12' })
})

test('a late reply with the categories of the last site does not replace the menu', async () => {
  // Held before the page opens, so that the pending reply is the one for the first site.
  const release = server.hold('getCateList')
  const app = await openApp('/pages/common/search/goods/goods', { query: { searchkey: '裙' } })
  // As after 25 seconds on a slow network.
  hideAllMasks()
  server.reply('getCateList', [{ id: 9, title: '杭州的分类' }])
  await app.tap('杭州')
  // Only now does the older reply arrive, after the change of site.
  release()
  await app.settle()
  await app.tap('全部分类')
  expect(app.texts('.goods-menu_line')).toEqual(['全部分类', '杭州的分类'])
})

test('a search page for stalls offers no goods, and for an unknown site the current one is searched', async () => {
  const app = await openSearch({ type: ONLY_STALLS })
  expect(app.text()).not.toMatch(/ID查询|全部/)
  await app.type('搜索档口名称', '衣', { enter: true })
  expect(app.sent('getShopList')).toMatchObject([{ key: '衣' }])
  await openApp('/pages/common/search/shop/shop', { query: { site: 999 } })
  expect(lastSite('getShopList')).toBe('www')
})

test('the search by picture needs a login on the search page, but not on the page with its results', async () => {
  let app = await openApp('/pages/common/search/search', { query: { image: 1 }, user: false })
  expect(app.top().route).toContain('login')
  app = await openApp('/pages/common/search/image/image', { user: false })
  await app.tap('淘宝')
  expect(server.requests('').filter(({ path }) => path.includes('soutu'))).toEqual([])
  await app.tap('更换图片')
  await choosePhotos()
  expect(app.toast()).toBe('获取图片失败！')
})

// A stored `'2'` counts as 2; a missing mode, 0 and `'x'` all fall back to 3.
test.each([
  [undefined, 3],
  ['2', 2],
  [0, 3],
  ['x', 3],
])(
  'with the stored mode %j the search sends %i; a new mode is stored, and both platforms get the site',
  async (mode, crop) => {
    server.reply('searchMvrGoodsV2', [], Infinity)
    const app = await openApp('/pages/common/search/image/image', {
      // Without a mode nothing is stored, so the first case runs with the key absent.
      before: () => (mode !== undefined && storage.set(MODE, mode), withPicture()),
    })
    expect(app.sent('searchMvrGoodsV2')).toEqual([{ img_base64: 'abc', page: 1, limit: 60, crop }])
    await app.tapInTurn('正常', '杭州', '淘宝')
    expect(storage.get(MODE)).toBe(1)
    expect(lastSite('searchTbGoods')).toBe('hz')
    expect(app.text()).not.toContain('杭州')
  },
)
