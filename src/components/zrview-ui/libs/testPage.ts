import { mount, type ComponentMountingOptions } from '@vue/test-utils'
import { shallowRef, type Component } from 'vue'
import type { LivePage } from '@/platform/pages/livePage'
import { stack } from '@/platform/pages/stack'
import { pageKey } from '@/platform/pages/usePageContext'
import { completeBrowser } from '@/testing/dom'

export { reachEnd } from '@/testing/dom'

/** Mounts a component in jsdom as if it were part of a page. The document's body stands for the page's element. */
export function mountInPage<Props>(component: Component, options: ComponentMountingOptions<Props> = {}) {
  completeBrowser()
  const page = {
    record: { route: 'test', title: '', styles: [] },
    box: shallowRef(document.body),
    phase: shallowRef('still'),
    hooks: { show: [], hide: [], unload: [], backPress: [], barButton: [] },
  } as unknown as LivePage
  stack.value = [page]
  return mount(component, {
    attachTo: document.body,
    global: { provide: { [pageKey as symbol]: page } },
    ...(options as object),
  })
}

/** Popups are drawn in the page's element, outside the component that contains them. */
export const inPage = <Element extends HTMLElement>(selector: string): Element[] => [
  ...document.body.querySelectorAll<Element>(selector),
]
export const byText = (text: string, selector = '*'): HTMLElement =>
  inPage(selector).findLast((element) => element.textContent?.trim() === text)!
