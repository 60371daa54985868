// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { appEvents, switchTab } from '@/platform'
import { tabPage } from '@/platform/pages/stack'
import { $user } from '@/project/user'
import { logIn, openApp, server } from '@/testing/app'

/**
 * Has no leading slash, as `tabPage` and `data-route` use it; `switchTab` gets one added.
 */
const CART = 'pages/tabbar/shopCart/shopCart'

/** Without the home tab's checks for updates and notices, which come when it is idle. */
const pageRequests = () =>
  server.requests().filter(({ path }) => !/^\/update\/|orderNotice\/getList$/.test(path))

// Each case gives what happens between rendering and showing, the text then expected, and how many
// times the cart is requested. After a logout that is 0, as there is only the login prompt.
test.each<[string, () => unknown, string, number]>([
  ['nothing happens', () => {}, '酒红,35', 1],
  ['the user logs out', () => $user.logout(), '去登录', 0],
  ['the user logs in again', async () => (await $user.logout(), await logIn()), '酒红,35', 1],
  [
    'another account logs in',
    async () => (await $user.logout(), await logIn('13800138001')),
    '购物车为空',
    1,
  ],
  ['goods are ordered', () => appEvents.emit('cartLinesOrdered', []), '酒红,35', 1],
])('rendered in advance, the cart loads once it is shown, if before that %s', async (_, act, text, loads) => {
  const app = await openApp('/pages/tabbar/home/home', { real: /shopCart/ })
  const before = pageRequests().length
  tabPage(CART)
  await app.settle()
  // Proves that the page really is rendered; otherwise the missing requests below would prove
  // nothing.
  expect(app.wrapper.find(`[data-route="${CART}"] .zr-bottom-bar`).exists()).toBe(true)
  expect(pageRequests().slice(before)).toEqual([])
  await act()
  await app.settle()
  // The event itself must not load the cart either, as it isn't shown yet.
  expect(app.sent('cart/getList')).toEqual([])
  switchTab(`/${CART}`)
  await app.settle()
  expect(app.text()).toContain(text)
  expect(app.sent('cart/getList')).toHaveLength(loads)
  expect(app.isMasked()).toBe(false)
})
