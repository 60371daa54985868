import {
  computed,
  markRaw,
  ref,
  shallowRef,
  watch,
  type Component,
  type ComponentOptions,
  type Ref,
} from 'vue'
import { closeCover } from './covers'
import { buildQuery, joinAddress, parseQuery, splitAddress } from './query'
import { holdTaps } from './tapShield'
import type {
  BarColors,
  CloseOptions,
  OpenedPage,
  OpenOptions,
  PageAnimation,
  PageInfo,
  PageListeners,
  PageRecord,
  PageSetup,
  PageStyle,
  Query,
  TabItem,
} from './types'

export interface PageHooks {
  show: (() => void)[]
  hide: (() => void)[]
  unload: (() => void)[]
  backPress: (() => boolean | void)[]
  barButton: ((index: number) => void)[]
}

/**
 * - entering, leaving: moves, what lies beneath is in sight
 * - pulled: follows the finger that swipes it back
 * - held: closed, but drawn until the page that opens over it has arrived
 */
export type Phase = 'entering' | 'still' | 'pulled' | 'held' | 'leaving'

/** A page from its opening until it has left the screen. */
export interface LivePage {
  id: number
  record: PageRecord
  query: Query
  address: string
  listeners: PageListeners
  exposed: Record<string, unknown>
  hooks: PageHooks
  /** Its component has been drawn, so its hooks are known. */
  ready: boolean
  shown: boolean
  animation: PageAnimation
  phase: Ref<Phase>
  title: Ref<string>
  colors: Ref<BarColors | undefined>
  button: Ref<string | undefined>
  box: Ref<HTMLElement | undefined>
}

let setup: PageSetup = { pages: [], tabs: [], view: () => () => Promise.reject(new Error('No pages')) }
let records = new Map<string, PageRecord>()
let views = new Map<string, Component>()
let lastId = 0

/** The truth: the open pages from bottom to top. The lowest one is the start page or the current tab. */
export const stack = shallowRef<readonly LivePage[]>([])
/** Tab pages, made when first shown and kept. */
export const tabPages = shallowRef<readonly LivePage[]>([])
/** Every other page that is on the screen or under others, those that are leaving included. */
export const drawn = shallowRef<readonly LivePage[]>([])
export const tabs = shallowRef<readonly TabItem[]>([])
export const badges = ref<Record<number, string | null>>({})

export const has = (page: LivePage, style: PageStyle) => page.record.styles.includes(style)
export const topPage = () => stack.value.at(-1)
export const isTab = (page: LivePage | undefined) => Boolean(page && tabPages.value.includes(page))
/** On the stack, or a tab page, which is never closed. */
export const isOpen = (page: LivePage) => stack.value.includes(page) || isTab(page)
const isTabRoute = (route: string) => setup.tabs.some((tab) => tab.route === route)

export function setUpPages(given: PageSetup): void {
  setup = given
  records = new Map(given.pages.map((record) => [record.route, record]))
  views = new Map()
  stack.value = tabPages.value = drawn.value = []
  tabs.value = given.tabs
  badges.value = {}
}

function usualAnimation({ styles }: PageRecord): PageAnimation {
  if (styles.includes('slides-up')) return 'slide-up'
  return styles.includes('fades-in') ? 'fade' : 'default'
}

function makePage(route: string, query = '', options: OpenOptions = {}): LivePage {
  const record = records.get(route)!
  const { animation = 'default', events = {} } = options
  return markRaw({
    id: ++lastId,
    record,
    query: parseQuery(query),
    address: joinAddress(route, query),
    listeners: events,
    exposed: {},
    hooks: { show: [], hide: [], unload: [], backPress: [], barButton: [] },
    ready: false,
    shown: false,
    animation: animation === 'default' ? usualAnimation(record) : animation,
    phase: ref('still'),
    title: ref(record.title),
    colors: shallowRef(),
    button: ref(record.button?.text),
    box: shallowRef(),
  })
}

/** The page that a route asks for. An unknown route and a tab switch to a tab instead. */
function asked(address: string, options: OpenOptions): LivePage | undefined {
  const { route, query } = splitAddress(address)
  if (!records.has(route) || isTabRoute(route)) return void switchTab(route)
  const more = typeof options.query === 'object' ? buildQuery(options.query) : options.query
  return makePage(route, [query, more].filter(Boolean).join('&'), options)
}

