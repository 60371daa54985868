import { onBeforeUnmount, watch, type ShallowRef } from 'vue'

interface Scroller {
  /** How far the reader has come, in px. */
  place(): number
  scrollTo(place: number): void
}

/**
 * Keeps what is being read in its place when `head`, which stands above it, grows. Most browsers do so by themselves;
 * those of iPhones don't.
 */
export function useHeldPlace(head: Readonly<ShallowRef<HTMLElement | null>>, scroller: Scroller): void {
  if (CSS.supports('overflow-anchor', 'auto')) return
  let height = 0
  const observer = new ResizeObserver(([{ contentRect }]) => {
    // Out of the document it has no height.
    if (!contentRect.height) return
    const [before, place] = [height, scroller.place()]
    height = contentRect.height
    // Half a screen of the head in sight: then it is the head that is being read.
    if (before && place > before - window.innerHeight / 2) scroller.scrollTo(place + height - before)
  })
  watch(
    head,
    (element) => {
      observer.disconnect()
      if (element) observer.observe(element)
    },
    { flush: 'post' },
  )
  onBeforeUnmount(() => observer.disconnect())
}
