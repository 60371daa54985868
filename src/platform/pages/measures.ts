import { has, isTab, type LivePage } from './stack'
import type { Measures } from './types'

const titleBarHeight = 44
const tabBarHeight = 50
/** In a wide window the app stands in the middle at a phone's width. */
const widest = 430

type Insets = NonNullable<Measures['safeAreaInsets']>
let known: Insets | undefined
/** Asking the browser makes it lay out the whole page at once: every page that opens would wait for that. */
let size: { width: number; height: number } | undefined
globalThis.addEventListener?.('resize', () => (known = size = undefined))

const windowSize = () => (size ??= { width: window.innerWidth, height: window.innerHeight })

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

let height = 0

/** Without the keyboard, which may still be up when the next page opens. */
function screenHeight(): number {
  const types = document.activeElement?.matches('input, textarea, [contenteditable]')
  if (!types || !height) height = windowSize().height
  return height
}

export function measure(page: LivePage): Measures {
  const insets = (known ??= readInsets())
  const bar = has(page, 'own-bar') || has(page, 'overlay') ? 0 : insets.top + titleBarHeight
  const tabBar = isTab(page) ? tabBarHeight + insets.bottom : 0
  return {
    windowWidth: Math.min(windowSize().width, widest),
    windowHeight: screenHeight() - bar - tabBar,
    statusBarHeight: insets.top,
    safeAreaInsets: insets,
  }
}
