import { computed, inject, onBeforeUnmount, watch, type ComputedRef } from 'vue'
import { addCover } from '../pages/covers'
import { pageKey, usePageContext } from '../pages/hooks'

const usePage = () => (inject(pageKey, undefined) ? usePageContext() : undefined)

/** Overlays are drawn into the box of their page, so that they keep to it and move with it. */
export function usePageBox(): { element: ComputedRef<HTMLElement | undefined>; ready: ComputedRef<boolean> } {
  const page = usePage()
  return {
    element: computed(() => page?.box.value),
    ready: computed(() => !page || page.box.value !== undefined),
  }
}

/** False while another page covers this one: nothing has to move there. */
export function usePageOnTop(): ComputedRef<boolean> {
  const page = usePage()
  return computed(() => page?.isTop.value ?? true)
}

/** While it is open, the phone's back key is for it and not for the page. */
export function useCover(isOpen: () => boolean, close: () => boolean): void {
  const onTop = usePageOnTop()
  let remove: (() => void) | undefined
  const end = (): void => {
    remove?.()
    remove = undefined
  }
  watch(
    isOpen,
    (open) => {
      end()
      if (open) remove = addCover({ inFront: () => onTop.value, close })
    },
    { immediate: true },
  )
  onBeforeUnmount(end)
}
