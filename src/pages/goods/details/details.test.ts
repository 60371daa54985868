// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { callForegroundHooks } from '@/platform/pages/hooks'
import { $api } from '@/project/api'
import { platformCode } from '@/project/records/platforms'
import type { SubmitSite } from '@/project/records/submitOrder'
import { $user } from '@/project/user'
import { logIn, open, openApp, server, type Screen } from '@/testing/app'

test('open sheets follow the goods when they are loaded again, and close when that fails', async () => {
  const app = await openApp('/pages/goods/details/details', { query: { id: 10001 } })
  await app.tap('产品参数')
  await app.tap('立即代发')
  expect(app.texts('.sku-popup')).toHaveLength(1)
  await logIn()
  expect(app.texts('.sku-popup')).toHaveLength(1)

  server.refuse('getGoodsInfo', { msg: '服务繁忙' })
  await logIn()
  expect(document.querySelectorAll('.zr-sheet')).toHaveLength(0)
  expect(app.text()).toContain('重新刷新')
})

test('only the SKU whose request got no reply needs a confirmation to be added again, also after a failed reload', async () => {
  const app = await openApp('/pages/goods/details/details', { query: { id: 10001 } })
  await app.tap('加入代发车')
  server.lose('cart/addNew')
  await app.tapAgain('加入代发车', { nth: -1 })
  await app.answer('知道了')
  await app.tap('XL')
  await app.tapAgain('加入代发车', { nth: -1 })
  expect([app.dialog(), app.toast()]).toEqual(['', '加入代发车成功！'])
  await app.tap('S')

  server.refuse('getGoodsInfo', { msg: '服务繁忙' })
  await logIn()
  await app.tap('重新刷新')
  await app.tap('加入代发车')
  await app.tapAgain('加入代发车', { nth: -1 })
  expect(app.dialog()).toContain('确定要再次提交吗？')
  expect(app.sent('cart/addNew')).toHaveLength(2)
})

const GOODS = 'getGoodsInfo'
const LOADING = '商品信息加载中，请稍候！'

/** Opens the goods and chooses two pieces of a SKU. */
async function chooseTwo(): Promise<Screen> {
  const app = await openApp('/pages/goods/details/details', { query: { id: 10001 } })
  await app.tap('立即代发')
  await app.tapInTurn('XL', '增加')
  return app
}

/** The user leaves the page and returns to it after so many minutes. By then the goods cost ￥98.70. */
async function returnAfter(
  minutes: number,
  from: 'another app' | 'another page',
  app: Screen,
  replies = 9,
): Promise<void> {
  if (from === 'another app') callForegroundHooks(false)
  else await open('/pages/mine/wallet/wallet')
  const { data } = await server.unwatched(() => $api.goods.loadGoodsDetail({ goods_id: 10001 }))
  const sku_list = data.sku_list.map((sku) => ({ ...sku, price: '98.70', goods_discount: 0, today_lack: '' }))
  server.reply(GOODS, { ...data, price: '98.70', sku_list }, replies)
  const now = Date.now.bind(Date)
  vi.spyOn(Date, 'now').mockImplementation(() => now() + minutes * 60_000)
  if (from === 'another app') callForegroundHooks(true)
  else await app.back()
  await app.settle()
}

/** The SKU handed to the order form. */
function ordered() {
  const sites = $user.getSubmitOrderContent(platformCode.market) as SubmitSite[] | undefined
  return sites?.[0]?.shop_list[0]?.goods_list[0]?.sku[0]
}

test.each(['another app', 'another page'] as const)(
  'who returns from %s after hours keeps his choice, and buys it only at the present price',
  async (from) => {
    const app = await chooseTwo()
    const release = server.hold(GOODS)
    await returnAfter(600, from, app)
    await app.tap('立即代发')
    expect([app.toast(), ordered()]).toEqual([LOADING, undefined])
    release()
    await app.settle()
    expect(app.texts('.sku-popup .prices')[0]).toContain('98.70')
    await app.tapAgain('立即代发')
    expect(ordered()).toMatchObject({ sku_price: '98.70', count: 2, key_name: expect.stringContaining('XL') })
  },
)

test('if the goods could not be loaded again, the next tap tries it', async () => {
  const app = await chooseTwo()
  server.fail(GOODS)
  await returnAfter(600, 'another app', app)
  expect([app.toast(), app.texts('.sku-popup')]).toEqual(['网络不可用', [expect.stringContaining('XL')]])
  await app.tap('立即代发')
  expect([app.toast(), ordered()]).toEqual([LOADING, undefined])
  await app.tapAgain('立即代发')
  expect(ordered()).toMatchObject({ sku_price: '98.70', count: 2 })
})

test('who returns after a minute loads nothing', async () => {
  const app = await chooseTwo()
  await returnAfter(1, 'another app', app)
  expect(app.sent(GOODS)).toHaveLength(1)
})

test('goods that become a favourite while they are loaded again remain one', async () => {
  const app = await openApp('/pages/goods/details/details', { query: { id: 10001 } })
  const release = server.hold(GOODS)
  await returnAfter(600, 'another app', app, 1)
  await app.tap('收藏')
  release()
  await app.settle()
  expect(app.text()).toContain('已收藏')
})

test('with a login that has expired, the buttons of goods with hidden prices open the login', async () => {
  const app = await openApp('/pages/goods/details/details', {
    query: { id: 10014 },
    before: () => server.expireLogins(),
  })
  await app.tap('立即代发')
  expect(app.top().route).toBe('pages/account/login/password')
  await logIn()
  await app.back()
  await app.tap('立即代发')
  expect(app.texts('.sku-popup')).toHaveLength(1)
})

test('the order form shows the title of the goods, not the note of their stall', async () => {
  const { data: goods } = await $api.goods.loadGoodsDetail({ goods_id: 10001 })
  const app = await openApp('/pages/goods/details/details', { query: { id: 10001 }, real: /submitOrder/ })
  await app.tap('立即代发')
  await app.tapInTurn('XL')
  await app.tapAgain('立即代发')
  expect(app.top().route).toBe('pages/order/submitOrder/submitOrder')
  expect(app.text()).toContain(goods.title)
  expect(app.text()).not.toContain(goods.remark)
})

test.each([
  [3, /当季排名 3.*商品/],
  [0, /^(?!.*排名).*商品/],
])('what is shown of a stall of rank %s', async (scope_sort, shown) => {
  const { data: goods } = await $api.goods.loadGoodsDetail({ goods_id: 10001 })
  server.reply(GOODS, { ...goods, shop_info: { ...goods.shop_info, scope_sort } })
  const app = await openApp('/pages/goods/details/details', { query: { id: 10001 } })
  await expect.poll(() => app.texts('.goods-shop .facts')).toEqual([expect.stringMatching(shown)])
})
