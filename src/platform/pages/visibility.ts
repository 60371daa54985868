/** Calls the show and hide hooks of the pages. */
import { callHooks, hasStyle, type LivePage } from './livePage'
import { isTab, stack, tabPages } from './stack'
import { holdTaps } from './tapShield'

let appInForeground = true
const waiting: (() => void)[] = []

/** Resolves when the app is in the foreground, and its hooks have run. */
export const untilInForeground = (): Promise<void> =>
  new Promise((resolve) => (appInForeground ? resolve() : waiting.push(resolve)))

/** The topmost page that is no overlay, and the overlays above it. */
function pagesInFront(): readonly LivePage[] {
  if (!appInForeground) return []
  const lowest = stack.value.findLastIndex((page) => !hasStyle(page, 'overlay'))
  return stack.value.slice(Math.max(0, lowest))
}

/** Calls the hide and show hooks of the pages for which that has changed. `before`: the pages that were open. */
export function callHideAndShow(before: readonly LivePage[]): void {
  const inFront = pagesInFront()
  for (const page of new Set([...before, ...tabPages.value]))
    if (page.shown && !inFront.includes(page)) {
      page.shown = false
      callHooks(page.hooks.hide)
    }
  for (const page of inFront)
    if (page.ready && !page.shown) {
      page.shown = true
      callHooks(page.hooks.show)
    }
}

export function setAppInForeground(inForeground: boolean): void {
  appInForeground = inForeground
  callHideAndShow(stack.value)
  if (inForeground) waiting.splice(0).forEach((resolve) => resolve())
}

let resolveFirstMount: () => void
/** Resolves when the first page of the app is mounted. */
export const firstMount = new Promise<void>((resolve) => (resolveFirstMount = resolve))

/** To be called when the page's component has been mounted. */
export function onPageMounted(page: LivePage): void {
  resolveFirstMount()
  if (!isTab(page)) holdTaps()
  page.ready = true
  callHideAndShow(stack.value)
}
