/** Resolves when the browser has painted the current state of the page. */
export const afterPaint = (): Promise<void> =>
  new Promise((done) => requestAnimationFrame(() => setTimeout(done)))

/** For browsers that can't report when they are idle. By then, a page has usually finished rendering. */
const FALLBACK_MS = 300

/** Resolves when the browser is idle, at the latest after `latest` ms. For work that nobody is waiting for. */
export const whenIdle = (latest: number): Promise<void> =>
  new Promise((done) => {
    if (window.requestIdleCallback) window.requestIdleCallback(() => done(), { timeout: latest })
    else setTimeout(done, Math.min(latest, FALLBACK_MS))
  })
