import type { Browser } from '@playwright/test'
import { middle, touch, withPhone, type Phone } from './phone'

export interface Frames {
  /** The longest time between two frames, in ms. */
  longest: number
  /** 95 of 100 frames come within this time, in ms. */
  usual: number
}

/** Parts of the list's height: near its start, in its middle and near its end. */
const PLACES = [0, 0.45, 0.9]
const STROKES = 4

const stroke = Array.from({ length: 11 }, (_, step) => ({ x: 195, y: 700 - step * 50 }))

/** Throws the list upwards and lets it run out. */
async function throwList(phone: Phone): Promise<void> {
  await touch(phone, stroke, 12)
  await phone.page.waitForTimeout(600)
}

/** Keeps how long each frame took in which something moved. */
function countFrames(): void {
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

/** Moves the list around these rows to a part of its height. Any of them may leave the list at any moment. */
function jump({ row, part }: { row: string; part: number }): void {
  let list = document.querySelector(row)!
  while (!/auto|scroll/.test(getComputedStyle(list).overflowY)) list = list.parentElement!
  list.scrollTop = list.scrollHeight * part
}

/** `row`: what the page is full of. */
const framesOf = (browser: Browser, address: string, row: string): Promise<number[]> =>
  withPhone(browser, async (phone) => {
    const { page } = phone
    await page.goto(address)
    await page.locator(row).first().waitFor()
    await page.waitForTimeout(2000)
    await throwList(phone) // warms up
    await page.evaluate(countFrames)
    const frames: number[] = []
    for (const place of PLACES) {
      await page.evaluate(jump, { row, part: place })
      await page.waitForTimeout(1000)
      await page.evaluate(takeFrames)
      for (let count = 0; count < STROKES; count++) await throwList(phone)
      frames.push(...(await page.evaluate(takeFrames)))
    }
    return frames
  })

const TURNS = 3

/** The cards and the plain boxes in turn, so that both meet the same machine. */
export async function measureScroll(browser: Browser, cards: string, boxes: string) {
  const frames = { cards: [] as number[], boxes: [] as number[] }
  for (let turn = 0; turn < TURNS; turn++) {
    frames.cards.push(...(await framesOf(browser, cards, '.goods-cell')))
    frames.boxes.push(...(await framesOf(browser, boxes, '.bench-plain > div')))
  }
  const result = (all: number[]): Frames => ({ longest: Math.max(...all), usual: middle(all, 0.95) })
  return { cards: result(frames.cards), boxes: result(frames.boxes) }
}
