/** The hooks of a page, for its setup and that of any component inside it, and the hooks of the app. */
import { getCurrentScope, onBeforeMount, onMounted, onScopeDispose } from 'vue'
import { appEvents, type AppEventListener, type AppEventName } from './appEvents'
import { callHooks, type PageHooks } from './livePage'
import { isOpen } from './stack'
import type { Query } from './types'
import { currentPage } from './usePageContext'
import { setAppInForeground } from './visibility'

/** Adds a hook until its component is unmounted. */
function add<T>(hooks: T[], hook: T): void {
  hooks.push(hook)
  if (getCurrentScope()) onScopeDispose(() => void hooks.splice(hooks.indexOf(hook), 1))
}

const addToPage = <K extends keyof PageHooks>(name: K, hook: PageHooks[K][number]) =>
  add(currentPage().hooks[name] as PageHooks[K][number][], hook)

/** Called once, after setup and before the first render. */
export function onLoad(hook: (query: Query) => void): void {
  const { query } = currentPage()
  onBeforeMount(() => hook(query))
}

/** Called when the page is first shown, and whenever the user returns to it from another page or another app. */
export function onShow(hook: () => void): void {
  const page = currentPage()
  add(page.hooks.show, hook)
  // For a component that is mounted while its page is already shown.
  onMounted(() => page.shown && callHooks([hook]))
}

export const onHide = (hook: () => void) => addToPage('hide', hook)
export const onUnload = (hook: () => void) => addToPage('unload', hook)
/** Back key, edge swipe or arrow of the title bar. Return `true` to keep the page open. `goBack` doesn't call it. */
export const onBackPress = (hook: () => boolean | void) => addToPage('backPress', hook)
export const onBarButtonTap = (hook: (index: number) => void) => addToPage('barButton', hook)

/** Listens to app events for as long as the page is open, also while another page covers it. */
export function onAppEvent<Name extends AppEventName>(
  names: Name | readonly Name[],
  listener: AppEventListener<Name>,
): void {
  const page = currentPage()
  // A closed page stays mounted until its closing animation has ended.
  for (const name of [names].flat() as Name[])
    onScopeDispose(appEvents.on(name, (value) => isOpen(page) && listener(value)))
}

const launch: (() => void)[] = []
const show: (() => void)[] = []

export const onAppLaunch = (hook: () => void) => add(launch, hook)
export const onAppShow = (hook: () => void) => add(show, hook)

export function callLaunchHooks(): void {
  callHooks(launch.splice(0))
  callHooks(show)
}

export function callForegroundHooks(front: boolean): void {
  if (front) callHooks(show)
  setAppInForeground(front)
}
