import { markRaw, ref, shallowRef, type Ref } from 'vue'
import { joinAddress, parseQuery } from './query'
import type {
  BarColors,
  OpenOptions,
  PageAnimation,
  PageListeners,
  PageRecord,
  PageStyle,
  Query,
} from './types'

export interface PageHooks {
  show: (() => void)[]
  hide: (() => void)[]
  unload: (() => void)[]
  backPress: (() => boolean | void)[]
  barButton: ((index: number) => void)[]
}

/**
 * - entering, leaving: the page moves, so the one below it can be seen
 * - pulled: it follows the finger of a back swipe
 * - held: it is closed, but stays drawn until the page that opens over it has arrived
 */
export type Phase = 'entering' | 'still' | 'pulled' | 'held' | 'leaving'

/** A page from its opening until it has left the screen. */
export interface LivePage {
  id: number
  record: PageRecord
  query: Query
  address: string
  listeners: PageListeners
  exposed: Record<string, unknown>
  hooks: PageHooks
  /** The page's component is mounted, so its hooks are known. */
  ready: boolean
  shown: boolean
  animation: PageAnimation
  phase: Ref<Phase>
  title: Ref<string>
  colors: Ref<BarColors | undefined>
  button: Ref<string | undefined>
  box: Ref<HTMLElement | undefined>
}

let lastId = 0

export function createPage(record: PageRecord, query = '', options: OpenOptions = {}): LivePage {
  const { animation = 'default', events = {} } = options
  return markRaw({
    id: ++lastId,
    record,
    query: parseQuery(query),
    address: joinAddress(record.route, query),
    listeners: events,
    exposed: {},
    hooks: { show: [], hide: [], unload: [], backPress: [], barButton: [] },
    ready: false,
    shown: false,
    animation: animation === 'default' ? usualAnimation(record) : animation,
    phase: ref('still'),
    title: ref(record.title),
    colors: shallowRef(),
    button: ref(record.button?.text),
    box: shallowRef(),
  })
}

export function usualAnimation({ styles }: PageRecord): PageAnimation {
  if (styles.includes('slides-up')) return 'slide-up'
  return styles.includes('fades-in') ? 'fade' : 'default'
}

export const hasStyle = (page: LivePage, style: PageStyle) => page.record.styles.includes(style)

/** Calls all hooks, even if one of them throws, and returns what the others returned. */
export function callHooks<T extends unknown[], R>(
  hooks: readonly ((...values: T) => R)[],
  ...values: T
): R[] {
  return [...hooks].flatMap((hook) => {
    try {
      return [hook(...values)]
    } catch (error) {
      console.error(error)
      return []
    }
  })
}
