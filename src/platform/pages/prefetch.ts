import { whenIdle } from '../paint'
import { loadView } from './stack'

/** Loads pages that are likely to be opened, one by one and only while nothing else is to be done. */
export async function prefetchViews(routes: readonly string[]): Promise<void> {
  for (const route of routes) {
    await whenIdle(3000)
    await loadView(route).catch(() => undefined) // it is asked for again when the page opens
  }
}
