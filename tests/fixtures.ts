import { expect, test as base, type Locator, type Page } from '@playwright/test'
import { serveApp, type PlatformServer } from '../server/serve'

interface Fixtures {
  /** A platform server of the test's own, which also serves the built app. */
  server: PlatformServer & { address: string }
}

export const test = base.extend<Fixtures>({
  // eslint-disable-next-line no-empty-pattern -- Playwright reads the fixture's needs from it
  server: async ({}, use) => {
    const { port, server, close } = await serveApp(0)
    await use({ ...server, address: `http://localhost:${port}` })
    close()
  },
  baseURL: async ({ server }, use) => use(server.address),
})

export { expect }

/** The page of this route, once it is on top; those beneath stay in the document. */
export async function opened(page: Page, route: string): Promise<Locator> {
  const found = page.locator(`.page:not([inert])[data-route="${route}"]`)
  await expect(found).toBeVisible()
  return found
}

type Place = readonly [x: number, y: number]

/** A finger's stroke. Wait for what it moves to come to rest: the browser drops a tap that follows at once. */
export async function stroke(page: Page, from: Place, to: Place) {
  const touch = await page.context().newCDPSession(page)
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    touch.send('Input.dispatchTouchEvent', { type, touchPoints })
  const at = (part: number) => ({
    x: from[0] + (to[0] - from[0]) * part,
    y: from[1] + (to[1] - from[1]) * part,
  })
  await send('touchStart', at(0))
  for (let step = 1; step <= 12; step++) await send('touchMove', at(step / 12))
  await send('touchEnd')
  await touch.detach()
}

/** The last toast, which is gone in a moment but keeps its text. */
export const toast = (page: Page): Locator => page.locator('.ph-notice__text')

/** Opens the login page by its address and lets the user in. */
export async function logIn(page: Page, mobile = '13800138000', password = 'a123456') {
  await page.goto('/#/pages/account/login/password')
  const form = await opened(page, 'pages/account/login/password')
  await form.getByPlaceholder('请输入手机号').fill(mobile)
  await form.getByPlaceholder('请输入密码').fill(password)
  await form.getByText('我已阅读并同意').tap()
  await form.getByText('登 录').tap()
  await expect(toast(page)).toHaveText('登录成功！')
}

/** Reads the captcha picture of the page on top, which then has the server send a code and closes. */
export async function passCaptcha(page: Page) {
  const captcha = await opened(page, 'pages/account/messageVerity/messageVerity')
  await expect(captcha.getByAltText('图片验证码')).toBeVisible()
  const shown = await page.request.get('/api/control/captcha')
  const text = captcha.getByPlaceholder('请输入图片验证码')
  await text.fill(await shown.text())
  // The button drops a tap that follows another one too soon.
  await text.press('Enter')
}

/** What the server sends, whatever the code is for. */
export const CODE = '123456'
