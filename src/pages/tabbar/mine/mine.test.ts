// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { $user } from '@/project/user'
import { openApp, server } from '@/testing/app'
import { allowsLease, serviceMenu, toolMenu } from './menus'

const MINE = '/pages/tabbar/mine/mine'
/**
 * The expected lists have to name their entries in this order, because filtering keeps it and
 * `toEqual` compares position by position.
 */
const conditional = ['吊牌管理', '档口优惠', '我的工厂', '招聘招租']
const phone = { platform: 'android', brand: 'Xiaomi' }

// The discount setting comes once as the number 0 and once as the string '1', since both types
// have to be understood. The last case differs from the first only in the brand.
test.each([
  [undefined, phone, []],
  [{ site_code: 'hqb' }, phone, ['吊牌管理', '我的工厂', '招聘招租']],
  [{ site_code: 'www', site_config: { goods_user_discount: 0 } }, phone, ['档口优惠']],
  [{ site_code: 'www', site_config: { goods_user_discount: '1' } }, phone, []],
  [undefined, { ...phone, brand: 'Huawei' }, ['招聘招租']],
])('site %j on %j hides %j', (site, device, hidden) => {
  const texts = [...toolMenu(site), ...serviceMenu(site, undefined, allowsLease(device))].map(
    ({ text }) => text,
  )
  expect(conditional.filter((text) => !texts.includes(text))).toEqual(hidden)
})

test('without a login no counts are loaded, and entries open the login page', async () => {
  const app = await openApp(MINE, { user: false })
  expect(app.text()).toContain('￥ --')
  expect(app.sent('getMyOrderDeliverNum')).toEqual([])
  await app.tap('待发货')
  expect(app.top().route).toContain('login/password')
})

// The 1200 arrives as a string and is shown capped as '999+', while the 0 for `saletask` gets no
// badge.
test('badges show the counts, and disappear at a logout', async () => {
  server.reply('getReturnTj', { reflist: '1200', saletask: 0 })
  const app = await openApp(MINE)
  expect(app.texts('.van-badge')).toEqual(['6', '72', '999+'])
  expect($user.loadOrderMenus()).not.toEqual([])
  expect(app.text()).toContain('货品状态')
  await $user.logout()
  await app.settle()
  expect(app.text()).toContain('未登录')
  expect(app.text()).not.toContain('货品状态')
  expect(app.texts('.van-badge')).toEqual([])
})

// Exactly one open route may contain 'wallet', and it has to be the one with 'recarg'. If the tap
// also reached the card around the button, a second route would be left over.
test('a button of the wallet card opens its own page, but not the wallet', async () => {
  const app = await openApp(MINE)
  await app.tap('充值')
  expect(app.routes().filter((route) => route.includes('wallet'))).toEqual([
    expect.stringContaining('recarg'),
  ])
})
