import { closeCover } from './covers'
import { callHooks, hasStyle } from './livePage'
import { homeRoute, leaveApp } from './pageTable'
import { goBack, stack, switchTab, topPage } from './stack'

/**
 * The phone's back key, the edge swipe and the arrow of the title bar. Closes an open popup, or else the page,
 * which can keep itself open. `goBack` doesn't ask the page.
 */
export function pressBack(): void {
  if (!closeCover()) pressBackOnPage()
}

/** A back press that passes over open popups. */
export function pressBackOnPage(): void {
  const page = topPage()
  if (!page || callHooks(page.hooks.backPress).includes(true)) return
  if (stack.value.length > 1) goBack()
  else if (hasStyle(page, 'quit')) leaveApp()
  else switchTab(homeRoute())
}
