import { createApp, h, inject, onMounted, onScopeDispose, ref, type Component } from 'vue'
import { onUnload, pageKey } from '../pages/hooks'

/**
 * Opens a sheet that takes `show` and reports `close`, and gives its answer: nothing when the user backs out.
 * `props` makes its other properties and listeners, anew at each drawing.
 */
export type OpenSheet = <Answer>(
  load: () => Promise<{ default: Component }>,
  props: (answer: (value: Answer) => void) => Record<string, unknown>,
) => Promise<Answer | undefined>

/**
 * Sheets that are awaited instead of standing in a template. They go with the component that calls this, and a page
 * that has closed opens none. While one is open, a second (a double tap) answers nothing.
 */
export function useSheet(): OpenSheet {
  const page = inject(pageKey, undefined)
  const drawn = new Set<() => void>()
  let busy = false
  let gone = false

  function leave(): void {
    gone = true
    drawn.forEach((remove) => remove())
  }
  if (page) onUnload(leave)
  onScopeDispose(leave)

  function draw<Answer>(sheet: Component, props: (answer: (value: Answer) => void) => object) {
    return new Promise<Answer | undefined>((resolve) => {
      const holder = document.body.appendChild(document.createElement('div'))
      const show = ref(false)
      function answer(value?: Answer): void {
        show.value = false
        resolve(value)
      }
      function remove(): void {
        if (!drawn.delete(remove)) return
        app.unmount()
        holder.remove()
        resolve(undefined)
      }
      const app = createApp({
        setup() {
          // A sheet that is shown from the start doesn't slide in.
          onMounted(() => (show.value = true))
          return () =>
            h(sheet, { ...props(answer), show: show.value, onClose: () => answer(), onClosed: remove })
        },
      })
      if (page) app.provide(pageKey, page)
      drawn.add(remove)
      app.mount(holder)
    })
  }

  return async (load, props) => {
    if (busy) return undefined
    busy = true
    try {
      const { default: sheet } = await load()
      return gone ? undefined : await draw(sheet, props)
    } finally {
      busy = false
    }
  }
}
