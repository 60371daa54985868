import type { Browser, BrowserContextOptions, CDPSession, Page } from '@playwright/test'
import { tapUnhurried } from '../../tests/unhurried'

export interface Phone {
  page: Page
  devtools: CDPSession
}

export type Stored = BrowserContextOptions['storageState']

export interface PhoneOptions {
  /** How many times slower than this machine the processor is. */
  slowed?: number
  /** The user has asked for pages that stand there at once. */
  still?: boolean
  /** What the app has kept from an earlier run. */
  stored?: Stored
}

/** Lends a phone with nothing cached, and nothing stored unless told. */
export async function withPhone<T>(
  browser: Browser,
  use: (phone: Phone) => Promise<T>,
  { slowed = 4, still, stored }: PhoneOptions = {},
): Promise<T> {
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    storageState: stored,
    locale: 'zh-CN',
    reducedMotion: still ? 'reduce' : 'no-preference',
  })
  try {
    // Functions that are sent into the page call this; the compiler of the scripts puts it in.
    await context.addInitScript('globalThis.__name = (named) => named')
    await tapUnhurried(context)
    const page = await context.newPage()
    const devtools = await context.newCDPSession(page)
    await devtools.send('Emulation.setCPUThrottlingRate', { rate: slowed })
    return await use({ page, devtools })
  } finally {
    await context.close()
  }
}

interface Place {
  x: number
  y: number
}

/** A finger that comes down on the first place, goes on to each of the others and lifts. */
export async function touch(
  { page, devtools }: Phone,
  [first, ...others]: Place[],
  pause: number,
): Promise<void> {
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: Place[]) =>
    devtools.send('Input.dispatchTouchEvent', { type, touchPoints })
  await send('touchStart', first!)
  await page.waitForTimeout(pause)
  for (const place of others) {
    await send('touchMove', place)
    await page.waitForTimeout(pause)
  }
  await send('touchEnd')
}

/** The value in the middle, or at another `part` of the way from the smallest to the greatest. */
export function middle(values: readonly number[], part = 0.5): number {
  const sorted = [...values].sort((a, b) => a - b)
  return sorted[Math.min(sorted.length - 1, Math.floor(sorted.length * part))] ?? NaN
}
