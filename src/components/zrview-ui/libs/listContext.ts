import type { InjectionKey, ShallowRef } from 'vue'
import type { Paging } from '@/composables/paging'

/** What `zr-list` provides to the components inside it. */
export interface ListContext {
  readonly paging: Paging<unknown>
  /** The element that scrolls. */
  readonly scroller: Readonly<ShallowRef<HTMLElement | undefined>>
}

export const listContext: InjectionKey<ListContext> = Symbol('zr-list')
