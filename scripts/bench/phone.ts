import type { Browser, CDPSession, Page } from '@playwright/test'

export interface Phone {
  page: Page
  devtools: CDPSession
}

/** The processor of the machine against that of a mid-range phone. */
const SLOWED = 4

/** Lends a phone that has never been used: nothing cached, nothing stored. */
export async function withPhone<T>(
  browser: Browser,
  use: (phone: Phone) => Promise<T>,
  slowed = SLOWED,
): Promise<T> {
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
  })
  try {
    // Functions that are sent into the page call this; the compiler of the scripts puts it in.
    await context.addInitScript('globalThis.__name = (named) => named')
    const page = await context.newPage()
    const devtools = await context.newCDPSession(page)
    await devtools.send('Emulation.setCPUThrottlingRate', { rate: slowed })
    return await use({ page, devtools })
  } finally {
    await context.close()
  }
}

/** The value in the middle, or at another `part` of the way from the smallest to the greatest. */
export function middle(values: readonly number[], part = 0.5): number {
  const sorted = [...values].sort((a, b) => a - b)
  return sorted[Math.min(sorted.length - 1, Math.floor(sorted.length * part))] ?? NaN
}
