import { shallowReactive, watch } from 'vue'
import { hideMask, showMask } from '../feedback/notice'
import { isOpen, topPage, type LivePage } from './stack'

const MASK_MS = 25000

/** Each page has a mask of its own. Only that of the page on top is on the screen. */
const masks = shallowReactive(new Map<LivePage, { title: string; timer: ReturnType<typeof setTimeout> }>())

export const isMasked = (page: LivePage): boolean => masks.has(page)

export function mask(page: LivePage, title = ''): void {
  if (!isOpen(page)) return
  clearTimeout(masks.get(page)?.timer)
  masks.set(page, { title, timer: setTimeout(() => unmask(page), MASK_MS) })
}

export function unmask(page: LivePage): void {
  clearTimeout(masks.get(page)?.timer)
  masks.delete(page)
}

/** Ends the loading mask of every page. */
export const hideAllMasks = (): void => [...masks.keys()].forEach(unmask)

watch(
  () => {
    const page = topPage()
    return page && masks.get(page)
  },
  (shown) => (shown ? showMask(shown.title) : hideMask()),
  { flush: 'sync' },
)
