// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { storage } from '@/platform'
import { openApp, server } from '@/testing/app'
import { serviceRows, serviceText } from './shopTexts'

const real = /pages\/shop\/details/
const query = { id: 1001 }
const shop = { id: 1001, shop_name: '米可', is_show_seller_info: 1 }

// Without `seller_service` the line is empty despite the fee of 3, but the drop-shipping row
// remains. A rate of 0 is a term of its own (no returns), not a missing one. Fees of 0 and '0.00'
// add nothing, and `is_hold_open_eye` adds its term at 0, not at 1.
test.each([
  [undefined, 3, '', 1],
  [{ is_hold_refund_rate: 0, print_type: 1 }, 0, '不支持退换货 · 自主打单 · 一件代发', 3],
  [{ is_hold_refund_rate: 100, is_hold_open_eye: 1 }, '0.00', '支持退换货 · 一件代发', 2],
  [
    { is_hold_refund_rate: 30, is_hold_open_eye: 0 },
    2,
    '仅支持30%退货 · 商品开孔不可退 · 需收档口退货费 · 一件代发',
    3,
  ],
])('the terms %j with a fee of %s', (seller_service, refund_additional, line, rows) => {
  expect(serviceText({ seller_service, refund_additional })).toBe(line)
  // The fee has no row of its own: the last case has four parts in its line but three rows.
  expect(serviceRows({ seller_service, refund_additional })).toHaveLength(rows)
})

// 200 is the last rank with the label. 0 and null need a check of their own, because JavaScript
// counts both as below 200.
test.each([
  [200, true],
  [201, false],
  [0, false],
  [null, false],
])('rank %s is recommended: %s', async (scope_sort, shown) => {
  server.reply('getShopInfo', { ...shop, scope_sort })
  const app = await openApp('/pages/shop/details/details', { query })
  // The name proves that the stall has loaded; otherwise a missing label would prove nothing.
  expect(app.text()).toContain('米可')
  expect(app.text().includes('推荐档口')).toBe(shown)
})

test('the order of prices is kept while sorting by something else, and the module overrides the filter', async () => {
  const app = await openApp('/pages/shop/details/details', { query })
  await app.tapInTurn('上新', '上新', '价格', '价格', '默认', '价格')
  // The first request comes from opening the page, and the second tap on 上新 sends none. 价格 starts
  // with the dearest, its second tap turns that round, and 默认 doesn't reset it, so the last tap
  // asks for `priceBYasc` again.
  expect(app.sent('getGoodsList').map(({ sort }) => sort)).toEqual([
    '',
    'create_timeBYdesc',
    'priceBYdesc',
    'priceBYasc',
    '',
    'priceBYasc',
  ])

  // The filter is confirmed with nothing chosen. `is_pass` still goes out as 1, because the
  // module's fields are spread after those of the filter.
  await app.tap('精拍商品')
  await app.tap('筛选')
  await app.tap('确定')
  expect(app.sent('getGoodsList').at(-1)).toMatchObject({ is_pass: '1', is_hot: '' })
  expect(app.sent('getShopInfo')).toHaveLength(1)
})

test('a search opens the goods in its place, the next one updates them, and special characters arrive unchanged', async () => {
  const app = await openApp('/pages/shop/details/details', { query, real })
  await app.tap('搜索本店')
  await app.type('搜索本店', 'a&b=#5%', { enter: true })
  expect(app.sent('getGoodsList').at(-1)).toMatchObject({ key: 'a&b=#5%', goods_sn: '', site_code: 'www' })
  const routes = app.routes()
  expect(routes.join()).not.toContain('search')

  // The second search starts from the goods page and goes by goods number. Equal routes show that
  // no further goods page was opened. The old `key` has to be emptied, or both conditions would
  // apply.
  await app.tap('a&b=#5%')
  await app.tap('全部')
  await app.tap('货号')
  await app.tap('确定')
  await app.tap('搜本店')
  expect(app.routes()).toEqual(routes)
  expect(app.sent('getGoodsList').at(-1)).toMatchObject({ key: '', goods_sn: 'a&b=#5%' })
  expect(app.sent('getShopGoodsCates')).toHaveLength(1)
})

test('a category name with special characters arrives unchanged', async () => {
  server.reply('getShopGoodsCates', [{ id: 1, cate_name: '女装', children: [{ id: 7, cate_name: 'T&恤#' }] }])
  const app = await openApp('/pages/shop/details/category/category', { query, real })
  await app.tap('T&恤#')
  expect(app.top().query).toMatchObject({ cate_name: 'T&恤#' })
  expect(app.sent('getGoodsList')).toMatchObject([{ cat_id: '7', cate_id: '7' }])
})

test('the announcement is plain text, and contacts need a login', async () => {
  server.reply('getShopInfo', { ...shop, announcement: '<b>休息</b>' })
  const app = await openApp('/pages/shop/details/info/info', { query, user: false })
  await app.tap('公告')
  // If the announcement were rendered as HTML, the tags would be missing from the dialog's text.
  expect(await app.answer('确定')).toContain('<b>休息</b>')
  await app.tap('点击查看档口联系方式')
  expect(app.top().route).toContain('login')
  expect(app.sent('getshopContact')).toEqual([])
})

test('only a stall with a position opens the map', async () => {
  server.reply('getShopInfo', shop)
  // A single zero is enough to count as no position: Number('0') is falsy, although `lng` is set.
  server.reply('getshopContact', { id: 1, address: 'A&1', lat: '0', lng: '113.2' })
  const app = await openApp('/pages/shop/details/info/info', { query })
  await app.tap('点击查看档口联系方式')
  await app.tap('档口地址')
  expect(app.toast()).toBe('档口未设置精准定位，请联系客服修改！')
  expect(storage.get('Tolvomrv_shopmap')).toBeUndefined()
})

test('the map opens at the stored position, with an escaped address', async () => {
  // The page reads the position from storage, not from its link, so it must be there before the
  // page opens. The missing `shop_name` becomes an empty value, not the word undefined.
  const app = await openApp('/pages/shop/details/map/map', {
    before: () => storage.set('Tolvomrv_shopmap', { id: 1, address: 'A&1#', lat: '23.1', lng: 113.2 }),
  })
  expect(app.wrapper.get('iframe').attributes('src')).toContain(
    '/old/#/pages/public/map?isWebView=true&shop_name=&address=A%261%23&lat=23.1&lng=113.2',
  )
})

test('when unfollowing is refused, the button and the count stay', async () => {
  server.reply('getShopInfo', { ...shop, col_shop_count: '9', is_colSeller: '1' })
  server.refuse('delColShop', { msg: '稍后再试' })
  const app = await openApp('/pages/shop/details/details', { query })
  await app.tap('已关注')
  expect(app.toast()).toBe('系统:稍后再试')
  expect(app.text()).toMatch(/关注 9 .*已关注/)
})

test('two quick taps request the contact once', async () => {
  server.reply('getShopInfo', shop)
  // The reply is held back so that the second click falls into the first request.
  const release = server.hold('getshopContact')
  const app = await openApp('/pages/shop/details/info/info', { query })
  const button = app.wrapper.get('.shop-info_contact')
  await button.trigger('click')
  await button.trigger('click')
  release()
  await app.settle()
  expect(app.sent('getshopContact')).toHaveLength(1)
  expect(app.text()).toContain('档口电话')
})
