import { computed, inject, onBeforeUnmount, watch, type ComputedRef } from 'vue'
import { addCover } from '../pages/covers'
import { pageKey, usePageContext } from '../pages/usePageContext'

/** Undefined outside of a page, as in the phone's own dialogs. */
const usePage = () => (inject(pageKey, undefined) ? usePageContext() : undefined)

/** The element into which popups are teleported, so that they cover only their page and move with it. */
export function usePageBox(): { element: ComputedRef<HTMLElement | undefined>; ready: ComputedRef<boolean> } {
  const page = usePage()
  return {
    element: computed(() => page?.box.value),
    ready: computed(() => !page || page.box.value !== undefined),
  }
}

/** False while another page covers this one. */
export function usePageOnTop(): ComputedRef<boolean> {
  const page = usePage()
  return computed(() => page?.isTop.value ?? true)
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
