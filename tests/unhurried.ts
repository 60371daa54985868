import type { BrowserContext, Page } from '@playwright/test'

/**
 * The app drops taps in haste. Here Playwright finds the shield in the way of a `tap()`, so it waits until the app takes
 * one, as a user does.
 */
export const tapUnhurried = (where: Page | BrowserContext) =>
  where.addInitScript(() =>
    document.addEventListener('DOMContentLoaded', () => {
      const style = document.createElement('style')
      style.textContent = '.tap-shield { pointer-events: auto }'
      document.body.append(style)
    }),
  )
