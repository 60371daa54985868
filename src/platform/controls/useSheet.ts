import { createApp, h, inject, nextTick, onMounted, onScopeDispose, ref, type Component } from 'vue'
import { onUnload } from '../pages/hooks'
import { onRenderError } from '../pages/onRenderError'
import { pageKey } from '../pages/usePageContext'

/**
 * Opens a sheet: a component with the property `show` and the event `close`. Resolves with the user's answer, or with
 * undefined if the user backs out. `props` returns the sheet's other properties and listeners, and is called at each
 * render.
 */
export type OpenSheet = <Answer>(
  load: () => Promise<{ default: Component }>,
  props: (answer: (value: Answer) => void) => Record<string, unknown>,
) => Promise<Answer | undefined>

/**
 * For sheets that are opened by a call instead of being written in a template. They are removed with the component that
 * calls this, and a closed page opens none. While one is open, a further call (a double tap) opens no second one.
 */
export function useSheet(): OpenSheet {
  const page = inject(pageKey, undefined)
  /** Functions that remove the sheets which are still on the screen. */
  const removals = new Set<() => void>()
  let isBusy = false
  let isClosed = false

  function close(): void {
    isClosed = true
    removals.forEach((remove) => remove())
  }
  if (page) onUnload(close)
  onScopeDispose(close)

  function mountSheet<Answer>(sheet: Component, props: (answer: (value: Answer) => void) => object) {
    return new Promise<Answer | undefined>((resolve) => {
      const holder = document.body.appendChild(document.createElement('div'))
      const show = ref(false)
      function answer(value?: Answer): void {
        show.value = false
        resolve(value)
      }
      function remove(): void {
        if (!removals.delete(remove)) return
        app.unmount()
        holder.remove()
        resolve(undefined)
      }
      const app = createApp({
        setup() {
          // Set only after mounting, as otherwise the sheet wouldn't slide in.
          onMounted(() => (show.value = true))
          // A broken sheet may show nothing to close it with, and no other sheet opens before it is closed.
          onRenderError(() => void nextTick(remove))
          return () =>
            h(sheet, { ...props(answer), show: show.value, onClose: () => answer(), onClosed: remove })
        },
      })
      if (page) app.provide(pageKey, page)
      removals.add(remove)
      app.mount(holder)
    })
  }

  return async (load, props) => {
    if (isBusy) return undefined
    isBusy = true
    try {
      const { default: sheet } = await load()
      return isClosed ? undefined : await mountSheet(sheet, props)
    } finally {
      isBusy = false
    }
  }
}
