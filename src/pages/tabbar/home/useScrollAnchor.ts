import { onBeforeUnmount, watch, type ShallowRef } from 'vue'

interface Scroller {
  scrollTop(): number
  scrollTo(scrollTop: number): void
}

/**
 * Keeps the rows at their place on the screen when `head` above them changes its height. Most browsers do this
 * themselves (scroll anchoring), but not those of iPhones.
 */
export function useScrollAnchor(head: Readonly<ShallowRef<HTMLElement | null>>, scroller: Scroller): void {
  if (CSS.supports('overflow-anchor', 'auto')) return
  let height = 0
  const observer = new ResizeObserver(([{ contentRect }]) => {
    // It has no height while it is not in the document.
    if (!contentRect.height) return
    const [before, scrollTop] = [height, scroller.scrollTop()]
    height = contentRect.height
    // Not while the head fills half of the screen: then the user is reading the head.
    if (before && scrollTop > before - window.innerHeight / 2) scroller.scrollTo(scrollTop + height - before)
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
