// @vitest-environment jsdom
import { PullRefresh } from 'vant'
import { expect, test } from 'vitest'
import { appEvents } from '@/platform'
import { callForegroundHooks } from '@/platform/pages/hooks'
import { $api } from '@/project/api'
import type { CartGoods, CartLine, CartShop } from '@/project/records/cart'
import { $user } from '@/project/user'
import { logIn, open, openApp, server, type Screen } from '@/testing/app'
import { checkoutOf, totalsOf } from './cartRules'

const CART = '/pages/shopCart/shopCart'
const BOOTS = '酒红,35'
const BAG = '米白,中号'

/**
 * A stall with one line of three pieces at 10.00, so the amount is 30 unless a case changes it.
 * The cast allows for leaving out the other fields.
 */
function shop(line: Partial<CartLine>, goods: Partial<CartGoods> = {}, site = 1): CartShop {
  const sku = [{ id: 1, sku_price: '10.00', count: 3, is_onsale: 1, store_count: 9, ...line }]
  return { site_info: { id: site }, goods_list: [{ goods_is_onsale: 1, ...goods, sku }] } as CartShop
}
const all = () => true

// With discount and surcharge a piece costs 10 × 0.85 + 1 = 9.5, and three cost 28.5. Plain
// floating point would turn 0.1 × 3 into 0.30000000000000004. An unknown price leaves the amount
// undefined without stopping the checkout. In the last case `canCheckOut` stays true, because the
// totals look at the line's own flag, not at that of its goods; `hasOffSale` covers both.
test.each<[string, CartShop, number | undefined, number, boolean, boolean]>([
  ['a line whose price is unknown', shop({ sku_price: '' }), undefined, 1, true, false],
  ['a discount with a surcharge', shop({ goods_discount: 8.5, additional_price: 1 }), 28.5, 1, true, false],
  ['tenths', shop({ sku_price: 0.1, goods_discount: '0.00' }), 0.3, 1, true, false],
  ['a line off sale', shop({ is_onsale: 0 }), 0, 0, false, true],
  ['a line without stock', shop({ store_count: 0 }), 30, 1, true, false],
  ['a line whose count is unknown', shop({ count: undefined }), 0, 1, false, false],
  ['unfinished goods', shop({}, { is_xiugai: -1 }), 30, 1, false, false],
  ['goods off sale', shop({}, { goods_is_onsale: 0 }), 30, 1, true, true],
])('totals and sale state of %s', (_, stall, amount, count, canCheckOut, hasOffSale) => {
  expect(totalsOf([stall], all)).toEqual({ amount, count, canCheckOut })
  expect(checkoutOf([stall], all).hasOffSale).toBe(hasOffSale)
})

test('stalls are grouped by site, in the order of the cart', () => {
  // Site 2 comes first because its first stall does, and the third stall joins it instead of
  // opening another group.
  const { sites } = checkoutOf([shop({}, {}, 2), shop({}, {}, 1), shop({}, {}, 2)], all)
  expect(sites.map(({ site_id, shop_list }) => [site_id, shop_list.length])).toEqual([
    [2, 2],
    [1, 1],
  ])
})

const tick = (app: Screen, label: string) =>
  app.wrapper.find(`[role=checkbox][aria-label="${label}"]`).trigger('click')
const more = (app: Screen) => app.tap('+', { near: BOOTS })
const boxed = (app: Screen) => app.wrapper.find<HTMLInputElement>('.cart-line input').element.value
const storedCount = async () =>
  (await $api.shopCart.loadShopCart({ page: 1 })).rows[0]!.goods_list[0]!.sku[0]!.count

test('of several counts the last is saved, and the checkout waits for it', async () => {
  const app = await openApp(CART)
  await tick(app, BOOTS)
  // The count starts at 1, so the taps ask for 2, 3 and 4. While the request for 2 is held, 4
  // replaces 3, which is therefore never sent.
  const release = server.hold('cart/editNew')
  for (let taps = 0; taps < 3; taps++) await more(app)
  await app.tap('结算(1)')
  // Still on the cart, because the checkout waits for the held request.
  expect(app.top().route).toBe(CART.slice(1))
  release()
  await app.settle()
  expect(app.sent('cart/editNew')).toMatchObject([{ count: 2 }, { count: 4 }])
  expect(await storedCount()).toBe(4)
  expect(app.top().route).toBe('pages/order/submitOrder/submitOrder')
  expect($user.getSubmitOrderContent(8)).toMatchObject([
    { site_code: 'www', shop_list: [{ goods_list: [{ sku: [{ count: 4 }] }] }] },
  ])
})

test.each<[string, (app: Screen) => unknown]>([
  ['refreshes after an order', () => appEvents.emit('cartLinesOrdered', [])],
  ['is pulled down', (app) => app.wrapper.getComponent(PullRefresh).vm.$emit('refresh')],
])('a count that is saved while the cart %s stays', async (_, load) => {
  const app = await openApp(CART)
  const { rows, total } = await $api.shopCart.loadShopCart({ page: 1 })
  server.reply('cart/getList', { total, data: rows })
  // The load is under way while the count is saved, so its rows may still say 1. The cart must
  // load again instead of showing them.
  const release = server.hold('cart/getList')
  await load(app)
  await more(app)
  release()
  await app.settle()
  expect([boxed(app), await storedCount()]).toEqual(['2', 2])
})

