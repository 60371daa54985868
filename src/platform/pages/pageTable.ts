/** The pages and tabs that the app has set up, and the pages' components once they are loaded. */
import { markRaw, ref, shallowRef, type Component, type ComponentOptions } from 'vue'
import type { PageRecord, PageSetup, TabItem } from './types'

let setup: PageSetup = { pages: [], tabs: [], view: () => () => Promise.reject(new Error('No pages')) }
let records = new Map<string, PageRecord>()
let views = new Map<string, Component>()

export const tabs = shallowRef<readonly TabItem[]>([])
/** Texts of the badges in the tab bar, by the tab's index. */
export const badges = ref<Record<number, string | null>>({})

export function setPageTable(given: PageSetup): void {
  setup = given
  records = new Map(given.pages.map((record) => [record.route, record]))
  views = new Map()
  tabs.value = given.tabs
  badges.value = {}
}

export const recordOf = (route: string) => records.get(route)
export const startRoute = () => setup.pages[0].route
export const homeRoute = () => setup.tabs[0].route
export const isTabRoute = (route: string) => setup.tabs.some((tab) => tab.route === route)
export const leaveApp = () => setup.leaveApp?.()

/** Whether the browser's address may name the page: not the start page, and no overlay, which needs a page below. */
export const canBeAddressed = (route: string) =>
  route !== startRoute() && recordOf(route)?.styles.includes('overlay') === false

/** The badge of a tab bar item; null or an empty text removes it. */
export function setTabBadge(index: number, text: string | null): void {
  badges.value[index] = text
}

/** The page's component, if it is loaded already. */
export const viewOf = (route: string) => views.get(route)

export const startsEmpty = (route: string) =>
  Boolean((viewOf(route) as ComponentOptions | undefined)?.startsEmpty)

export async function loadView(route: string): Promise<Component> {
  const view = views.get(route) ?? markRaw((await setup.view(route)()).default)
  views.set(route, view)
  return view
}
