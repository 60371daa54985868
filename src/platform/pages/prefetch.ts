import { loadView } from './stack'

const idle = () =>
  new Promise<void>((resolve) => {
    if (window.requestIdleCallback) window.requestIdleCallback(() => resolve(), { timeout: 3000 })
    else setTimeout(resolve, 300)
  })

/** Loads pages that are likely to be opened, one by one and only while nothing else is to be done. */
export async function prefetchViews(routes: readonly string[]): Promise<void> {
  for (const route of routes) {
    await idle()
    await loadView(route).catch(() => undefined) // it is asked for again when the page opens
  }
}