test('after a refused change the number box and the total show the old count again', async () => {
  const app = await openApp(CART)
  await tick(app, BOOTS)
  // A refused count never reaches the line itself. Once the entered value is dropped, the box
  // shows the line's 1 again, and the total hasn't moved.
  server.refuse('cart/editNew', { msg: '库存不足' })
  await more(app)
  expect([app.toast(), boxed(app), app.texts('[data-test=total]')]).toEqual([
    '系统:库存不足',
    '1',
    ['￥160.00'],
  ])
})

test('a refused count is replaced by the saved one, even while the number box has the focus', async () => {
  const app = await openApp(CART)
  const input = app.wrapper.find<HTMLInputElement>('.cart-line input')
  // The saved 5 differs from the count at opening, so the box must fall back to the latest
  // accepted value, not to the first one.
  await input.setValue('5')
  await app.settle()
  server.refuse('cart/editNew', { msg: '库存不足' })
  await input.setValue('50')
  await app.settle()
  expect([boxed(app), await storedCount()]).toEqual(['5', 5])
})

test('a further page keeps the total of the ticked lines and unticks "全选"', async () => {
  const { rows } = await (await openApp(CART), $api.shopCart.loadShopCart({ page: 1 }))
  // A total of 2 with one row leaves a further page to load.
  server.reply('cart/getList', { total: 2, data: [rows[0]] })
  const app = await openApp(CART)
  await tick(app, '全选')
  server.reply('cart/getList', { total: 2, data: [rows[1]] })
  await app.reachEnd()
  expect(app.text()).toContain(rows[1]!.shop_name)
  expect(app.texts('[data-test=total]')).toEqual(['￥279.50'])
  // The new stall's lines arrive unticked, so "全选" no longer holds, while the amount is still that
  // of the first stall alone.
  expect(app.wrapper.find('[aria-label=全选]').attributes('aria-checked')).toBe('false')
})

test('goods that are short need a confirmation before the order page opens', async () => {
  const app = await openApp(CART)
  await tick(app, '豆绿,M')
  await app.tap('结算(1)')
  expect(await app.answer('取消')).toContain('’缺货中‘')
  expect($user.getSubmitOrderContent(8)).toBeUndefined()
})

test('goods off sale stop the checkout of everything ticked', async () => {
  // Given a string, `replace` changes the first match only, so one goods record goes off sale
  // while its lines stay on sale. That passes the button's own check and is caught later in the
  // checkout, which has a different message.
  server.distort = (content) =>
    JSON.parse(JSON.stringify(content).replace('"goods_is_onsale":true', '"goods_is_onsale":false')) as object
  const app = await openApp(CART)
  for (const label of [BOOTS, BAG]) await tick(app, label)
  await app.tap('结算(2)')
  expect(app.toast()).toBe('当前选中商品存在已下架或者售罄商品，请重新选择！')
  expect($user.getSubmitOrderContent(8)).toBeUndefined()
})

test.each<[string, (app: Screen) => unknown]>([
  ['from a page', async (app) => (await open('/pages/goods/details/details'), app.back())],
  ['to the app', () => (callForegroundHooks(false), callForegroundHooks(true))],
])('after coming back %s, the lines that still exist stay ticked', async (_, comeBack) => {
  const app = await openApp(CART)
  for (const label of [BOOTS, BAG]) await tick(app, label)
  const { id } = (await $api.shopCart.loadShopCart({ page: 1 })).rows[0]!.goods_list[0]!.sku[0]!
  // Deleted without the page's knowledge, so the cart learns of it from the load on coming back.
  // The tick of the deleted line must go and the other one stay.
  await $api.shopCart.deleteNew({ c_id: [id] })
  await comeBack(app)
  await app.settle()
  expect(app.text()).not.toContain(BOOTS)
  expect(app.texts('.cart-line [aria-checked=true]')).toHaveLength(1)
  expect(app.text()).toContain('结算(1)')
})

test('lines off sale stop the checkout but can be deleted', async () => {
  const app = await openApp(CART)
  await tick(app, '全选')
  await app.tap('结算(6)')
  expect(app.toast()).toBe('当前选中商品存在已下架/售罄商品/未完善商品，请重新选择！')
  await app.tapBarButton()
  await app.tapAgain('删除(6)')
  await app.answer('确定')
  expect(app.text()).toContain('购物车为空')
  // Editing goes on after the deletion. The first tap ends it even though the cart is empty; the
  // second would start it again and is refused.
  await app.tapBarButton()
  await app.tapBarButton()
  expect(app.toast()).toBe('代发车空空的！')
})

test('a visitor is asked to log in, and then sees the cart', async () => {
  const app = await openApp(CART, { user: false })
  expect(app.sent('cart/getList')).toEqual([])
  await app.tap(/登录$/)
  await logIn()
  // Coming back shows the cart page again, and with a user logged in that starts its first load.
  await app.back()
  expect(app.text()).toContain(BOOTS)
})
