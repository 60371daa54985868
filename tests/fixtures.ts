import { expect, test as base, type Locator, type Page } from '@playwright/test'
import { serveApp, type PlatformServer } from '../server/serve'
import { tapUnhurried } from './unhurried'

interface Fixtures {
  /** A platform server of the test's own, which also serves the built app. */
  server: PlatformServer & { address: string }
}

export const test = base.extend<Fixtures>({
  // eslint-disable-next-line no-empty-pattern -- Playwright reads the fixture's needs from it
  server: async ({}, use) => {
    const { port, server, close } = await serveApp(0)
    await use({ ...server, address: `http://127.0.0.1:${port}` })
    close()
  },
  baseURL: async ({ server }, use) => use(server.address),
  page: async ({ page }, use) => {
    await tapUnhurried(page)
    await use(page)
  },
})

export { expect }

/** The page of this route, once it is on top and takes taps; those beneath stay in the document. */
export async function opened(page: Page, route: string): Promise<Locator> {
  const found = page.locator(`.page:not([inert])[data-route="${route}"]`)
  await expect(found).toBeVisible()
  await expect(page.locator('.tap-shield')).toBeHidden()
  return found
}

/** By its address: the first call loads the app, a later one opens the page in the running app. */
export async function openRoute(page: Page, route: string, query: Record<string, string | number> = {}) {
  const pairs = Object.entries(query).map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
  await page.goto(`/#/${route}${pairs.length ? '?' : ''}${pairs.join('&')}`)
  return opened(page, route)
}

/** Starts the app and closes the notice that opens over the home tab as soon as its picture has come. */
export async function openHome(page: Page): Promise<Locator> {
  await page.goto('/')
  const home = await opened(page, 'pages/tabbar/home/home')
  await home.getByLabel('关闭').tap()
  return home
}

/** Taps a tab of the tab bar and gives its page. */
export async function tapTab(page: Page, name: string): Promise<Locator> {
  const tab = page.locator('.tab-bar').getByRole('button', { name })
  await tab.tap()
  await expect(tab).toHaveAttribute('aria-current', 'page')
  return page.locator('.page-tab:not([inert]):visible')
}

/** Taps a button of the dialog in front, which has to say `text`, and waits until it has gone. */
export async function answerDialog(page: Page, button = '确定', text: string | RegExp = '') {
  const dialog = page.locator('.ph-alert__box, .page:not([inert]) .zr-box:visible').last()
  await expect(dialog).toContainText(text)
  // The next dialog may follow at once.
  const answered = await dialog.elementHandle()
  await dialog.getByRole('button', { name: button, exact: true }).tap()
  await answered?.waitForElementState('hidden')
}

/** The sheet with this title, once it has slid in: a tap that is aimed earlier may land on another row. */
export const sheetOf = (page: Page, title: string): Locator =>
  page.locator('.zr-sheet:visible:not([class*=enter-active])', {
    has: page.getByRole('heading', { name: title, exact: true }),
  })

/** Taps what opens the phone's picture chooser and picks this JPEG, or else a small picture of the app's own. */
export async function choosePhoto(page: Page, opener: Locator, buffer?: Buffer) {
  const chooser = page.waitForEvent('filechooser')
  await opener.tap()
  const photo = buffer ? { name: 'photo.jpg', mimeType: 'image/jpeg', buffer } : 'public/static/empty/car.png'
  await (await chooser).setFiles(photo)
}

/** The first amount in a text, in fen and without its sign. */
export const fenOf = (text: string | null): number => Math.round(Number(/[\d.]+/.exec(text ?? '')?.[0]) * 100)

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

/** What the app has kept of a login of this demo account, by its keys. */
export async function keptLogin(
  { control, fetch, address }: Fixtures['server'],
  mobile?: string,
): Promise<Record<string, string>> {
  const token = control.logIn(mobile)
  const ask = async (method: string, path: string) => {
    const reply = await fetch(
      new Request(`${address}/platform/newapi/user/${path}`, { method, headers: { token } }),
    )
    return ((await reply.json()) as { data: unknown }).data
  }
  const kept = await control.unwatched(async () => ({
    token,
    user: await ask('POST', 'users/getUserInfo'),
    user_wallet: await ask('GET', 'wallets/getAccountBalance'),
  }))
  return Object.fromEntries(
    Object.entries(kept).map(([name, value]) => [`storageKey__Tolvo_${name}`, JSON.stringify(value)]),
  )
}

/** Before the app is first loaded: the phone holds the login of this demo account, as on any day but the first. */
export async function startLoggedIn(page: Page, server: Fixtures['server'], mobile?: string) {
  const kept = await keptLogin(server, mobile)
  await page.addInitScript(
    ([origin, kept]) => {
      // Once: a logout has to outlast a reload.
      if (location.origin !== origin || sessionStorage.hasLoggedIn) return
      sessionStorage.hasLoggedIn = true
      for (const [key, value] of Object.entries(kept)) localStorage.setItem(key, value)
    },
    [server.address, kept] as const,
  )
}

/** What the server holds in the demo account's wallet, in fen. */
export async function balanceOf({ control, fetch, address }: Fixtures['server']): Promise<number> {
  const url = `${address}/platform/newapi/user/wallets/getAccountBalance`
  const reply = await fetch(new Request(url, { headers: { token: control.logIn() } }))
  const { data } = (await reply.json()) as { data: { accountBalance: number } }
  return Math.round(data.accountBalance * 100)
}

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
