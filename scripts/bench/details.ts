import type { Browser, Page } from '@playwright/test'
import { middle, withPhone, type Phone } from './phone'

const HOME = '[data-route="pages/tabbar/home/home"]'
const DETAILS = '[data-route="pages/goods/details/details"]'

/** The home tab when all has come, its notice closed, scrolled to the goods. */
async function openHome(page: Page, address: string): Promise<void> {
  await page.goto(address)
  const notice = page.locator('.main-notice')
  await notice.getByRole('img').waitFor()
  await notice.getByRole('button').tap()
  // The app loads ahead what is likely to be opened.
  await page.waitForTimeout(7000)
  await page
    .locator(`${HOME} .zr-rows`)
    .first()
    .evaluate((rows) => rows.scrollIntoView())
  await page.waitForTimeout(500)
}

/** The middle of the picture of a card that is wholly in sight: of the left one of a line, or of the right one. */
const cardInSight = (page: Page, right: boolean): Promise<{ x: number; y: number }> =>
  page.locator(`${HOME} .goods-cell_picture`).evaluateAll((pictures, right) => {
    const places = pictures.map((picture) => picture.getBoundingClientRect())
    const { x, y, width, height } = places.find(({ x, y }) => x > 190 === right && y > 100 && y < 500)!
    return { x: x + width / 2, y: y + height / 2 }
  }, right)

/** A list that has just moved doesn't hear taps yet. */
async function nextLine(page: Page): Promise<void> {
  const list = page.locator(`${HOME} .zr-list__box`).first()
  await list.evaluate((box) => box.scrollBy(0, box.querySelector('.zr-rows__line')!.clientHeight))
  await page.waitForTimeout(300)
}

async function openCard(page: Page, right = false): Promise<void> {
  const { x, y } = await cardInSight(page, right)
  await page.touchscreen.tap(x, y)
  await page.locator(`${DETAILS} .goods-pictures`).waitFor()
}

async function close(page: Page): Promise<void> {
  await page.locator(`${DETAILS} .title-bar-back`).tap()
  await page.locator(DETAILS).waitFor({ state: 'detached' })
}

export interface Opening {
  /** From the tap to the page itself, still empty, in ms. */
  page: number
  /** From the tap to its first picture, in ms. */
  picture: number
}

/** Has the browser tell when it painted the title and the first picture of a details page after a tap. */
function watchOpenings(details: string): void {
  let tap = 0
  let opening: Partial<Opening> = {}
  const openings: Partial<Opening>[] = []
  const start = ({ timeStamp }: Event) => {
    tap = timeStamp
    openings.push((opening = {}))
  }
  addEventListener('click', start, { capture: true })
  new MutationObserver(() => {
    const mark = (part: string, name: keyof Opening) =>
      document.querySelector(`${details} ${part}`)?.setAttribute('elementtiming', name)
    mark('.title-bar h1', 'page')
    mark('.goods-media img', 'picture')
  }).observe(document, { childList: true, subtree: true })
  new PerformanceObserver((list) => {
    for (const entry of list.getEntries()) {
      const name = (entry as PerformanceEntry & { identifier: keyof Opening }).identifier
      opening[name] ??= entry.startTime - tap
    }
  }).observe({ type: 'element' })
  Object.assign(window, { openings })
}

const TAPS = 9

/** The same card again and again: its picture is in the browser's memory, and the server answers at once. */
export const measureOpening = (browser: Browser, address: string): Promise<Opening> =>
  withPhone(browser, async ({ page }) => {
    await openHome(page, address)
    await openCard(page)
    await page.waitForTimeout(1000)
    await close(page)
    await page.evaluate(watchOpenings, DETAILS)
    for (let tap = 0; tap < TAPS; tap++) {
      await page.waitForTimeout(500)
      await openCard(page)
      await page.waitForTimeout(500)
      await close(page)
    }
    const openings = await page.evaluate(() =>
      (window as unknown as { openings: Partial<Opening>[] }).openings.filter(({ picture }) => picture),
    )
    console.error(JSON.stringify(openings))
    const value = (name: keyof Opening) => middle(openings.map((opening) => opening[name]!))
    return { page: value('page'), picture: value('picture') }
  })

export interface Memory {
  /** What the scripts hold, in MB. */
  heap: number
  /** Elements, texts and the like, in the document or out of it. */
  nodes: number
}

async function memoryOf({ page, devtools }: Phone): Promise<Memory> {
  // Animations, timers and idle work of the last page come to their end.
  await page.waitForTimeout(3000)
  for (let round = 0; round < 3; round++) await devtools.send('HeapProfiler.collectGarbage')
  const { usedSize } = await devtools.send('Runtime.getHeapUsage')
  const { nodes, jsEventListeners } = await devtools.send('Memory.getDOMCounters')
  console.error(usedSize, nodes, jsEventListeners)
  return { heap: usedSize / 1e6, nodes }
}

const FEW = 5
const MANY = 50

/** Memory doesn't depend on the processor, so this one runs at full speed. */
export const measureMemory = (browser: Browser, address: string): Promise<{ few: Memory; many: Memory }> =>
  withPhone(
    browser,
    async (phone) => {
      const { page } = phone
      await openHome(page, address)
      const openCards = async (from: number, to: number) => {
        for (let card = from; card < to; card++) {
          const right = card % 2 === 1
          await openCard(page, right)
          await close(page)
          if (right) await nextLine(page)
        }
      }
      await openCards(0, FEW)
      const few = await memoryOf(phone)
      await openCards(FEW, MANY)
      return { few, many: await memoryOf(phone) }
    },
    1,
  )
