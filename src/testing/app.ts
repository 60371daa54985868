/** Opens real pages under jsdom, in the app's own frame and against the stand-in server. */
import { format } from 'node:util'
import { mount, type VueWrapper } from '@vue/test-utils'
import { afterEach, beforeEach, expect, vi } from 'vitest'
import { defineComponent, type Component } from 'vue'
import { installServices } from '@/app/start'
import App from '@/App.vue'
import { pages, tabs, view } from '@/pages'
import { hideToast, setUpPages, storage, type Link, type OpenOptions, type Route } from '@/platform'
import { tellLaunch } from '@/platform/pages/hooks'
import { openPage, openStartPage, switchTab } from '@/platform/pages/stack'
import { $api } from '@/project/api'
import { store } from '@/project/store'
import { $user } from '@/project/user'
import { completeBrowser, useNodeFiles } from './dom'
import { connect, disconnect, server, settle } from './network'
import { forgetToasts, screenOf, type Screen } from './screen'

export { server, settle } from './network'
export type { Screen } from './screen'

// Nothing has a size here, so lists draw all their rows.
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
  /** The mobile number of a demo account, or `false` for a visitor. Without it: the main demo account. */
  user?: string | false
  /** `false`: the start page has not stored the markets yet. */
  markets?: boolean
  /** What the opener would have done, such as storing a hand-over record. Its calls are not noted or refused. */
  before?: () => unknown
  /** Further pages that are real. Overlays always are; every other page opens blank. */
  real?: RegExp
  /** Components in place of pages, by route: to try a composable or a part in a page. */
  views?: Record<string, Component>
}

const Blank = defineComponent(() => () => null)
const freshStore = structuredClone({ ...store.state })
const bare = (route: string) => route.replace(/^\/|\?.*/g, '')

let wrapper: VueWrapper | undefined
let faults: string[] = []

/** What has reached the console as an error or a warning. Whatever a test doesn't take from here fails it. */
export const takeFaults = (): string[] => faults.splice(0)

/** Without the form; the app hears of it as of any login. */
export async function logIn(mobile?: string): Promise<void> {
  await $user.login(server.logIn(mobile))
  await settle()
}

/** Opens one more page over the present ones. */
export async function open(route: Route | Link, options?: OpenOptions): Promise<void> {
  openPage(route, options)
  await settle()
}

function mountApp(route: string, { real, views = {} }: AppOptions): VueWrapper {
  const own = new Map(Object.entries(views).map(([name, component]) => [bare(name), component]))
  const isReal = (asked: string) =>
    asked === route ||
    real?.test(asked) ||
    pages.some((page) => page.route === asked && page.styles.includes('overlay'))
  wrapper?.unmount()
  setUpPages({
    pages,
    tabs,
    view: (asked) =>
      isReal(asked) && !own.has(asked) ? view(asked) : async () => ({ default: own.get(asked) ?? Blank }),
  })
  // Nothing is painted here, so nothing waits for it.
  const stubs = { ZrLater: { template: '<slot />' } }
  return (wrapper = mount(App, { attachTo: document.body, global: { plugins: [installServices], stubs } }))
}

/** The app with this page over the home tab, as it stands once the page has loaded. */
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

/** The app from its start page on, with nothing but what the test has stored. Once more: a restart. */
export async function launchApp(
  options: Pick<AppOptions, 'before' | 'real' | 'views'> = {},
): Promise<Screen> {
  const screen = screenOf(mountApp(pages[0].route, options))
  tellLaunch()
  await options.before?.()
  openStartPage()
  await settle()
  return screen
}

completeBrowser()
await useNodeFiles()

beforeEach(() => {
  connect()
  faults = []
  for (const level of ['error', 'warn'] as const)
    vi.spyOn(console, level).mockImplementation((...values: unknown[]) => void faults.push(format(...values)))
})

afterEach(async () => {
  vi.useRealTimers()
  const untaken = takeFaults()
  // Pages close as they do in the app, so that they end what they have started.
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
  expect(untaken, 'errors and warnings on the console').toEqual([])
})
