import type { BrowserContext, Page } from '@playwright/test'

/**
 * The app ignores taps for a moment after a page or popup has opened, and shows the invisible `.tap-shield` meanwhile.
 * This style lets it cover the screen for Playwright, so that `tap()` waits until taps are accepted again.
 */
export const waitForTapShield = (where: Page | BrowserContext) =>
  where.addInitScript(() =>
    document.addEventListener('DOMContentLoaded', () => {
      const style = document.createElement('style')
      style.textContent = '.tap-shield { pointer-events: auto }'
      document.body.append(style)
    }),
  )
