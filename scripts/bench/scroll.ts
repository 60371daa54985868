import type { Browser } from '@playwright/test'
import { touch, withPhone, type Phone } from './phone'

/** Where scrolling is measured, as parts of the list's height. */
const PLACES = [0, 0.45, 0.9]
const FLINGS = 4

const upwards = Array.from({ length: 11 }, (_, step) => ({ x: 195, y: 700 - step * 50 }))

/** Scrolls with a fling and waits until the list has stopped. */
async function fling(phone: Phone): Promise<void> {
  await touch(phone, upwards, 12)
  await phone.page.waitForTimeout(600)
}

/** Executed in the page. Records the duration of each frame in which something has scrolled. */
function recordFrames(): void {
  const frames: number[] = []
  let last = 0
  let moved = false
  addEventListener('scroll', () => (moved = true), { capture: true, passive: true })
  const count = (time: number) => {
    if (moved && last) frames.push(time - last)
    moved = false
    last = time
    requestAnimationFrame(count)
  }
  requestAnimationFrame(count)
  Object.assign(window, { takeFrames: () => frames.splice(0) })
}

const takeFrames = (): number[] => (window as unknown as { takeFrames(): number[] }).takeFrames()

/** Executed in the page. Scrolls the list that contains the selector `row` to a part of its height. */
function jump({ row, part }: { row: string; part: number }): void {
  let list = document.querySelector(row)!
  while (!/auto|scroll/.test(getComputedStyle(list).overflowY)) list = list.parentElement!
  list.scrollTop = list.scrollHeight * part
}

/** The frame times of a page with a long list. `row` selects its rows. */
const framesOf = (browser: Browser, address: string, row: string): Promise<number[]> =>
  withPhone(browser, async (phone) => {
    const { page } = phone
    await page.goto(address)
    await page.locator(row).first().waitFor()
    await page.waitForTimeout(2000)
    await fling(phone) // warms up
    await page.evaluate(recordFrames)
    const frames: number[] = []
    for (const place of PLACES) {
      await page.evaluate(jump, { row, part: place })
      await page.waitForTimeout(1000)
      await page.evaluate(takeFrames)
      for (let count = 0; count < FLINGS; count++) await fling(phone)
      frames.push(...(await page.evaluate(takeFrames)))
    }
    return frames
  })

const ROUNDS = 3

/**
 * The frame times of each round. Measures cards and plain boxes alternately, so that changes in the machine's load affect
 * both.
 */
export async function measureScroll(browser: Browser, cards: string, boxes: string) {
  const frames = { cards: [] as number[][], boxes: [] as number[][] }
  for (let round = 0; round < ROUNDS; round++) {
    frames.cards.push(await framesOf(browser, cards, '.goods-cell'))
    frames.boxes.push(await framesOf(browser, boxes, '.bench-plain > div'))
  }
  return frames
}
