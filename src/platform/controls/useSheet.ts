import { inject, onScopeDispose } from 'vue'
import { isOpen } from '../pages/stack'
import { pageKey } from '../pages/usePageContext'
import { mountSheet, type OpenSheet } from './openSheet'

/**
 * For sheets that are opened by a call instead of being written in a template. They are removed with the component that
 * calls this, and a closed page opens none. While one is open, a further call (a double tap) opens no second one.
 */
export function useSheet(): OpenSheet {
  const page = inject(pageKey, undefined)
  let isBusy = false
  let isUnmounted = false
  let removeLatest: (() => void) | undefined
  onScopeDispose(() => {
    isUnmounted = true
    removeLatest?.()
  })

  return async (load, props) => {
    if (isBusy) return undefined
    isBusy = true
    try {
      const { default: sheet } = await load()
      if (isUnmounted || (page && !isOpen(page))) return undefined
      const { answered, remove } = mountSheet(sheet, props, page)
      removeLatest = remove
      return await answered
    } finally {
      isBusy = false
    }
  }
}
