import type { Browser } from '@playwright/test'
import { middle, withPhone } from './phone'

interface Start {
  /** From the address to the painted card, in ms. */
  time: number
  /** JS and CSS asked for until then, compressed, in KB. */
  size: number
}

/** Runs in the page before anything else: calls `cardPainted` when the browser has drawn a title of a goods card. */
function watchForCard(): void {
  const titles = document.getElementsByClassName('goods-cell_title')
  const marker = new MutationObserver(() => {
    for (const title of titles) title.setAttribute('elementtiming', 'card')
  })
  marker.observe(document, { childList: true, subtree: true })
  new PerformanceObserver((list, painter) => {
    marker.disconnect()
    painter.disconnect()
    const { cardPainted } = window as unknown as { cardPainted(time: string): void }
    cardPainted(String(list.getEntries()[0]!.startTime))
  }).observe({ type: 'element', buffered: true })
}

function loadedUntil(time: number): number {
  const files = performance
    .getEntriesByType('resource')
    .filter(({ name, startTime }) => /\.(js|css)$/.test(name) && startTime < time)
  return files.reduce((sum, file) => sum + (file as PerformanceResourceTiming).encodedBodySize, 0)
}

/** Until the card is there nobody asks the page anything: the question would cost more than the card. */
const start = (browser: Browser, address: string): Promise<Start> =>
  withPhone(browser, async ({ page, devtools }) => {
    await page.addInitScript(watchForCard)
    await devtools.send('Runtime.enable')
    await devtools.send('Runtime.addBinding', { name: 'cardPainted' })
    const painted = new Promise<number>((resolve) =>
      devtools.once('Runtime.bindingCalled', ({ payload }) => resolve(Number(payload))),
    )
    await page.goto(address, { waitUntil: 'commit' })
    const time = await painted
    return { time, size: (await page.evaluate(loadedUntil, time)) / 1000 }
  })

const ROUNDS = 9

/** Starts of the app and of the bare page in turn, so that both meet the same machine. */
export async function measureStart(browser: Browser, app: string, barePage: string) {
  const starts = { app: [] as Start[], bare: [] as Start[] }
  // The first round warms up the server and the browser.
  for (let round = 0; round <= ROUNDS; round++) {
    starts.app[round] = await start(browser, app)
    starts.bare[round] = await start(browser, barePage)
  }
  const result = ([, ...counted]: Start[]): Start => ({
    time: middle(counted.map(({ time }) => time)),
    size: counted[0]!.size,
  })
  return { app: result(starts.app), bare: result(starts.bare) }
}
