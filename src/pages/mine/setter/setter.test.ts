// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { $user } from '@/project/user'
import { logIn, openApp, server } from '@/testing/app'

const ROUTE = 'pages/mine/setter/setter'

/**
 * Leaves the page open without a login: the logout happens while another page covers it, which
 * stays on top and shows no toast.
 */
async function logOutUnderAnotherPage() {
  const app = await openApp(`/${ROUTE}`)
  await app.tap('关于我们')
  await $user.logout()
  await app.settle()
  expect([app.top().route, app.toasts()]).toEqual(['pages/mine/setter/about/about', []])
  await app.back()
  return app
}

test('a second logout closes the page, even if the server refuses it', async () => {
  const app = await logOutUnderAnotherPage()
  await logIn()
  // The refusal must not keep the user logged in: the status still becomes 0 and the toast reports
  // the logout.
  server.refuse('logout', { msg: '系统繁忙' })
  await app.tap('退出登录')
  await app.answer('确认退出')
  expect([$user.loginStatus(), app.toast(), app.isMasked()]).toEqual([0, '账号已退出', false])
  expect(app.routes()).not.toContain(ROUTE)
})

test('without a login the page closes, and no mask remains', async () => {
  const app = await logOutUnderAnotherPage()
  // Unlike in the test above, nobody has logged in again, so the button is tapped without a
  // session.
  await app.tap('退出登录')
  await app.answer('确认退出')
  expect(app.routes()).not.toContain(ROUTE)
  expect(app.isMasked()).toBe(false)
})
