import { hasStyle, type LivePage } from './livePage'
import { isTab } from './stack'
import type { Measures } from './types'

const titleBarHeight = 44
const tabBarHeight = 50
/** In a wide window the app keeps a phone's width, in the middle. */
const maxWidth = 430

type Insets = NonNullable<Measures['safeAreaInsets']>
// Cached: reading them makes the browser lay out the whole page at once, which would delay every page that opens.
let cachedInsets: Insets | undefined
let cachedSize: { width: number; height: number } | undefined
globalThis.addEventListener?.('resize', () => (cachedInsets = cachedSize = undefined))

const windowSize = () => (cachedSize ??= { width: window.innerWidth, height: window.innerHeight })

function readInsets(): Insets {
  const probe = document.createElement('div')
  const sides = ['top', 'right', 'bottom', 'left']
  probe.style.cssText = `position:fixed;visibility:hidden;padding:${sides
    .map((side) => `env(safe-area-inset-${side},0px)`)
    .join(' ')}`
  document.body.append(probe)
  const style = getComputedStyle(probe)
  const [top, right, bottom, left] = [
    style.paddingTop,
    style.paddingRight,
    style.paddingBottom,
    style.paddingLeft,
  ].map((size) => parseFloat(size) || 0)
  probe.remove()
  return { top, right, bottom, left }
}

export const isTyping = (): boolean =>
  document.activeElement?.matches('input, textarea, [contenteditable]') ?? false

let heightWithoutKeyboard = 0

/** The height without the keyboard, which may still be open when the next page opens. */
function screenHeight(): number {
  if (!isTyping() || !heightWithoutKeyboard) heightWithoutKeyboard = windowSize().height
  return heightWithoutKeyboard
}

export function measure(page: LivePage): Measures {
  const insets = (cachedInsets ??= readInsets())
  const bar = hasStyle(page, 'own-bar') || hasStyle(page, 'overlay') ? 0 : insets.top + titleBarHeight
  const tabBar = isTab(page) ? tabBarHeight + insets.bottom : 0
  return {
    windowWidth: Math.min(windowSize().width, maxWidth),
    windowHeight: screenHeight() - bar - tabBar,
    statusBarHeight: insets.top,
    safeAreaInsets: insets,
  }
}
