/**
 * Opens every page after a login, first with all requests failing, then normally. samples/ has the queries and records
 * that pages need. `-g pages/order/` selects routes. SWEEP_PICTURES is a folder for screenshots, SWEEP_WIDTH another
 * screen width.
 */
import { join } from 'node:path'
import type { JSHandle, Page } from '@playwright/test'
import { expect, startLoggedIn, test } from './fixtures'
import { launch, setCallMode, waitUntilIdle, watchCalls, type CallMode } from './sweep/calls'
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

/** Opens a page through `$app`. By address, dialog pages can't open, and loading the app deletes hand-over records. */
async function open(page: Page, route: string, query: SampleQuery = {}) {
  const services = await servicesOf(page)
  await services.evaluate(
    ({ $app }, [url, query]) => void ($app.navigateTo as (...values: unknown[]) => unknown)({ url }, query),
    [`/${route}`, query],
  )
  await waitUntilIdle(page)
}

async function visit(page: Page, route: string, { query, prepare }: Sample, mode: CallMode) {
  if (route === HOME || route === 'pages/index/index') return launch(page, mode)
  // A tab page is never closed, so load the app again.
  if (route.startsWith('pages/tabbar/')) await launch(page, 'bare home')
  else {
    await setCallMode(page, 'bare home')
    await open(page, HOME)
  }
  await setCallMode(page, 'answered')
  const prepared = prepare && (await (await servicesOf(page)).evaluate(prepare))
  if (SWEEP_PICTURES) await expect(page.locator('.ph-notice__toast.ph-notice--shown')).toHaveCount(0)
  await setCallMode(page, mode)
  await open(page, route, { ...query, ...prepared })
}

/** All text on the screen, with the content of fields and the toast. */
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
    .catch(() => {}) // take the screenshot without pictures that load too slowly
  const file = [name.replace('pages/', ''), SWEEP_WIDTH].filter(Boolean).join(' ').replace(/[/ ]/g, '_')
  await page.screenshot({ path: join(folder, `${file}.png`), animations: 'disabled' })
}

for (const { route, sample, name } of visits)
  test(name, async ({ page, server }) => {
    const errors: string[] = []
    page.on('pageerror', (error) => errors.push(error.stack || error.message))
    page.on('console', (line) => {
      const isError = line.type() === 'error' || line.text().startsWith('[Vue warn]')
      // Ignore the browser's own messages about pictures and connections.
      if (isError && !/^Failed to load resource|WebSocket|^\[vite\]/.test(line.text()))
        errors.push(line.text())
    })
    await startLoggedIn(page, server)
    await watchCalls(page)
    await launch(page, 'bare home')

    // Failing requests first, while nothing is cached.
    for (const failing of [true, false])
      await test.step(failing ? 'with failing requests' : 'with data', async () => {
        await visit(page, route, sample, failing ? 'failing' : 'answered')
        await expect.soft(page.locator('.ph-notice--blocking'), 'a mask that remains').toHaveCount(0)
        if (SWEEP_PICTURES) await savePicture(page, SWEEP_PICTURES, failing ? `${name} failing` : name)

        const text = await shownText(page)
        expect.soft(LEAKED_VALUE.exec(text)?.[0], 'a value that is not a text').toBeUndefined()
        expect.soft(await page.locator('.page-broken, .zr-rows__broken').count(), 'broken parts').toBe(0)
        expect.soft(errors.splice(0), 'errors').toEqual([])
        if (failing) return

        const shown = page.locator(`.page[data-route="${sample.redirectsTo ?? route}"]`).last()
        await expect(shown, 'the page itself: does it need a sample?').toBeVisible()
        expect.soft(FAILURE_PANEL.exec(text)?.[0], 'a failure panel: does it need a sample?').toBeUndefined()
        expect
          .soft(await page.evaluate(() => window.sweptCalls.unknown), 'paths that the server lacks')
          .toEqual([])
      })
  })

test('every sample has its page', () => expect(samplesWithoutPage).toEqual([]))
