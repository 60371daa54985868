import { mount, type ComponentMountingOptions } from '@vue/test-utils'
import { shallowRef, type Component } from 'vue'
import { pageKey } from '@/platform/pages/hooks'
import type { LivePage } from '@/platform/pages/stack'

type Tell = (entries: { isIntersecting: boolean }[]) => void
const ends = new Set<Tell>()

/** Brings the end of every list into sight. */
export const reachEnd = (): void => ends.forEach((tell) => tell([{ isIntersecting: true }]))

class SightObserver {
  constructor(private tell: Tell) {}
  observe = (): void => void ends.add(this.tell)
  disconnect = (): void => void ends.delete(this.tell)
}
class SizeObserver {
  observe = (): void => {}
  unobserve = (): void => {}
  disconnect = (): void => {}
}

/** Draws a component under jsdom as if it stood in a page, whose box is the document's body. */
export function mountInPage<Props>(component: Component, options: ComponentMountingOptions<Props> = {}) {
  Object.assign(globalThis, { IntersectionObserver: SightObserver, ResizeObserver: SizeObserver })
  const page = {
    record: { route: 'test', title: '', styles: [] },
    box: shallowRef(document.body),
    hooks: { show: [], hide: [], unload: [], backPress: [], barButton: [] },
  } as unknown as LivePage
  return mount(component, {
    attachTo: document.body,
    global: { provide: { [pageKey as symbol]: page } },
    ...(options as object),
  })
}

/** What a popup shows stands in the page's box, not in its owner. */
export const inPage = <Element extends HTMLElement>(selector: string): Element[] => [
  ...document.body.querySelectorAll<Element>(selector),
]
export const byText = (text: string, selector = '*'): HTMLElement =>
  inPage(selector).findLast((element) => element.textContent?.trim() === text)!
