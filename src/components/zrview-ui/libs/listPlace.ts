import type { InjectionKey, ShallowRef } from 'vue'
import type { Paging } from '@/composables/paging'

/** What a paging list hands to the rows inside it. */
export interface ListPlace {
  readonly paging: Paging<unknown>
  /** The element that scrolls. */
  readonly scroller: Readonly<ShallowRef<HTMLElement | undefined>>
}

export const listPlace: InjectionKey<ListPlace> = Symbol('zr-list')
