import { shallowReactive, watch } from 'vue'
import { hideMask, showMask } from '../feedback/toastAndMask'
import type { LivePage } from './livePage'
import { isOpen, topPage } from './stack'

const MASK_MS = 25000

/** Each page has its own loading mask. Only that of the top page is on the screen. */
const masks = shallowReactive(new Map<LivePage, { title: string; timer: ReturnType<typeof setTimeout> }>())

export const isMasked = (page: LivePage): boolean => masks.has(page)

export function maskPage(page: LivePage, title = ''): void {
  if (!isOpen(page)) return
  clearTimeout(masks.get(page)?.timer)
  masks.set(page, { title, timer: setTimeout(() => unmaskPage(page), MASK_MS) })
}

export function unmaskPage(page: LivePage): void {
  clearTimeout(masks.get(page)?.timer)
  masks.delete(page)
}

export const hideAllMasks = (): void => [...masks.keys()].forEach(unmaskPage)

watch(
  () => {
    const page = topPage()
    return page && masks.get(page)
  },
  (shown) => (shown ? showMask(shown.title) : hideMask()),
  { flush: 'sync' },
)
