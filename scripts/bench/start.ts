import type { Browser } from '@playwright/test'
import { middle, withPhone, type Phone, type Stored } from './phone'

interface Start {
  /** From the address to the first frame with a card, in ms. */
  time: number
  /** JS and CSS asked for until then, compressed, in KB. */
  size: number
}

/** Runs in the page before anything else: keeps the time of the first frame with a goods card in it. */
function watchForCard(): void {
  const cards = document.getElementsByClassName('goods-cell')
  const frames = new IntersectionObserver(([{ time }]) => {
    frames.disconnect()
    Object.assign(window, { cardShown: time })
  })
  new MutationObserver((_, changes) => {
    if (!cards.length) return
    changes.disconnect()
    frames.observe(cards[0]!)
  }).observe(document, { childList: true, subtree: true })
}

/** Asks through the developer tools: Playwright's own way brings so much code that the card would come later. */
async function cardShown({ page, devtools }: Phone): Promise<number> {
  for (;;) {
    const { result } = await devtools.send('Runtime.evaluate', { expression: 'window.cardShown' })
    if (result.type === 'number') return Number(result.value)
    await page.waitForTimeout(100)
  }
}

function bytesUntil(time: number): number {
  const files = performance
    .getEntriesByType('resource')
    .filter(({ name, startTime }) => /\.(js|css)$/.test(name) && startTime < time)
  return files.reduce((sum, file) => sum + (file as PerformanceResourceTiming).encodedBodySize, 0)
}

const start = (browser: Browser, address: string, stored?: Stored): Promise<Start> =>
  withPhone(
    browser,
    async (phone) => {
      const { page } = phone
      await page.addInitScript(watchForCard)
      await page.goto(address, { waitUntil: 'commit' })
      const time = await cardShown(phone)
      return { time, size: (await page.evaluate(bytesUntil, time)) / 1000 }
    },
    { stored },
  )

const storedAfterRun = (browser: Browser, address: string): Promise<Stored> =>
  withPhone(browser, async ({ page }) => {
    await page.goto(address)
    await page.locator('.goods-cell').first().waitFor()
    return page.context().storageState()
  })

const ROUNDS = 15

/**
 * Starts of the app and of the bare page in turn, so that all meet the same machine. A first start has to ask for the
 * markets; a later one knows them, and asks for the whole home at once.
 */
export async function measureStart(browser: Browser, app: string, barePage: string) {
  const stored = await storedAfterRun(browser, app)
  const starts = { first: [] as Start[], later: [] as Start[], bare: [] as Start[] }
  // The first round warms up the server and the browser.
  for (let round = 0; round <= ROUNDS; round++) {
    starts.first[round] = await start(browser, app)
    starts.later[round] = await start(browser, app, stored)
    starts.bare[round] = await start(browser, barePage)
  }
  const result = ([, ...counted]: Start[]): Start => ({
    time: middle(counted.map(({ time }) => time)),
    size: counted[0]!.size,
  })
  return { first: result(starts.first), later: result(starts.later), bare: result(starts.bare) }
}
