import { whenIdle, whenStill } from '../paint'
import { loadView, viewOf } from './pageTable'
import { isTab, stack, tabPage } from './stack'

/** Loads the files of pages that are likely to be opened, one by one and only while the browser is idle. */
export async function prefetchViews(routes: readonly string[]): Promise<void> {
  for (const route of routes) {
    await whenIdle(3000)
    await loadView(route).catch(() => undefined) // the page loads it again when it opens
  }
}

/** Longer than a user pauses between two swipes. */
const PAUSE_MS = 1000

/**
 * Renders a tab out of sight, so that the first tap on it only has to show it. Its show hooks are called then, as usual.
 * Does nothing if the tab's file couldn't be loaded, or if the start page is still open: tabs need what that loads.
 */
export async function prerenderTab(route: string): Promise<void> {
  await whenStill(PAUSE_MS)
  if (viewOf(route) && isTab(stack.value[0])) tabPage(route)
}
