import { nextTick, watch } from 'vue'
import { pressBack } from './backPress'
import { hasStyle, type LivePage } from './livePage'
import { canBeAddressed } from './pageTable'
import { parseQuery, splitAddress } from './query'
import { goBack, openPage, stack } from './stack'
import type { Query } from './types'

/** The index of the browser's current history entry among those of the app. It is stored in the entry's state. */
const currentStep = () => (history.state as { step: number } | null)?.step

/** The ids of the pages that belong to the browser's entries, up to the current one; 0 for an unknown page. */
let entries: number[] = []
/** Timer, while the browser is on its way to another entry. */
let travelling = 0

/** An overlay keeps the address of the page below it; the start page has none. */
function addressOf(pages: readonly LivePage[]): string {
  const { record, address } = pages.findLast((page) => !hasStyle(page, 'overlay')) ?? pages[0]
  const page = canBeAddressed(record.route) ? `#${address}` : ''
  return location.pathname + location.search + page
}

/** Makes the browser go back to an entry. It does so later, so `arrive` goes on when it is there. */
function travel(to: number): void {
  history.go(to - entries.length + 1)
  // If the browser doesn't move, go on from the entry where it is.
  travelling = window.setTimeout(arrive, 1000)
}

function arrive(): void {
  clearTimeout(travelling)
  travelling = 0
  const step = currentStep() ?? 0
  entries = Array.from({ length: step + 1 }, (_, index) => entries[index] ?? 0)
  matchEntries()
}

/** Makes the browser's entries match the open pages: goes back to the first wrong one and replaces it and the rest. */
function matchEntries(): void {
  const pages = stack.value
  if (travelling || !pages.length) return
  let step = 0
  while (step < entries.length && entries[step] === pages[step]?.id) step++
  const last = entries.length - 1
  if (step === pages.length) {
    if (last >= step) travel(step - 1)
    return
  }
  if (last > step) return travel(step)
  for (; step < pages.length; step++) {
    const change = step < entries.length ? 'replaceState' : 'pushState'
    history[change]({ step }, '', addressOf(pages.slice(0, step + 1)))
    entries[step] = pages[step].id
  }
}

const addressNow = () => location.href.split('#').slice(1).join('#')

function openAddress(): void {
  const { route, query } = splitAddress(addressNow())
  if (canBeAddressed(route)) openPage(route, { query, animation: 'none' })
}

/** The user has pressed the browser's back or forward button, or changed the address. */
function onPopState(): void {
  if (travelling) return arrive()
  const last = entries.length - 1
  const step = currentStep() ?? last + 1
  if (step < last) {
    entries.length = step + 1
    if (last - step === 1) pressBack()
    else goBack(last - step)
  } else if (step > last) {
    entries = Array.from({ length: step + 1 }, (_, index) => entries[index] ?? 0)
    openAddress()
  }
  // Also if no page has closed, as one can keep itself open: the browser has left its entry all the same.
  void nextTick(matchEntries)
}

/** The page that the browser's address names when the app starts. `queryText` is the query as written there. */
export function addressedPage(): { path: string; query: Query; queryText: string } | undefined {
  const { route, query } = splitAddress(addressNow())
  return canBeAddressed(route) ? { path: route, query: parseQuery(query), queryText: query } : undefined
}

export function followInBrowser(): void {
  const appTitle = document.title
  entries = Array<number>((currentStep() ?? 0) + 1).fill(0)
  history.scrollRestoration = 'manual'
  window.addEventListener('popstate', onPopState)
  watch(stack, matchEntries, { flush: 'post' })
  watch(
    () => stack.value.findLast((page) => !hasStyle(page, 'overlay'))?.title.value,
    (title) => (document.title = title || appTitle),
  )
}
