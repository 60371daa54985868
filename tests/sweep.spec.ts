/**
 * Opens every page, logged in: as it is, and with every call failing. What a page needs for that stands in samples/.
 * `-g pages/order/` takes some routes only. SWEEP_PICTURES names a folder for a picture of each screen, SWEEP_WIDTH
 * another width of the phone.
 */
import { join } from 'node:path'
import type { JSHandle, Page } from '@playwright/test'
import { expect, startLoggedIn, test } from './fixtures'
import { atRest, launch, setFate, watchCalls, type Fate } from './sweep/calls'
import { samplesWithoutPage, visits, type Sample, type SampleQuery, type Services } from './sweep/samples'

const { SWEEP_PICTURES, SWEEP_WIDTH } = process.env
const HOME = 'pages/tabbar/home/home'
const LEAKED_VALUE = /.{0,20}(undefined|NaN|\[object Object\]).{0,20}/
const FAILURE_PANEL = /当前页面数据不见了|服务器错误，程序小哥|网络好像不太给力|登录失败，请重新登录/

test.describe.configure({ mode: 'parallel' })
test.use({
  viewport: { width: Number(SWEEP_WIDTH) || 390, height: 844 },
  contextOptions: { reducedMotion: 'reduce' },
})

const servicesOf = (page: Page): Promise<JSHandle<Services>> =>
  page.evaluateHandle(() => {
    const root = document.querySelector('#app') as unknown as {
      __vue_app__: { config: { globalProperties: Services } }
    }
    return root.__vue_app__.config.globalProperties
  })

/** As another page would open it: an address can't open an overlay, and a launch drops hand-over records. */
async function open(page: Page, route: string, query: SampleQuery = {}) {
  const services = await servicesOf(page)
  await services.evaluate(
    ({ $app }, [url, query]) => void ($app.navigateTo as (...values: unknown[]) => unknown)({ url }, query),
    [`/${route}`, query],
  )
  await atRest(page)
}

async function visit(page: Page, route: string, { query, prepare }: Sample, fate: Fate) {
  if (route === HOME || route === 'pages/index/index') return launch(page, fate)
  // A tab page lives as long as the app.
  if (route.startsWith('pages/tabbar/')) await launch(page, 'bare home')
  else {
    await setFate(page, 'bare home')
    await open(page, HOME)
  }
  await setFate(page, 'answered')
  const prepared = prepare && (await (await servicesOf(page)).evaluate(prepare))
  if (SWEEP_PICTURES) await expect(page.locator('.ph-notice__toast.ph-notice--shown')).toHaveCount(0)
  await setFate(page, fate)
  await open(page, route, { ...query, ...prepared })
}

/** What can be read on the screen, fields and the toast included. */
const shownText = (page: Page) =>
  page.evaluate(() => {
    const fields = [...document.querySelectorAll<HTMLInputElement>('.page:not([inert]) :is(input, textarea)')]
    return [document.body.innerText, ...fields.map((field) => field.value || field.placeholder)].join('\n')
  })

async function savePicture(page: Page, folder: string, name: string) {
  await page
    .waitForFunction(
      () =>
        [...document.querySelectorAll<HTMLImageElement>('.page:not([inert]) img')].every(
          (picture) =>
            picture.complete || !picture.offsetParent || picture.getBoundingClientRect().top > innerHeight,
        ),
      undefined,
      { timeout: 3000 },
    )
    .catch(() => {}) // a picture that is late shows as such
  const file = [name.replace('pages/', ''), SWEEP_WIDTH].filter(Boolean).join(' ').replace(/[/ ]/g, '_')
  await page.screenshot({ path: join(folder, `${file}.png`), animations: 'disabled' })
}

for (const { route, sample, name } of visits)
  test(name, async ({ page, server }) => {
    const faults: string[] = []
    page.on('pageerror', (error) => faults.push(error.stack || error.message))
    page.on('console', (line) => {
      const isFault = line.type() === 'error' || line.text().startsWith('[Vue warn]')
      // The browser's own word on a picture or a connection is not the app's fault.
      if (isFault && !/^Failed to load resource|WebSocket|^\[vite\]/.test(line.text()))
        faults.push(line.text())
    })
    await startLoggedIn(page, server, sample.user)
    await watchCalls(page)
    await launch(page, 'bare home')

    // Failing first, while nothing is cached.
    for (const failing of [true, false])
      await test.step(failing ? 'with every call failing' : 'as it is', async () => {
        await visit(page, route, sample, failing ? 'failing' : 'answered')
        await expect.soft(page.locator('.ph-notice--blocking'), 'a mask that stays').toHaveCount(0)
        if (SWEEP_PICTURES) await savePicture(page, SWEEP_PICTURES, failing ? `${name} failing` : name)

        const text = await shownText(page)
        expect.soft(LEAKED_VALUE.exec(text)?.[0], 'a value that is no text').toBeUndefined()
        expect.soft(await page.locator('.page-broken, .zr-rows__broken').count(), 'broken parts').toBe(0)
        expect.soft(faults.splice(0), 'errors').toEqual([])
        if (failing) return

        const shown = page.locator(`.page[data-route="${sample.leadsTo ?? route}"]`).last()
        await expect(shown, 'the page itself: does it need a sample?').toBeVisible()
        if (!sample.showsFailure)
          expect
            .soft(FAILURE_PANEL.exec(text)?.[0], 'a failure panel: does it need a sample?')
            .toBeUndefined()
        expect
          .soft(await page.evaluate(() => window.sweptCalls.unknown), 'calls without an answer')
          .toEqual([])
      })
  })

test('every sample has its page', () => expect(samplesWithoutPage).toEqual([]))
