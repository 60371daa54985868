import { expect, test as base, type Locator, type Page } from '@playwright/test'
import { serveApp, type PlatformServer } from '../server/serve'
import { waitForTapShield } from './tapShield'

interface Fixtures {
  /** A new stand-in server for each test, which also serves the built app. */
  server: PlatformServer & { address: string }
}

export const test = base.extend<Fixtures>({
  // eslint-disable-next-line no-empty-pattern -- Playwright requires this parameter to be destructured
  server: async ({}, use) => {
    const { port, server, close } = await serveApp(0)
    await use({ ...server, address: `http://127.0.0.1:${port}` })
    close()
  },
  baseURL: async ({ server }, use) => use(server.address),
  page: async ({ page }, use) => {
    await waitForTapShield(page)
    await use(page)
  },
})

export { expect }

/** Waits until the page of this route is on top and accepts taps. Pages below stay in the document. */
export async function opened(page: Page, route: string): Promise<Locator> {
  const found = page.locator(`.page:not([inert])[data-route="${route}"]`)
  await expect(found).toBeVisible()
  await expect(page.locator('.tap-shield')).toBeHidden()
  return found
}

/** Opens a page by its address. The first call loads the app, a later one opens the page in the running app. */
export async function openRoute(page: Page, route: string, query: Record<string, string | number> = {}) {
  const pairs = Object.entries(query).map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
  await page.goto(`/#/${route}${pairs.length ? '?' : ''}${pairs.join('&')}`)
  return opened(page, route)
}

/** Starts the app and closes the notice over the home tab, which appears when its picture has loaded. */
export async function openHome(page: Page): Promise<Locator> {
  await page.goto('/')
  const home = await opened(page, 'pages/tabbar/home/home')
  await home.getByLabel('关闭').tap()
  return home
}

/** Taps a tab of the tab bar and returns its page. */
export async function tapTab(page: Page, name: string): Promise<Locator> {
  const tab = page.locator('.tab-bar').getByRole('button', { name })
  await tab.tap()
  await expect(tab).toHaveAttribute('aria-current', 'page')
  return page.locator('.page-tab:not([inert]):visible')
}

/** Taps a button of the front dialog, which has to contain `text`, and waits until the dialog has closed. */
export async function answerDialog(page: Page, button = '确定', text: string | RegExp = '') {
  const dialog = page.locator('.ph-alert__box, .page:not([inert]) .zr-box:visible').last()
  await expect(dialog).toContainText(text)
  // Remember this element: another dialog may open immediately afterwards.
  const answered = await dialog.elementHandle()
  await dialog.getByRole('button', { name: button, exact: true }).tap()
  await answered?.waitForElementState('hidden')
}

/** The sheet with this title, after its opening animation: before that, a tap could hit another row. */
export const sheetOf = (page: Page, title: string): Locator =>
  page.locator('.zr-sheet:visible:not([class*=enter-active])', {
    has: page.getByRole('heading', { name: title, exact: true }),
  })

/** Taps `opener`, which opens the file chooser, and chooses the JPEG in `buffer`, or else a small PNG of the app. */
export async function choosePhoto(page: Page, opener: Locator, buffer?: Buffer) {
  const chooser = page.waitForEvent('filechooser')
  await opener.tap()
  const photo = buffer ? { name: 'photo.jpg', mimeType: 'image/jpeg', buffer } : 'public/static/empty/car.png'
  await (await chooser).setFiles(photo)
}

/** The first amount in a text, in fen and without its sign. */
export const fenOf = (text: string | null): number => Math.round(Number(/[\d.]+/.exec(text ?? '')?.[0]) * 100)

export type Place = readonly [x: number, y: number]

/**
 * Drags a finger across the screen. Wait afterwards until nothing moves any more: the browser ignores a tap that
 * follows immediately.
 */
export async function drag(page: Page, from: Place, to: Place) {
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

/** The centre of an element, after its animation. */
export async function centreOf(target: Locator): Promise<Place> {
  await target.tap({ trial: true })
  const { x, y, width, height } = (await target.boundingBox())!
  return [x + width / 2, y + height / 2]
}

/** Taps the middle of the element, or that height at `x`, with a finger: web views move such a tap to a near button. */
export async function tapWithFinger(page: Page, target: Locator, x?: number) {
  const [middle, y] = await centreOf(target)
  const touch = await page.context().newCDPSession(page)
  const finger = { x: x ?? middle, y, radiusX: 12, radiusY: 12 }
  await touch.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [finger] })
  await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await touch.detach()
}

/** The last toast. Its element keeps the text after the toast has disappeared. */
export const toast = (page: Page): Locator => page.locator('.ph-notice__text')

/** The values that the app stores after a login with the demo account, by their storage keys. */
export async function storedLogin(server: Fixtures['server']): Promise<Record<string, string>> {
  const { control, fetch, address } = server
  const token = control.logIn()
  const ask = async (method: string, path: string) => {
    const reply = await fetch(
      new Request(`${address}/platform/newapi/user/${path}`, { method, headers: { token } }),
    )
    return ((await reply.json()) as { data: unknown }).data
  }
  const stored = await control.unwatched(async () => ({
    token,
    user: await ask('POST', 'users/getUserInfo'),
    user_wallet: await ask('GET', 'wallets/getAccountBalance'),
  }))
  return Object.fromEntries(
    Object.entries(stored).map(([name, value]) => [`storageKey__Tolvo_${name}`, JSON.stringify(value)]),
  )
}

/** Call before the app is loaded. It then starts with a stored login of the demo account. */
export async function startLoggedIn(page: Page, server: Fixtures['server']) {
  const stored = await storedLogin(server)
  await page.addInitScript(
    ([origin, stored]) => {
      // Only once, so that the user stays logged out if a test logs out and reloads.
      if (location.origin !== origin || sessionStorage.hasLoggedIn) return
      sessionStorage.hasLoggedIn = true
      for (const [key, value] of Object.entries(stored)) localStorage.setItem(key, value)
    },
    [server.address, stored] as const,
  )
}

/** The balance of the demo account on the server, in fen. */
export async function balanceOf({ control, fetch, address }: Fixtures['server']): Promise<number> {
  const url = `${address}/platform/newapi/user/wallets/getAccountBalance`
  const reply = await fetch(new Request(url, { headers: { token: control.logIn() } }))
  const { data } = (await reply.json()) as { data: { accountBalance: number } }
  return Math.round(data.accountBalance * 100)
}

/** Opens the login page by its address and logs in. */
export async function logIn(page: Page, mobile = '13800138000') {
  await page.goto('/#/pages/account/login/password')
  const form = await opened(page, 'pages/account/login/password')
  await form.getByPlaceholder('请输入手机号').fill(mobile)
  await form.getByPlaceholder('请输入密码').fill('a123456')
  await form.getByText('我已阅读并同意').tap()
  await form.getByText('登 录').tap()
  await expect(toast(page)).toHaveText('登录成功！')
}

/** Fills in the captcha page. It then requests a verification code and closes. */
export async function passCaptcha(page: Page) {
  const captcha = await opened(page, 'pages/account/messageVerity/messageVerity')
  await expect(captcha.getByAltText('图片验证码')).toBeVisible()
  const shown = await page.request.get('/api/control/captcha')
  const text = captcha.getByPlaceholder('请输入图片验证码')
  await text.fill(await shown.text())
  // With the keyboard: the button ignores a tap that follows the last one too soon.
  await text.press('Enter')
}

/** The server sends this verification code for every purpose. */
export const CODE = '123456'
