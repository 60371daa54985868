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

const MOVEMENTS = ['touchstart', 'touchmove', 'scroll']

/** Resolves when the screen has been neither touched nor scrolled for `pause` ms. For work that would disturb a scroll. */
export const whenStill = (pause: number): Promise<void> =>
  new Promise((resolve) => {
    let timer: ReturnType<typeof setTimeout>
    function wait(): void {
      clearTimeout(timer)
      timer = setTimeout(finish, pause)
    }
    function finish(): void {
      for (const name of MOVEMENTS) window.removeEventListener(name, wait, { capture: true })
      resolve()
    }
    for (const name of MOVEMENTS) window.addEventListener(name, wait, { capture: true, passive: true })
    wait()
  })
