/** Starts the app with a logged-in demo account, and measures how long it takes after a tap. */
import type { Browser, JSHandle, Locator, Page } from '@playwright/test'
import { serveApp, type PlatformServer } from '../../server/serve'
import { startLoggedIn } from '../../tests/fixtures'
import type { SampleQuery, Services } from '../../tests/sweep/samples'
import { CPU_SLOWDOWN, waitForPreparation, withPhone, type Phone, type PhoneOptions } from './phone'

export interface Seller extends Phone {
  server: PlatformServer
  /** The page on top. */
  top: Locator
  services: JSHandle<Services>
  /** Opens a page through `$app`, and waits for the element `content`. */
  open(route: string, content: string, query?: SampleQuery): Promise<void>
  back(): Promise<void>
}

export const TOP = '.page:not([inert])'

/** Starts a new server and the app, and calls `use` when the home tab is loaded and likely pages are prepared. */
export async function withSeller<T>(
  browser: Browser,
  app: string,
  use: (seller: Seller) => Promise<T>,
  { cpuSlowdown = CPU_SLOWDOWN, ...options }: PhoneOptions = {},
): Promise<T> {
  const { port, server, close } = await serveApp(0, app)
  const address = `http://127.0.0.1:${port}`

  async function start(phone: Phone): Promise<T> {
    const { page, devtools } = phone
    await startLoggedIn(page, { ...server, address })
    await page.goto(address)
    await page.locator('.main-notice').getByRole('button').tap()
    await waitForPreparation(page)
    await devtools.send('Emulation.setCPUThrottlingRate', { rate: cpuSlowdown })
    const services = await page.evaluateHandle(() => {
      const root = document.querySelector('#app') as unknown as {
        __vue_app__: { config: { globalProperties: Services } }
      }
      return root.__vue_app__.config.globalProperties
    })
    return use({
      ...phone,
      server,
      services,
      top: page.locator(TOP).last(),
      async open(route, content, query = {}) {
        await services.evaluate(
          ({ $app }, [url, query]) =>
            void ($app.navigateTo as (...all: unknown[]) => unknown)({ url }, query),
          [`/${route}`, query],
        )
        await page.locator(`[data-route="${route}"]`).locator(content).first().waitFor()
      },
      async back() {
        const closed = await page.locator(TOP).last().elementHandle()
        await page.goBack()
        await closed!.waitForElementState('hidden')
        await closed!.dispose()
      },
    })
  }

  // At full speed until then, to save time.
  return withPhone(browser, start, { ...options, cpuSlowdown: 1 }).finally(close)
}

/** Executed in the page. Clicks at the start of a frame, so that waiting for a frame isn't measured. */
function stopwatch(tapped: Element, watched: string): Promise<number> {
  const read = () => {
    const found = document.querySelectorAll(watched)
    return `${found.length} ${found[0]?.textContent}`
  }
  return new Promise((done) =>
    requestAnimationFrame(() => {
      const [before, start] = [read(), performance.now()]
      let isSameFrame = true
      setTimeout(() => (isSameFrame = false))
      const stop = () => setTimeout(() => done(performance.now() - start))
      new MutationObserver((_, changes) => {
        if (read() === before) return
        changes.disconnect()
        if (isSameFrame) stop()
        else requestAnimationFrame(stop)
      }).observe(document, { childList: true, characterData: true, attributes: true, subtree: true })
      ;(tapped as HTMLElement).click()
    }),
  )
}

/** Time from a tap until the element of the selector `watched` has appeared or changed and is painted, in ms. */
export async function timeTap(page: Page, tapped: Locator, watched: string): Promise<number> {
  // Wait for animations, and until buttons accept taps again.
  await page.waitForTimeout(700)
  return tapped.evaluate(stopwatch, watched)
}

/** Calls `round` several times and returns each of its times as a list. The first call is not counted. */
export async function repeat<Name extends string>(
  count: number,
  round: (index: number) => Promise<Record<Name, number>>,
): Promise<Record<Name, number[]>> {
  const names = Object.keys(await round(0)) as Name[]
  const all: Record<Name, number>[] = []
  for (let index = 1; index <= count; index++) all.push(await round(index))
  return Object.fromEntries(names.map((name) => [name, all.map((times) => times[name])])) as Record<
    Name,
    number[]
  >
}
