import type { Browser } from '@playwright/test'
import { homeOf } from '../../server/data/home'
import { serveApp } from '../../server/serve'
import { toDocument, type Finished } from './finished'
import { middle, withPhone, type Phone, type Stored } from './phone'

interface Start {
  /** From the address to the last change of the first screen, in ms. */
  time: number
  /** JS and CSS asked for until then, compressed, in KB. */
  size: number
}

/** A browser that has just opened is busy with itself. */
const OPENED_MS = 1000
const STILL_MS = 1500

/** Asks through the developer tools: Playwright's own way brings so much code that the start would take longer. */
async function hasGoods({ devtools }: Phone): Promise<boolean> {
  const expression = 'document.getElementsByClassName("goods-cell").length > 0'
  return (await devtools.send('Runtime.evaluate', { expression })).result.value === true
}

/** Gives the time of the last change, once the screen has been still. The browser sends a picture of every frame. */
async function watchScreen(phone: Phone): Promise<() => Promise<number>> {
  const { page, devtools } = phone
  let picture = ''
  let changed = 0
  devtools.on('Page.screencastFrame', ({ data, metadata, sessionId }) => {
    void devtools.send('Page.screencastFrameAck', { sessionId })
    if (data !== picture) changed = metadata.timestamp! * 1000
    picture = data
  })
  await devtools.send('Page.startScreencast', { format: 'jpeg', quality: 80 })
  return async () => {
    // The goods lie below the first screen, and come last.
    while (!(await hasGoods(phone)) || Date.now() - changed < STILL_MS) await page.waitForTimeout(100)
    await devtools.send('Page.stopScreencast')
    return changed
  }
}

function bytesUntil(time: number): number {
  const files = performance
    .getEntriesByType('resource')
    .filter(({ name, startTime }) => /\.(js|css)$/.test(name) && startTime < time)
  return files.reduce((sum, file) => sum + (file as PerformanceResourceTiming).encodedBodySize, 0)
}

interface StartOptions {
  stored?: Stored
  /** Shown in place of the app. */
  finished?: Finished
}

const start = <T>(
  browser: Browser,
  address: string,
  { stored, finished }: StartOptions,
  use: (phone: Phone, start: Start) => T,
): Promise<T> =>
  withPhone(
    browser,
    async (phone) => {
      const { page, devtools } = phone
      if (finished) {
        devtools.on('Fetch.requestPaused', ({ requestId }) => {
          const body = Buffer.from(toDocument(finished)).toString('base64')
          const responseHeaders = [{ name: 'content-type', value: 'text/html; charset=utf-8' }]
          void devtools.send('Fetch.fulfillRequest', { requestId, responseCode: 200, responseHeaders, body })
        })
        await devtools.send('Fetch.enable', { patterns: [{ urlPattern: address }] })
      }
      await page.waitForTimeout(OPENED_MS)
      const isStill = await watchScreen(phone)
      await page.goto(address, { waitUntil: 'commit' })
      const end = await isStill()
      const time = end - (await page.evaluate(() => performance.timeOrigin))
      return use(phone, { time, size: (await page.evaluate(bytesUntil, time)) / 1000 })
    },
    { stored },
  )

const ROUNDS = 9

/**
 * Starts of the app and of its finished HTML in turn, so that all meet the same machine. A first start has to ask for
 * the markets; a later one knows them, and asks for the whole home at once.
 */
export async function measureStart(browser: Browser, app: string) {
  const { port, server, close } = await serveApp(0, app)
  const address = `http://127.0.0.1:${port}/`
  // The notice of the day would cover the screen.
  const { m_adv_list, ...home } = homeOf('www')
  server.control.reply(
    'getIndexCache',
    { ...home, m_adv_list: { ...m_adv_list, popbox: undefined } },
    Infinity,
  )

  try {
    const stored = await start(browser, address, {}, ({ page }) => page.context().storageState())
    const before = server.control.requests().length
    const finished = await start(browser, address, { stored }, async ({ page }) => ({
      requests: server.control.requests().slice(before),
      html: await page.evaluate(() => document.documentElement.outerHTML),
    }))
    const starts = { first: [] as Start[], later: [] as Start[], finished: [] as Start[] }
    const only = (_: Phone, measured: Start) => measured
    // The first round warms up the server and the browser.
    for (let round = 0; round <= ROUNDS; round++) {
      starts.first[round] = await start(browser, address, {}, only)
      starts.later[round] = await start(browser, address, { stored }, only)
      starts.finished[round] = await start(browser, address, { finished }, only)
    }
    const result = ([, ...counted]: Start[]): Start => ({
      time: middle(counted.map(({ time }) => time)),
      size: counted[0]!.size,
    })
    return { first: result(starts.first), later: result(starts.later), finished: result(starts.finished) }
  } finally {
    close()
  }
}
