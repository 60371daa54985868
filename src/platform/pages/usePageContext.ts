/*
 * Gives components inside a page a handle on that page. The page arrives by Vue's provide and
 * inject under `pageKey`, and the handle closes over it. Stack and mask state is read by getters,
 * so it is current at each access, while route, query and address are read once, when the handle
 * is built.
 */
import { inject, type InjectionKey } from 'vue'
import type { LivePage } from './livePage'
import { isMasked, maskPage, unmaskPage } from './mask'
import { measure } from './measures'
import type { Open } from './navigation'
import type { Link, Route } from './routes'
import { closePage, isOpen, replacePage, topPage } from './stack'
import type { OpenOptions, PageContext } from './types'

export const pageKey: InjectionKey<LivePage> = Symbol('page')

export function currentPage(): LivePage {
  const page = inject(pageKey, undefined)
  // Passing `undefined` as the default keeps Vue from warning about a missing key, so this error
  // is the one report.
  if (!page) throw new Error('Only to be called in the setup of a page or of a component inside one')
  return page
}

/**
 * The page around the caller: its query, mask and closing. `usePage` adds status, dialogs and reloading. If the route is
 * named, query and answers are typed.
 */
export function usePageContext<At extends Route | Link = Link>(): PageContext<At>
export function usePageContext(): PageContext {
  const page = currentPage()
  return {
    route: page.record.route,
    query: page.query,
    address: page.address,
    get isTop() {
      return topPage() === page
    },
    get isOpen() {
      return isOpen(page)
    },
    get isMasked() {
      return isMasked(page)
    },
    instance: page,
    emit(name, ...values) {
      // Looks through own entries only, so a name like "toString" can't reach an inherited
      // function.
      const listener = Object.entries(page.listeners).find(([key]) => key === name)?.[1]
      listener?.(...(values as never[]))
    },
    close: (options) => closePage(page, options),
    replace: ((route: string, options?: OpenOptions) => replacePage(route, options, page)) as Open,
    showLoading: (title) => maskPage(page, title),
    hideLoading: () => unmaskPage(page),
    // Merges into the existing object: earlier members stay, and one of the same name is replaced.
    expose: (members) => void Object.assign(page.exposed, members),
    setTitle: (title) => void (page.title.value = title),
    setBarColor: (colors) => void (page.colors.value = colors),
    setBarButton: (text) => void (page.button.value = text),
    measures: () => measure(page),
  }
}
