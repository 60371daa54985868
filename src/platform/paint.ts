/** When the browser has drawn what the page shows now: the time for all that can wait a moment. */
export const afterPaint = (): Promise<void> =>
  new Promise((done) => requestAnimationFrame(() => setTimeout(done)))

/** Where a browser doesn't tell when it is idle, a page has come to rest by then. */
const SETTLED_MS = 300

/** When the browser has nothing else to do, after `latest` ms at the most: for what nobody is waiting for. */
export const whenIdle = (latest: number): Promise<void> =>
  new Promise((done) => {
    if (window.requestIdleCallback) window.requestIdleCallback(() => done(), { timeout: latest })
    else setTimeout(done, Math.min(latest, SETTLED_MS))
  })