export function openPage(route: string, options: OpenOptions = {}): void {
  const page = asked(route, options)
  if (page) stack.value = [...stack.value, page]
}

/** Opens a page as `openPage` does, for an opener that must know when it has gone, or take it away. */
export function openWatched(route: string, options: OpenOptions = {}): OpenedPage {
  const page = asked(route, options)
  if (page) stack.value = [...stack.value, page]
  return { isOpen: () => Boolean(page && isOpen(page)), close: () => page && closePage(page) }
}

/** In the place of `former`, unless that has closed. Over a tab page, which is never closed, it opens on top. */
export function replacePage(route: string, options: OpenOptions = {}, former = topPage()): void {
  if (!former || isTab(former)) return openPage(route, options)
  const page = isOpen(former) && asked(route, options)
  if (!page) return
  // A page that gives way at once hands its movement on; one that stood still changes on the spot.
  if (!options.animation && former.phase.value === 'still' && drawn.value.includes(former))
    page.animation = 'none'
  stack.value = stack.value.map((one) => (one === former ? page : one))
}

/** Closes this page wherever it stands: those above it stay, and so does the lowest one. */
export function closePage(page: LivePage, { pages = 1, animation }: CloseOptions = {}): void {
  const place = stack.value.indexOf(page)
  if (place < 1) return
  if (animation) page.animation = animation
  stack.value = stack.value.filter((_, at) => at === 0 || at > place || at <= place - pages)
}

/** With `animation` the page in front leaves in another way than it came. */
export function goBack(pages = 1, animation?: PageAnimation): void {
  const left = Math.max(1, stack.value.length - Math.max(0, Math.floor(pages)))
  if (left === stack.value.length) return
  if (animation) stack.value.at(-1)!.animation = animation
  stack.value = stack.value.slice(0, left)
}

/** Closes every page that is not a tab page. A route that is no tab leads to the home tab. */
export function switchTab(address: string): void {
  const { route } = splitAddress(address)
  const wanted = isTabRoute(route) ? route : setup.tabs[0].route
  let page = tabPages.value.find((tab) => tab.record.route === wanted)
  if (!page) {
    page = makePage(wanted)
    tabPages.value = [...tabPages.value, page]
  }
  if (stack.value.length !== 1 || stack.value[0] !== page) stack.value = [page]
}

export function openStartPage(): void {
  openPage(setup.pages[0].route)
  // It hands over to the home tab in a moment.
  loadView(setup.tabs[0].route).catch(() => undefined)
}

/** Not the start page, which shows nothing of its own, and no overlay, which needs a page beneath. */
export const canBeAddressed = (route: string) =>
  route !== setup.pages[0].route && records.get(route)?.styles.includes('overlay') === false

export const getPages = (): PageInfo[] =>
  stack.value.map(({ record, query, exposed }) => ({ route: record.route, query, exposed }))

/** The badge of a tab bar item; null or an empty text takes it away. */
export function setTabBadge(index: number, text: string | null): void {
  badges.value[index] = text
}

// ── Hooks ──

/** One hook that fails doesn't keep the others from running. */
export function run<T extends unknown[], R>(hooks: readonly ((...values: T) => R)[], ...values: T): R[] {
  return [...hooks].flatMap((hook) => {
    try {
      return [hook(...values)]
    } catch (fault) {
      console.error(fault)
      return []
    }
  })
}

let inFront = true

/** The topmost page that is no overlay, and the overlays above it. */
function facing(): readonly LivePage[] {
  if (!inFront) return []
  const lowest = stack.value.findLastIndex((page) => !has(page, 'overlay'))
  return stack.value.slice(Math.max(0, lowest))
}

function tellShown(before: readonly LivePage[]): void {
  const now = facing()
  for (const page of new Set([...before, ...tabPages.value]))
    if (page.shown && !now.includes(page)) {
      page.shown = false
      run(page.hooks.hide)
    }
  for (const page of now)
    if (page.ready && !page.shown) {
      page.shown = true
      run(page.hooks.show)
    }
}

/** The app has come to the foreground or left it. */
export function setInFront(front: boolean): void {
  inFront = front
  tellShown(stack.value)
}

let drawnFirst: () => void
export const firstDrawing = new Promise<void>((resolve) => (drawnFirst = resolve))

/** The page's component stands on the screen. */
export function pageDrawn(page: LivePage): void {
  drawnFirst()
  if (!isTab(page)) holdTaps()
  page.ready = true
  tellShown(stack.value)
}

