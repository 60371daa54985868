import type { Browser } from '@playwright/test'
import { middle, withPhone } from './phone'

interface Start {
  /** From the address to the painted card, in ms. */
  time: number
  /** JS and CSS asked for until then, compressed, in KB. */
  size: number
}

/** Runs in the page before anything else. */
function watchForCard(): void {
  const cards = document.getElementsByClassName('goods-cell')
  const observer = new MutationObserver(() => {
    if (!cards.length) return
    observer.disconnect()
    requestAnimationFrame(() => setTimeout(() => Object.assign(window, { cardAt: performance.now() })))
  })
  observer.observe(document, { childList: true, subtree: true })
}

const start = (browser: Browser, address: string): Promise<Start> =>
  withPhone(browser, async ({ page }) => {
    await page.addInitScript(watchForCard)
    await page.goto(address, { waitUntil: 'commit' })
    await page.waitForFunction(() => 'cardAt' in window, undefined, { polling: 100 })
    return page.evaluate(() => {
      const { cardAt } = window as unknown as { cardAt: number }
      const files = performance
        .getEntriesByType('resource')
        .filter(({ name, startTime }) => /\.(js|css)$/.test(name) && startTime < cardAt)
      const bytes = files.reduce((sum, file) => sum + (file as PerformanceResourceTiming).encodedBodySize, 0)
      return { time: cardAt, size: bytes / 1000 }
    })
  })

const ROUNDS = 7

/** Starts of the app and of the bare page in turn, so that both meet the same machine. */
export async function measureStart(browser: Browser, app: string, barePage: string) {
  const starts: { app: Start; bare: Start }[] = []
  for (let round = 0; round <= ROUNDS; round++)
    starts.push({ app: await start(browser, app), bare: await start(browser, barePage) })
  // The first round warms up the server and the browser.
  starts.shift()
  const times = (which: 'app' | 'bare') => starts.map((one) => one[which].time)
  console.error(starts.map((s) => `${s.app.time.toFixed()}/${s.bare.time.toFixed()}`).join(' '))
  return {
    size: starts[0]!.app.size,
    bareSize: starts[0]!.bare.size,
    time: middle(times('app')),
    bareTime: middle(times('bare')),
  }
}
