import type { Browser } from '@playwright/test'
import { homeOf } from '../../server/data/home'
import { serveApp } from '../../server/serve'
import { toDocument, type Finished } from './finished'
import { withPhone, type Phone, type Stored } from './phone'

interface Start {
  /** From opening the address until the first screen no longer changes, in ms. */
  time: number
  /** JS and CSS requested until then, compressed, in KB. */
  size: number
}

/** Time for a new browser to finish its own start. */
const OPENED_MS = 1000
/** The screen is complete when it hasn't changed for this long. */
const STILL_MS = 1500

/** Through the developer tools, because Playwright's `evaluate` adds code to the page that slows down the start. */
async function hasGoods({ devtools }: Phone): Promise<boolean> {
  const expression = 'document.getElementsByClassName("goods-cell").length > 0'
  return (await devtools.send('Runtime.evaluate', { expression })).result.value === true
}

/** Records screenshots of all frames. The returned function waits for the last change and returns its time. */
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
    // The goods below the first screen load last.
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
  /** Opened instead of the app. */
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
      const lastChange = await watchScreen(phone)
      await page.goto(address, { waitUntil: 'commit' })
      const end = await lastChange()
      const time = end - (await page.evaluate(() => performance.timeOrigin))
      return use(phone, { time, size: (await page.evaluate(bytesUntil, time)) / 1000 })
    },
    { stored },
  )

const ROUNDS = 9

/**
 * Starts the app and its final HTML alternately, so that changes in the machine's load affect both. The first start has
 * to load the markets before the home tab; later ones have them stored.
 */
export async function measureStart(browser: Browser, app: string) {
  const { port, server, close } = await serveApp(0, app)
  const address = `http://127.0.0.1:${port}/`
  // Without the notice that would cover the screen.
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
    // The first round is not counted.
    for (let round = 0; round <= ROUNDS; round++) {
      starts.first[round] = await start(browser, address, {}, only)
      starts.later[round] = await start(browser, address, { stored }, only)
      starts.finished[round] = await start(browser, address, { finished }, only)
    }
    const times = (all: Start[]) => all.slice(1).map(({ time }) => time)
    return {
      size: starts.later[0]!.size,
      first: times(starts.first),
      later: times(starts.later),
      finished: times(starts.finished),
    }
  } finally {
    close()
  }
}
