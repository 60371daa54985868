/** Measures how quickly a goods page opens, and the memory after many of them. */
import type { Browser, Page } from '@playwright/test'
import { touch, waitForPreparation, withPhone, type Phone } from './phone'

const HOME = '[data-route="pages/tabbar/home/home"]'
/** The goods list of the visible market. */
const GOODS = `${HOME} .zr-rows >> nth=0`
const DETAILS = '[data-route="pages/goods/details/details"]'

/** Loads the home tab, closes its notice and scrolls to the goods. */
async function openHome({ page }: Phone, address: string): Promise<void> {
  await page.goto(address)
  const notice = page.locator('.main-notice')
  await notice.getByRole('img').waitFor()
  await notice.getByRole('button').tap()
  await waitForPreparation(page)
  await page.locator(GOODS).evaluate((rows) => rows.scrollIntoView())
  await page.waitForTimeout(500)
}

/** Scrolls by rows of cards. Then waits, since a list ignores taps right after scrolling. */
async function scrollLines(page: Page, lines: number): Promise<void> {
  await page.locator(GOODS).evaluate(async (rows, lines) => {
    const step = Math.sign(lines) * rows.querySelector('.zr-rows__line')!.clientHeight
    for (let line = 0; line < Math.abs(lines); line++) {
      rows.closest('.zr-list__box')!.scrollBy(0, step)
      await new Promise((resolve) => setTimeout(resolve, 50))
    }
  }, lines)
  await page.waitForTimeout(300)
}

/** Taps a completely visible card in the left or right column. */
async function openCard(phone: Phone, side: 'left' | 'right' = 'left'): Promise<void> {
  const { page } = phone
  const place = await page.locator(`${HOME} .goods-cell_picture`).evaluateAll((pictures, side) => {
    const places = pictures.map((picture) => picture.getBoundingClientRect())
    const isThere = ({ x, y }: DOMRect) => x > 190 === (side === 'right') && y > 100 && y < 500
    const { x, y, width, height } = places.find(isThere)!
    return { x: x + width / 2, y: y + height / 2 }
  }, side)
  // The app ignores taps that follow too soon.
  await page.locator('.tap-shield').waitFor({ state: 'hidden' })
  await touch(phone, [place], 80)
  await page.locator(`${DETAILS} .goods-pictures`).waitFor()
}

async function closePage(page: Page): Promise<void> {
  await page.locator(`${DETAILS} .title-bar-back`).tap()
  await page.locator(DETAILS).waitFor({ state: 'detached' })
}

interface Opening {
  /** From the tap to the empty page, in ms. */
  page: number
  /** From the tap to its first picture, in ms. */
  picture: number
}

/** Executed in the page. Records when title and first picture are painted after each tap. */
function watchOpenings(details: string): void {
  const openings: Partial<Opening>[] = []
  let tap = 0
  const begin = ({ timeStamp }: Event) => {
    tap = timeStamp
    openings.push({})
  }
  addEventListener('click', begin, { capture: true })
  new MutationObserver(() => {
    const mark = (part: string, name: keyof Opening) =>
      document.querySelector(`${details} ${part}`)?.setAttribute('elementtiming', name)
    mark('.title-bar h1', 'page')
    mark('.goods-media img', 'picture')
  }).observe(document, { childList: true, subtree: true })
  new PerformanceObserver((list) => {
    for (const entry of list.getEntries()) {
      const { identifier } = entry as PerformanceEntry & { identifier: keyof Opening }
      openings.at(-1)![identifier] ??= entry.startTime - tap
    }
  }).observe({ type: 'element' })
  Object.assign(window, { openings })
}

const TAPS = 9

/** Opens the same card repeatedly, so that its picture is cached and the server replies at once. */
export const measureOpening = (browser: Browser, address: string): Promise<Record<keyof Opening, number[]>> =>
  withPhone(browser, async (phone) => {
    const { page } = phone
    await openHome(phone, address)
    for (let tap = 0; tap <= TAPS; tap++) {
      await openCard(phone)
      await page.waitForTimeout(500)
      await closePage(page)
      await page.waitForTimeout(500)
      // The first opening only caches the picture.
      if (tap === 0) await page.evaluate(watchOpenings, DETAILS)
    }
    const openings = await page.evaluate(
      () => (window as unknown as { openings: Partial<Opening>[] }).openings,
    )
    const times = (name: keyof Opening) => openings.flatMap((opening) => opening[name] ?? [])
    return { page: times('page'), picture: times('picture') }
  })

export interface Memory {
  /** JavaScript heap in MB. */
  heap: number
  /** DOM nodes, also those that are no longer in the document. */
  nodes: number
}

export async function memoryOf({ page, devtools }: Phone): Promise<Memory> {
  // Let timers and idle callbacks of the last page finish.
  await page.waitForTimeout(3000)
  for (let round = 0; round < 3; round++) await devtools.send('HeapProfiler.collectGarbage')
  const { usedSize } = await devtools.send('Runtime.getHeapUsage')
  const { nodes } = await devtools.send('Memory.getDOMCounters')
  return { heap: usedSize / 1e6, nodes }
}

const FEW = 5
const MANY = 50

/** Memory after a few and after many opened pages. At full CPU speed, which doesn't matter for memory. */
export const measureMemory = (browser: Browser, address: string): Promise<{ few: Memory; many: Memory }> =>
  withPhone(
    browser,
    async (phone) => {
      const { page } = phone
      await openHome(phone, address)
      // Scroll first, so that the list's own memory is already included in `few`.
      await scrollLines(page, MANY / 2)
      await scrollLines(page, -MANY / 2)
      const openCards = async (from: number, to: number) => {
        for (let card = from; card < to; card++) {
          await openCard(phone, card % 2 ? 'right' : 'left')
          await closePage(page)
          if (card % 2) await scrollLines(page, 1)
        }
      }
      await openCards(0, FEW)
      const few = await memoryOf(phone)
      await openCards(FEW, MANY)
      return { few, many: await memoryOf(phone) }
    },
    { cpuSlowdown: 1, reducedMotion: true },
  )
