/** Updates the screen when the open pages change: which pages move in or away, are hidden, or take no input. */
import { computed, shallowRef, watch } from 'vue'
import { callHooks, hasStyle, usualAnimation, type LivePage } from './livePage'
import { drawn, isTab, stack, topPage } from './stack'
import { holdTaps } from './tapShield'
import { callHideAndShow } from './visibility'

/** Pages that are at least partly in sight. */
export const inSight = computed(() => {
  const seen = new Set<LivePage>()
  for (const page of [...drawn.value].reverse()) {
    seen.add(page)
    const moves = ['entering', 'pulled', 'leaving'].includes(page.phase.value)
    if (!moves && !hasStyle(page, 'overlay')) return seen
  }
  const [root] = stack.value
  if (isTab(root)) seen.add(root)
  return seen
})

/**
 * Style of a page that is out of sight. With `visibility` alone the browser would compute the styles of all its elements
 * again when it is covered, and once more on the way back. Intersection observers in it report that nothing intersects.
 */
export const outOfSight = { visibility: 'hidden', contentVisibility: 'hidden' } as const

/** Takes pages out of the document. */
export function removeDrawn(...pages: LivePage[]): void {
  drawn.value = drawn.value.filter((page) => !pages.includes(page))
}

const heldPages = () => drawn.value.filter(({ phase }) => phase.value === 'held')

/** To be called when the page's opening animation has ended. */
export function onEntered(page: LivePage): void {
  if (page.phase.value !== 'entering') return
  page.phase.value = 'still'
  removeDrawn(...heldPages())
}

/** Removes the closed pages that nobody would see moving away, and returns the others. */
function removeUnseen(closed: readonly LivePage[]): LivePage[] {
  const moving = closed.filter((page) => page.animation !== 'none' && inSight.value.has(page))
  removeDrawn(...closed.filter((page) => !moving.includes(page)))
  return moving
}

/** A page moves in over the others. Closed ones stay below it until it has arrived, only overlays move away. */
function moveIn(opened: LivePage, closed: readonly LivePage[]): void {
  for (const page of removeUnseen(closed)) page.phase.value = hasStyle(page, 'overlay') ? 'leaving' : 'held'
  opened.phase.value = 'entering'
}

/** The user goes back: closed pages move away from the one below. */
function moveAway(closed: readonly LivePage[]): void {
  for (const page of removeUnseen(closed)) page.phase.value = 'leaving'
  removeDrawn(...heldPages())
}

/** Another tab, or a page that opens without animation: nothing moves. */
function removeAtOnce(closed: readonly LivePage[]): void {
  removeDrawn(...closed, ...heldPages())
}

function addDrawn(page: LivePage): void {
  // A page that opened without animation still closes with its usual one.
  if (page.animation === 'none') page.animation = usualAnimation(page.record)
  // A page can also open below others, in place of a covered one.
  const above = drawn.value.findIndex((other) => stack.value.indexOf(other) > stack.value.indexOf(page))
  const place = above < 0 ? drawn.value.length : above
  drawn.value = [...drawn.value.slice(0, place), page, ...drawn.value.slice(place)]
}

// Called once for all changes of a tick: a page that opened and closed within it is never drawn.
watch(stack, (pages, before) => {
  const top = topPage()
  const formerTop = before.at(-1)
  const opened = pages.filter((page) => !before.includes(page) && !isTab(page))
  const closed = before.filter((page) => !pages.includes(page) && !isTab(page)).reverse()
  const opensOnTop = top !== undefined && opened.includes(top)

  // The tab bar stays in its place, so switching tabs quickly needs no protection.
  if (top !== formerTop && !(isTab(top) && isTab(formerTop))) holdTaps()

  if (opensOnTop && formerTop && top.animation !== 'none') moveIn(top, closed)
  else if (!opensOnTop && pages[0] === before[0]) moveAway(closed)
  else removeAtOnce(closed)
  opened.forEach(addDrawn)

  for (const page of closed) callHooks(page.hooks.unload)
  callHideAndShow(before.filter((page) => !closed.includes(page)))
})

const arrived = shallowRef<LivePage>()
watch(
  () => [topPage(), topPage()?.phase.value] as const,
  ([top, phase]) => {
    if (phase !== 'entering') arrived.value = top
  },
)

/**
 * Only the page on top takes input. The one that it covers becomes inert only when the new page has arrived: the browser
 * computes all styles of an inert page again, which would delay the response to the tap.
 */
export const isInert = (page: LivePage | undefined) => page !== topPage() && page !== arrived.value
