import {
  computed,
  getCurrentScope,
  inject,
  onBeforeMount,
  onMounted,
  onScopeDispose,
  type InjectionKey,
} from 'vue'
import { appEvents, type AppEventListener, type AppEventName } from './appEvents'
import { isMasked, mask, unmask } from './mask'
import { measure } from './measures'
import type { Open } from './navigation'
import type { Link, Route } from './routes'
import {
  closePage,
  isOpen,
  replacePage,
  run,
  setInFront,
  stack,
  type LivePage,
  type PageHooks,
} from './stack'
import type { OpenOptions, PageContext, Query } from './types'

export const pageKey: InjectionKey<LivePage> = Symbol('page')

function currentPage(): LivePage {
  const page = inject(pageKey, undefined)
  if (!page) throw new Error('Only to be called in the setup of a page or of a part of one')
  return page
}

/** In the setup of a page or of any component inside one. With its route named, query and answers are typed. */
export function usePageContext<At extends Route | Link = Link>(): PageContext<At>
export function usePageContext(): PageContext {
  const page = currentPage()
  return {
    route: page.record.route,
    query: page.query,
    address: page.address,
    isTop: computed(() => stack.value.at(-1) === page),
    isOpen: computed(() => isOpen(page)),
    box: page.box,
    emit(name, ...values) {
      const listener = Object.entries(page.listeners).find(([key]) => key === name)?.[1]
      listener?.(...(values as never[]))
    },
    close: (options) => closePage(page, options),
    replace: ((route: string, options?: OpenOptions) => replacePage(route, options, page)) as Open,
    showLoading: (title) => mask(page, title),
    hideLoading: () => unmask(page),
    isMasked: computed(() => isMasked(page)),
    expose: (members) => void Object.assign(page.exposed, members),
    setTitle: (title) => void (page.title.value = title),
    setBarColor: (colors) => void (page.colors.value = colors),
    setBarButton: (text) => void (page.button.value = text),
    measures: () => measure(page),
  }
}

function add<T>(hooks: T[], hook: T): void {
  hooks.push(hook)
  if (getCurrentScope()) onScopeDispose(() => void hooks.splice(hooks.indexOf(hook), 1))
}

const addToPage = <K extends keyof PageHooks>(name: K, hook: PageHooks[K][number]) =>
  add(currentPage().hooks[name] as PageHooks[K][number][], hook)

// The hooks of a page, for its setup and for the composables and components in it. All that are set run, in
// their order.

/** Once, right after setup and before the first drawing. */
export function onLoad(hook: (query: Query) => void): void {
  const { query } = currentPage()
  onBeforeMount(() => hook(query))
}

/** The first time, and at every return from a page above or of the app to the foreground. */
export function onShow(hook: () => void): void {
  const page = currentPage()
  add(page.hooks.show, hook)
  // A part that joins a page on the screen has its first time now.
  onMounted(() => page.shown && run([hook]))
}

export const onHide = (hook: () => void) => addToPage('hide', hook)
export const onUnload = (hook: () => void) => addToPage('unload', hook)
/** Back key, edge swipe or arrow of the title bar: `true` keeps the page open. `goBack` doesn't ask. */
export const onBackPress = (hook: () => boolean | void) => addToPage('backPress', hook)
export const onBarButtonTap = (hook: (index: number) => void) => addToPage('barButton', hook)

/** Hears app events for as long as the page is open, also while it is covered. */
export function onAppEvent<Name extends AppEventName>(
  names: Name | readonly Name[],
  listener: AppEventListener<Name>,
): void {
  const page = currentPage()
  // A closed page stays drawn while it moves away.
  for (const name of [names].flat() as Name[])
    onScopeDispose(appEvents.on(name, (value) => isOpen(page) && listener(value)))
}

// The hooks of the app.

const launch: (() => void)[] = []
const show: (() => void)[] = []
const hide: (() => void)[] = []

export const onAppLaunch = (hook: () => void) => add(launch, hook)
export const onAppShow = (hook: () => void) => add(show, hook)
export const onAppHide = (hook: () => void) => add(hide, hook)

export function tellLaunch(): void {
  run(launch.splice(0))
  run(show)
}

export function tellFront(front: boolean): void {
  run(front ? show : hide)
  setInFront(front)
}