/**
 * The phone's back key, the edge swipe and the arrow of the title bar. In contrast to `goBack` the page can
 * keep itself open.
 */
export function pressBack(): void {
  if (!closeCover()) leaveByBack()
}

/** A back press that no popup takes. */
export function leaveByBack(): void {
  const page = topPage()
  if (!page || run(page.hooks.backPress).includes(true)) return
  if (stack.value.length > 1) goBack()
  else if (has(page, 'quit')) setup.leaveApp?.()
  else switchTab(setup.tabs[0].route)
}

// ── What is drawn ──

/** Pages that are at least partly in sight. */
export const inSight = computed(() => {
  const seen = new Set<LivePage>()
  for (const page of [...drawn.value].reverse()) {
    seen.add(page)
    const moves = ['entering', 'pulled', 'leaving'].includes(page.phase.value)
    if (!moves && !has(page, 'overlay')) return seen
  }
  const [root] = stack.value
  if (isTab(root)) seen.add(root)
  return seen
})

/**
 * Style of a page that is out of sight. With `visibility` alone the browser would compute the styles of all its elements
 * anew when it is covered, and again on the way back. Intersection observers in it report that nothing intersects.
 */
export const outOfSight = { visibility: 'hidden', contentVisibility: 'hidden' } as const

const without = (...pages: LivePage[]) => {
  drawn.value = drawn.value.filter((page) => !pages.includes(page))
}

export function entered(page: LivePage): void {
  if (page.phase.value !== 'entering') return
  page.phase.value = 'still'
  without(...drawn.value.filter(({ phase }) => phase.value === 'held'))
}

export const gone = (page: LivePage) => without(page)

/** Runs once for all changes of a tick: a page that opened and closed within it never was. */
function settle(now: readonly LivePage[], before: readonly LivePage[]): void {
  const gone = before.filter((page) => !now.includes(page) && !isTab(page)).reverse()
  const top = now.at(-1)
  const opened = now.filter((page) => !before.includes(page) && !isTab(page))
  const covers = Boolean(top && opened.includes(top))
  const enters = covers && before.length > 0 && top?.animation !== 'none'
  // Going back moves the closed page away; another tab stands there at once.
  const moves = covers ? enters : now[0] === before[0]
  const seen = inSight.value

  // The tab bar stays where it is: from tab to tab the finger may be quick.
  if (top !== before.at(-1) && !(isTab(top) && isTab(before.at(-1)))) holdTaps()
  if (!enters) without(...drawn.value.filter(({ phase }) => phase.value === 'held'))
  for (const page of gone) {
    if (!moves || page.animation === 'none' || !seen.has(page)) without(page)
    else page.phase.value = enters && !has(page, 'overlay') ? 'held' : 'leaving'
  }
  if (top && enters) top.phase.value = 'entering'
  // What stood there at once leaves as its kind does.
  for (const page of opened) if (page.animation === 'none') page.animation = usualAnimation(page.record)
  for (const page of opened) {
    // What has replaced a covered page lies beneath the cover too.
    const cover = drawn.value.findIndex((other) => now.indexOf(other) > now.indexOf(page))
    const place = cover < 0 ? drawn.value.length : cover
    drawn.value = [...drawn.value.slice(0, place), page, ...drawn.value.slice(place)]
  }

  for (const page of gone) run(page.hooks.unload)
  tellShown(before.filter((page) => !gone.includes(page)))
}

watch(stack, settle)

const arrived = shallowRef<LivePage>()
watch(
  () => [topPage(), topPage()?.phase.value] as const,
  ([top, phase]) => {
    if (phase !== 'entering') arrived.value = top
  },
)

/**
 * The page on top hears the user. The one that it covers is told to be still only when it has been covered: that styles
 * all of it anew, which would hold up the answer to the tap.
 */
export const isStill = (page: LivePage | undefined) => page !== topPage() && page !== arrived.value

// ── The pages' components ──

export const viewOf = (route: string) => views.get(route)
export const startsEmpty = ({ record }: LivePage) =>
  Boolean((viewOf(record.route) as ComponentOptions | undefined)?.startsEmpty)

export async function loadView(route: string): Promise<Component> {
  const view = views.get(route) ?? markRaw((await setup.view(route)()).default)
  views.set(route, view)
  return view
}
