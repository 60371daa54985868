import { inject, onBeforeUnmount, onUpdated, watch, type ShallowRef } from 'vue'
import { listContext } from '@/components/zrview-ui/libs/listContext'

/** Nearer to the list's edges than this, a column is about to be seen. */
const NEAR = '300px 0px'

/**
 * Marks the children of `box` that are far from the screen with `data-far`. The browser paints thousands of pixels
 * beyond a list's edges, and goes through all that it has painted whenever anything changes: with the pictures of all
 * columns a goods page opens a third later. `content-visibility` reaches too far to help.
 */
export function useFarColumns(box: Readonly<ShallowRef<HTMLElement | null>>): void {
  const { scroller } = inject(listContext)!
  let observer: IntersectionObserver | undefined

  function mark(entries: IntersectionObserverEntry[]): void {
    // Out of the document or below another page a column has no size, and keeps its mark until the feed is back.
    for (const { target, isIntersecting, boundingClientRect } of entries)
      if (boundingClientRect.height) target.toggleAttribute('data-far', !isIntersecting)
  }

  function observeColumns(): void {
    observer?.disconnect()
    if (!scroller.value || !box.value) return
    observer ??= new IntersectionObserver(mark, { root: scroller.value, rootMargin: NEAR })
    for (const column of box.value.children) observer.observe(column)
  }

  watch(scroller, observeColumns, { flush: 'post' })
  onUpdated(observeColumns)
  onBeforeUnmount(() => observer?.disconnect())
}
