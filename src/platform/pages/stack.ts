/** The open pages, and the functions that open and close them. */
import { shallowRef } from 'vue'
import { createPage, type LivePage } from './livePage'
import { homeRoute, isTabRoute, loadView, recordOf, setPageTable, startRoute } from './pageTable'
import { buildQuery, splitAddress } from './query'
import type { CloseOptions, OpenedPage, OpenOptions, PageAnimation, PageInfo, PageSetup } from './types'

/** The open pages from bottom to top. The lowest is the start page or the current tab. */
export const stack = shallowRef<readonly LivePage[]>([])
/** Tab pages, created when first shown or rendered in advance, and never closed. */
export const tabPages = shallowRef<readonly LivePage[]>([])
/** All other pages in the document, from bottom to top. Closed ones stay here until they have left the screen. */
export const drawn = shallowRef<readonly LivePage[]>([])

export const topPage = () => stack.value.at(-1)
export const isTab = (page: LivePage | undefined) => Boolean(page && tabPages.value.includes(page))
export const isOpen = (page: LivePage) => stack.value.includes(page) || isTab(page)

export function setUpPages(setup: PageSetup): void {
  setPageTable(setup)
  stack.value = tabPages.value = drawn.value = []
}

/** Creates the page to be opened. An unknown route and a tab's route switch to a tab instead. */
function createFromAddress(address: string, options: OpenOptions): LivePage | undefined {
  const { route, query } = splitAddress(address)
  const record = recordOf(route)
  if (!record || isTabRoute(route)) return void switchTab(route)
  const more = typeof options.query === 'object' ? buildQuery(options.query) : options.query
  return createPage(record, [query, more].filter(Boolean).join('&'), options)
}

export function openPage(route: string, options: OpenOptions = {}): OpenedPage {
  const page = createFromAddress(route, options)
  if (page) stack.value = [...stack.value, page]
  return {
    get isOpen() {
      return Boolean(page && isOpen(page))
    },
    close: () => page && closePage(page),
  }
}

/** Opens a page in place of `former`, unless that has closed. A tab page can't be replaced: the new one opens on top. */
export function replacePage(route: string, options: OpenOptions = {}, former = topPage()): void {
  if (!former || isTab(former)) return void openPage(route, options)
  const page = isOpen(former) && createFromAddress(route, options)
  if (!page) return
  // A page at rest is replaced without animation. If it is still moving in, the new one moves in instead.
  if (!options.animation && former.phase.value === 'still' && drawn.value.includes(former))
    page.animation = 'none'
  stack.value = stack.value.map((one) => (one === former ? page : one))
}

/** Closes this page wherever it is in the stack. The pages above it stay open, and so does the lowest one. */
export function closePage(page: LivePage, { pages = 1, animation }: CloseOptions = {}): void {
  const place = stack.value.indexOf(page)
  if (place < 1) return
  if (animation) page.animation = animation
  stack.value = stack.value.filter((_, at) => at === 0 || at > place || at <= place - pages)
}

/** Closes the uppermost pages. `animation` is that of the top page, in place of the one with which it opened. */
export function goBack(pages = 1, animation?: PageAnimation): void {
  const left = Math.max(1, stack.value.length - Math.max(0, Math.floor(pages)))
  if (left === stack.value.length) return
  if (animation) stack.value.at(-1)!.animation = animation
  stack.value = stack.value.slice(0, left)
}

/** The page of a tab, created at the first call. */
export function tabPage(route: string): LivePage {
  const created = tabPages.value.find((tab) => tab.record.route === route)
  if (created) return created
  const page = createPage(recordOf(route)!)
  tabPages.value = [...tabPages.value, page]
  return page
}

/** Closes every page that is not a tab page. A route that is no tab leads to the home tab. */
export function switchTab(address: string): void {
  const { route } = splitAddress(address)
  const page = tabPage(isTabRoute(route) ? route : homeRoute())
  if (stack.value.length !== 1 || stack.value[0] !== page) stack.value = [page]
}

export function openStartPage(): void {
  openPage(startRoute())
  // The start page soon switches to the home tab.
  loadView(homeRoute()).catch(() => undefined)
}

export const getPages = (): PageInfo[] =>
  stack.value.map(({ record, query, exposed }) => ({ route: record.route, query, exposed }))
