// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { switchTab } from '@/platform'
import { $user } from '@/project/user'
import { launchApp, logIn, open, openApp, server, type Screen } from '@/testing/app'
import { balance } from '@/testing/demo'

const HOME = 'pages/tabbar/home/home'
const LOGIN = 'pages/account/login/password'
const OTHER = '13800138001'
const real = /login|tabbar/

const openLogin = async (app: Screen) => {
  $user.goLogin()
  await app.settle()
}

test.each<[string, string, Parameters<typeof openApp>[1], string, string, string]>([
  [
    'a refund request',
    '/pages/order/applyRefund/applyRefund',
    { query: { id: '861204573920181011' } },
    '填写退款备注(选填)',
    '确认申请',
    'refund/save',
  ],
  [
    'a stock-in form',
    '/pages/mine/cloudWarehouse/applyStockIn/edit/edit',
    { query: { type: 1, id: 7107, site: 'www' } },
    '输入单号',
    '提交申请',
    'EntryApply/edit',
  ],
])(
  '%s keeps what was typed while its user logs in again, and the same tap sends it',
  async (_, route, options, field, button, call) => {
    const app = await openApp(route as never, { ...options, real })
    await app.type(field, 'A1')
    server.expireLogins()
    await app.tap(button)
    expect([app.top().route, $user.loginStatus()]).toEqual([LOGIN, 0])

    await logIn()
    expect(app.top().route).toBe(route.slice(1))
    expect((await app.field(field)).value).toBe('A1')
    await app.tapAgain(button)
    const [refused, sent] = app.sent(call)
    expect(sent).toEqual(refused)
  },
)

test('a refund page whose amount needed a login loads it after the login', async () => {
  const app = await openApp('/pages/order/applyRefund/applyRefund', {
    query: { id: '861204573920181011' },
    real,
  })
  server.expireLogins()
  await app.tap('减少', { nth: 0 })
  expect(app.top().route).toBe(LOGIN)
  await logIn()
  await app.tap('确认申请')
  await app.tapAgain('确认申请')
  expect(app.sent('refund/save')).toMatchObject([{ items: [{ refund_product_count: 1 }, {}] }])
})

test('a login with another account closes the pages of the last one, also after a logout or a restart', async () => {
  const app = await openApp('/pages/order/list/list', { real })
  await open('/pages/mine/wallet/record/record')
  await $user.saveSubmitOrderContent([{ id: 1 }], 0)
  await $user.logout()
  await openLogin(app)
  await logIn()
  expect(app.routes()).toHaveLength(3)
  expect($user.getSubmitOrderContent(0)).toHaveLength(1)

  await $user.logout()
  const restarted = await launchApp({ real })
  await open('/pages/goods/details/details', { query: { id: 10001 } })
  await openLogin(restarted)
  await logIn(OTHER)
  expect(restarted.routes()).toEqual([HOME])
  expect(restarted.toast()).toBe('登录成功！')
  expect($user.getSubmitOrderContent(0)).toBeUndefined()
})

test('the first login closes no pages', async () => {
  const app = await openApp('/pages/goods/details/details', { query: { id: 10001 }, user: false, real })
  await openLogin(app)
  await logIn()
  expect(app.routes()).toEqual([HOME, 'pages/goods/details/details'])
})

test('every list that needs a login loads after it', async () => {
  const app = await openApp('/pages/mine/wallet/record/record', {
    before: () => server.expireLogins(),
    real,
  })
  await vi.waitFor(() => expect(app.sent('getDetails')).toHaveLength(5))
  await app.settle()
  expect(app.texts('.zr-empty').length).toBe(5)

  await app.tap('去登录', { nth: 0 })
  expect(app.top().route).toBe(LOGIN)
  await logIn()
  expect(app.texts('.zr-empty')).toEqual([])
  expect(app.sent('getDetails')).toHaveLength(10)
})

test('a goods list loads once more after the login, now with prices', async () => {
  const app = await openApp('/pages/goods/list/list', { user: false, real: /login/ })
  expect(app.text()).toContain('登录后查看')
  await openLogin(app)
  await logIn()
  expect(app.text()).not.toContain('登录后查看')
  expect(app.sent('v1/getGoodsList')).toHaveLength(2)

  await $user.logout()
  await openLogin(app)
  await logIn()
  expect(app.sent('v1/getGoodsList')).toHaveLength(2)
})

test('a goods list that was loaded after the login had expired loads once more after the new login', async () => {
  const app = await openApp('/pages/goods/list/list', { before: () => server.expireLogins(), real: /login/ })
  expect([app.text().includes('登录后查看'), $user.loginStatus()]).toEqual([true, 1])
  await open('/pages/goods/details/details', { query: { id: 10001 } })
  await $user.reloadUserAccountInfo()
  await openLogin(app)
  await logIn()
  await app.back()
  expect(app.text()).not.toContain('登录后查看')
  expect(app.sent('v1/getGoodsList')).toHaveLength(2)
})

test.each([
  ['/pages/mine/upload/record/record', 'getUpList'],
  ['/pages/mine/collectGoods/collectGoods', 'getCollectGoodsList'],
  ['/pages/e-commerce/returnStocking/returnStocking', 'PickingGoods/getListGroup'],
] as const)('%s keeps its ticks when it loads again after a new login', async (route, call) => {
  const app = await openApp(route, { query: { platform: 1, type: 1 }, real })
  if (route.includes('collectGoods')) await app.tapBarButton()
  const box = () => app.wrapper.get('.zr-list__box [role=checkbox]')
  await box().trigger('click')
  server.expireLogins()
  await $user.reloadUserAccountInfo()
  await openLogin(app)
  await logIn()
  expect([app.sent(call).length, box().attributes('aria-checked')]).toEqual([2, 'true'])
})

test('a login during the request for a logout shows only the data of the new account', async () => {
  const app = await openApp('/pages/tabbar/mine/mine', { real })
  expect(app.texts('[data-test=balance]')).toEqual(['￥ 1286.50'])
  const release = server.hold('users/logout')
  void $user.logout()
  await app.settle()
  expect(app.text()).toContain('未登录')

  await logIn(OTHER)
  release()
  await app.settle()
  expect(app.text()).toContain('新来的小林')
  expect(app.text()).not.toContain('1286.50')
  expect(await balance()).not.toBe(1286.5)
})

test('a page that the account may not use reloads after the account was loaded again, also if that failed', async () => {
  const app = await openApp('/pages/mine/wallet/recarg/recarg', { user: OTHER })
  server.fail('getUserInfo')
  await app.tap('重新刷新')
  expect(app.toasts()).toEqual(['账号还未激活！', '账号还未激活！'])

  server.reply('getUserInfo', { ...$user.getUser(), isActivatedAccount: 1 })
  await app.tapAgain('重新刷新')
  expect(app.text()).toContain('确定充值')
})

test('after a login with another account the tabs load its prices and cart once', async () => {
  const app = await openApp('/pages/tabbar/home/home', { real: /tabbar/ })
  const asked = () => ['getTjGoodsList', 'cart/getList'].map((call) => app.sent(call).length)
  switchTab('/pages/tabbar/shopCart/shopCart')
  await app.settle()
  expect(asked()).toEqual([1, 1])
  await $user.logout()
  await openLogin(app)
  await logIn(OTHER)
  expect(asked()).toEqual([1, 2])
  switchTab('/pages/tabbar/home/home')
  await app.settle()
  expect(asked()).toEqual([2, 2])
})
