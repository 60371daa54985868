import type { Browser, BrowserContextOptions, CDPSession, Page } from '@playwright/test'
import { waitForTapShield } from '../../tests/tapShield'

export interface Phone {
  page: Page
  devtools: CDPSession
}

export type Stored = BrowserContextOptions['storageState']

/** How many times slower than this machine a usual phone is. */
export const CPU_SLOWDOWN = 4

export interface PhoneOptions {
  /** How many times slower than this machine the CPU is. By default `CPU_SLOWDOWN`. */
  cpuSlowdown?: number
  /** Without animations. */
  reducedMotion?: boolean
  /** The browser's storage from an earlier start of the app. */
  stored?: Stored
}

/** Executed in the page. Chromium loads the tab's icon again whenever the title or the address changes; phones have none. */
const removeIcon = () =>
  document.addEventListener('DOMContentLoaded', () => document.querySelector('link[rel=icon]')?.remove())

/** Opens a new browser context like a phone's, with an empty cache, for the duration of `use`. */
export async function withPhone<T>(
  browser: Browser,
  use: (phone: Phone) => Promise<T>,
  { cpuSlowdown = CPU_SLOWDOWN, reducedMotion, stored }: PhoneOptions = {},
): Promise<T> {
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    storageState: stored,
    locale: 'zh-CN',
    reducedMotion: reducedMotion ? 'reduce' : 'no-preference',
  })
  try {
    // tsx adds calls of `__name` to functions, also to those that are executed in the page.
    await context.addInitScript('globalThis.__name = (named) => named')
    await context.addInitScript(removeIcon)
    await waitForTapShield(context)
    const page = await context.newPage()
    const devtools = await context.newCDPSession(page)
    await devtools.send('Emulation.setCPUThrottlingRate', { rate: cpuSlowdown })
    return await use({ page, devtools })
  } finally {
    await context.close()
  }
}

/**
 * Waits until the app has done what it does in advance after a start: it loads likely pages, and then renders the cart tab.
 */
export async function waitForPreparation(page: Page): Promise<void> {
  const cart = page.locator('[data-route="pages/tabbar/shopCart/shopCart"]')
  await cart.waitFor({ state: 'attached', timeout: 60_000 })
  await page.waitForTimeout(1000)
}

interface Place {
  x: number
  y: number
}

/** Touches the first place, moves to each of the others and lifts the finger. `pause` in ms. */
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

/** The median, or another percentile: `part` is from 0 to 1. */
export function percentile(values: readonly number[], part = 0.5): number {
  const sorted = [...values].sort((a, b) => a - b)
  return sorted[Math.min(sorted.length - 1, Math.floor(sorted.length * part))] ?? NaN
}
