import { whenIdle } from '../paint'
import { loadView } from './pageTable'

/** Loads the files of pages that are likely to be opened, one by one and only while the browser is idle. */
export async function prefetchViews(routes: readonly string[]): Promise<void> {
  for (const route of routes) {
    await whenIdle(3000)
    await loadView(route).catch(() => undefined) // the page loads it again when it opens
  }
}
