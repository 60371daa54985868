import { nextTick, watch } from 'vue'
import { parseQuery, splitAddress } from './query'
import { canBeAddressed, goBack, has, openPage, pressBack, stack, type LivePage } from './stack'
import type { Query } from './types'

/** The state of an entry tells its place among ours. */
const place = () => (history.state as { step: number } | null)?.step

/** The pages' ids behind the browser's entries, up to the current one; 0 for an entry that isn't ours. */
let entries: number[] = []
let travelling = 0

/** An overlay keeps the address of the page beneath it; the start page has none. */
function addressOf(pages: readonly LivePage[]): string {
  const { record, address } = pages.findLast((page) => !has(page, 'overlay')) ?? pages[0]
  const page = canBeAddressed(record.route) ? `#${address}` : ''
  return location.pathname + location.search + page
}

/** Goes to an entry of ours; the rest follows when the browser has arrived. */
function travel(to: number): void {
  history.go(to - entries.length + 1)
  // Should the browser not move, the entries go on from where it stands.
  travelling = window.setTimeout(arrive, 1000)
}

function arrive(): void {
  clearTimeout(travelling)
  travelling = 0
  const step = place() ?? 0
  entries = Array.from({ length: step + 1 }, (_, index) => entries[index] ?? 0)
  follow()
}

/** Brings the browser's entries in line with the stack: back to the first wrong one, then on from there. */
function follow(): void {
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

/** The user has pressed the browser's back or forward key, or changed the address. */
function moved(): void {
  if (travelling) return arrive()
  const last = entries.length - 1
  const step = place() ?? last + 1
  if (step < last) {
    entries.length = step + 1
    if (last - step === 1) pressBack()
    else goBack(last - step)
  } else if (step > last) {
    entries = Array.from({ length: step + 1 }, (_, index) => entries[index] ?? 0)
    openAddress()
  }
  // Also when the stack stayed as it was: a page may have kept itself open.
  void nextTick(follow)
}

/** The page that the address asks for when the app starts. `queryText` is the query as it stands there. */
export function addressedPage(): { path: string; query: Query; queryText: string } | undefined {
  const { route, query } = splitAddress(addressNow())
  return canBeAddressed(route) ? { path: route, query: parseQuery(query), queryText: query } : undefined
}

export function followInBrowser(): void {
  const appTitle = document.title
  entries = Array<number>((place() ?? 0) + 1).fill(0)
  history.scrollRestoration = 'manual'
  window.addEventListener('popstate', moved)
  watch(stack, follow, { flush: 'post' })
  watch(
    () => stack.value.findLast((page) => !has(page, 'overlay'))?.title.value,
    (title) => (document.title = title || appTitle),
  )
}
