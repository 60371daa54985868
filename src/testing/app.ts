/** Opens the app's real pages in jsdom, with the stand-in server. */
import { format } from 'node:util'
import { mount, type VueWrapper } from '@vue/test-utils'
import { afterEach, beforeEach, expect, vi } from 'vitest'
import { defineComponent, type Component } from 'vue'
import { installServices } from '@/app/start'
import App from '@/App.vue'
import { pages, tabs, view } from '@/pages'
import { hideToast, setUpPages, storage, type Link, type OpenOptions, type Route } from '@/platform'
import { callLaunchHooks } from '@/platform/pages/hooks'
import { openPage, openStartPage, switchTab } from '@/platform/pages/stack'
import { $api } from '@/project/api'
import { store } from '@/project/store'
import { $user } from '@/project/user'
import { completeBrowser, useNodeFiles } from './dom'
import { connect, disconnect, server, settle } from './network'
import { forgetToasts, screenOf, type Screen } from './screen'

export { server, settle } from './network'
export type { Screen } from './screen'

// Elements have no size in jsdom, so lists must render all their rows.
vi.mock('virtua/vue', async () => {
  const { defineComponent } = await import('vue')
  const Virtualizer = defineComponent(
    (props: { data: unknown[] }, { slots }) =>
      () =>
        props.data.map((item, index) => slots.default?.({ item, index })),
    { inheritAttrs: false, props: { data: { type: Array, required: true } } },
  )
  return { Virtualizer }
})

export interface AppOptions extends Pick<OpenOptions, 'query' | 'events'> {
  /** The mobile number of a demo account, or `false` for a visitor. By default the main demo account. */
  user?: string | false
  /** `false` if the start page hasn't stored the markets yet. */
  markets?: boolean
  /** Does what the page's opener would do, such as storing a record for it. Its calls are neither logged nor refused. */
  before?: () => unknown
  /** Further pages that are not replaced by an empty one. Overlays never are. */
  real?: RegExp
  /** Components that replace pages, by route: to test a composable or a component inside a page. */
  views?: Record<string, Component>
}

const Blank = defineComponent(() => () => null)
const freshStore = structuredClone({ ...store.state })
/** Without the leading "/" and the query. */
const bare = (route: string) => route.replace(/^\/|\?.*/g, '')

let wrapper: VueWrapper | undefined
let consoleErrors: string[] = []

/** Returns the errors and warnings on the console since the last call. A test fails if any are left at its end. */
export const takeConsoleErrors = (): string[] => consoleErrors.splice(0)

/** Logs in without the login page. The app is notified as usual. */
export async function logIn(mobile?: string): Promise<void> {
  await $user.login(server.logIn(mobile))
  await settle()
}

/** Opens another page on top. */
export async function open(route: Route | Link, options?: OpenOptions): Promise<void> {
  openPage(route, options)
  await settle()
}

function mountApp(route: string, { real, views = {} }: AppOptions): VueWrapper {
  const own = new Map(Object.entries(views).map(([name, component]) => [bare(name), component]))
  const isReal = (other: string) =>
    other === route ||
    real?.test(other) ||
    pages.some((page) => page.route === other && page.styles.includes('overlay'))
  wrapper?.unmount()
  setUpPages({
    pages,
    tabs,
    view: (other) =>
      isReal(other) && !own.has(other) ? view(other) : async () => ({ default: own.get(other) ?? Blank }),
  })
  // jsdom paints nothing, so `zr-later` would never show its content.
  const stubs = { ZrLater: { template: '<slot />' } }
  return (wrapper = mount(App, { attachTo: document.body, global: { plugins: [installServices], stubs } }))
}

/** Opens a page over the home tab. Resolves when it is loaded. */
export async function openApp(route: Route | Link, options: AppOptions = {}): Promise<Screen> {
  const { user, markets = true, before, query, events } = options
  await settle()
  await server.unwatched(async () => {
    if (markets) $user.saveSiteGroups((await $api.base.loadSiteGroups({ site_code: '' })).data)
    if (user !== false) {
      await $user.login(server.logIn(user))
      await $user.reloadUserWalletInfo()
    }
    await before?.()
  })
  const screen = screenOf(mountApp(bare(route), options))
  if (!tabs.some((tab) => tab.route === bare(route))) {
    switchTab('/pages/tabbar/home/home')
    await settle()
  }
  await open(route, { query, events })
  return screen
}

/** Starts the app with its start page and only what the test has stored. A second call restarts it. */
export async function launchApp(
  options: Pick<AppOptions, 'before' | 'real' | 'views'> = {},
): Promise<Screen> {
  const screen = screenOf(mountApp(pages[0].route, options))
  callLaunchHooks()
  await options.before?.()
  openStartPage()
  await settle()
  return screen
}

completeBrowser()
await useNodeFiles()

beforeEach(() => {
  connect()
  consoleErrors = []
  for (const level of ['error', 'warn'] as const)
    vi.spyOn(console, level).mockImplementation(
      (...values: unknown[]) => void consoleErrors.push(format(...values)),
    )
})

afterEach(async () => {
  vi.useRealTimers()
  const left = takeConsoleErrors()
  // Closes the pages as the app does, so that their timers and requests end.
  if (wrapper) switchTab('/pages/tabbar/home/home')
  await settle()
  wrapper?.unmount()
  wrapper = undefined
  await disconnect()
  hideToast()
  forgetToasts()
  for (const key of storage.keys()) storage.remove(key)
  Object.assign(store.state, structuredClone(freshStore))
  vi.restoreAllMocks()
  expect(left, 'errors and warnings on the console').toEqual([])
})
