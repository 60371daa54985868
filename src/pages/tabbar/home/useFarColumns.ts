import { inject, onBeforeUnmount, onUpdated, watch, type ShallowRef } from 'vue'
import { listContext } from '@/components/zrview-ui/libs/listContext'

/** Columns this near to the visible part of the list are painted, as they may soon be scrolled into view. */
const NEAR = '300px 0px'

/**
 * Sets `data-far` on the children of `box` that are far from the visible part of the list, so that their content can be
 * hidden. The browser paints thousands of pixels above and below a list and checks all of them at each change: with the
 * pictures of all columns, opening a goods page takes a third longer. `content-visibility` doesn't help, because it
 * paints that far, too.
 */
export function useFarColumns(box: Readonly<ShallowRef<HTMLElement | null>>): void {
  const { scroller } = inject(listContext)!
  let observer: IntersectionObserver | undefined

  function mark(entries: IntersectionObserverEntry[]): void {
    // While the list is covered or not in the document, a column has no size. Then its mark stays as it is.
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
