import { computed, inject, onBeforeUnmount, watch, type ComputedRef } from 'vue'
import { addCover } from '../pages/covers'
import { topPage } from '../pages/stack'
import { pageKey } from '../pages/usePageContext'

/**
 * The element into which popups are teleported, so that they cover only their page and move with it. Undefined outside of
 * a page.
 */
export function usePageBox(): { element: ComputedRef<HTMLElement | undefined>; ready: ComputedRef<boolean> } {
  const page = inject(pageKey, undefined)
  return {
    element: computed(() => page?.box.value),
    ready: computed(() => !page || page.box.value !== undefined),
  }
}

/** False while another page covers this one. */
export function usePageOnTop(): ComputedRef<boolean> {
  const page = inject(pageKey, undefined)
  return computed(() => !page || topPage() === page)
}

/** While `isOpen` returns true, a back press calls `close` and not the page's hooks. See `Cover` for what it returns. */
export function useCover(isOpen: () => boolean, close: () => boolean): void {
  const onTop = usePageOnTop()
  let remove: (() => void) | undefined
  const removeCover = (): void => {
    remove?.()
    remove = undefined
  }
  watch(
    isOpen,
    (open) => {
      removeCover()
      if (open) remove = addCover({ inFront: () => onTop.value, close })
    },
    { immediate: true },
  )
  onBeforeUnmount(removeCover)
}
