import type { Browser } from '@playwright/test'
import { middle, withPhone, type Phone } from './phone'

export interface Frames {
  /** The longest time between two frames, in ms. */
  longest: number
  /** 95 of 100 frames come within this time, in ms. */
  usual: number
}

const STROKES = 5
/** Parts of the list's height: near its start, in its middle and near its end. */
const PLACES = [0, 0.45, 0.9]

/** A finger that throws the list upwards, and the time in which it runs out. */
async function stroke({ page, devtools }: Phone): Promise<void> {
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    devtools.send('Input.dispatchTouchEvent', { type, touchPoints: y ? [{ x: 195, y }] : [] })
  await touch('touchStart', 700)
  for (let y = 650; y >= 200; y -= 50) {
    await page.waitForTimeout(12)
    await touch('touchMove', y)
  }
  await touch('touchEnd')
  await page.waitForTimeout(700)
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
  Object.assign(window, { frames })
}

/** To a part of the list's height. */
function jump(row: Element, part: number): void {
  let list = row
  while (list.scrollHeight <= list.clientHeight || getComputedStyle(list).overflowY === 'visible')
    list = list.parentElement!
  list.scrollTop = list.scrollHeight * part
}

/** `row`: what the page is full of. */
export const measureScroll = (browser: Browser, address: string, row: string): Promise<Frames> =>
  withPhone(browser, async (phone) => {
    const { page } = phone
    await page.goto(address)
    await page.locator(row).first().waitFor()
    await page.waitForTimeout(2000)
    await stroke(phone) // warms up
    await page.evaluate(countFrames)
    const frames: number[] = []
    for (const place of PLACES) {
      await page.locator(row).first().evaluate(jump, place)
      await page.waitForTimeout(1000)
      await page.evaluate(() => void ((window as unknown as { frames: number[] }).frames.length = 0))
      for (let count = 0; count < STROKES; count++) await stroke(phone)
      frames.push(...(await page.evaluate(() => (window as unknown as { frames: number[] }).frames)))
    }
    return { longest: Math.max(...frames), usual: middle(frames, 0.95) }
  })
