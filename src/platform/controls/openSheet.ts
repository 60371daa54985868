import { createApp, h, nextTick, onMounted, ref, type Component } from 'vue'
import { onUnload } from '../pages/hooks'
import type { LivePage } from '../pages/livePage'
import { onRenderError } from '../pages/onRenderError'
import { topPage } from '../pages/stack'
import { pageKey } from '../pages/usePageContext'

type SheetProps<Answer> = (answer: (value: Answer) => void) => Record<string, unknown>

/**
 * Opens a sheet: a component with the property `show` and the event `close`. Resolves with the user's answer, or with
 * undefined if the user backs out. `props` returns the sheet's other properties and listeners, and is called at each
 * render.
 */
export type OpenSheet = <Answer>(
  load: () => Promise<{ default: Component }>,
  props: SheetProps<Answer>,
) => Promise<Answer | undefined>

/** Shows a sheet until it has closed, its page closes or `remove` is called. */
export function mountSheet<Answer>(sheet: Component, props: SheetProps<Answer>, page: LivePage | undefined) {
  const holder = document.body.appendChild(document.createElement('div'))
  const show = ref(false)
  let resolve!: (value?: Answer) => void
  const answered = new Promise<Answer | undefined>((done) => (resolve = done))

  function answer(value?: Answer): void {
    show.value = false
    resolve(value)
  }
  function remove(): void {
    app.unmount()
    holder.remove()
    resolve()
  }
  const app = createApp({
    setup() {
      if (page) onUnload(remove)
      // Set only after mounting, as otherwise the sheet wouldn't slide in.
      onMounted(() => (show.value = true))
      // A broken sheet may show nothing to close it with, and its caller waits for an answer.
      onRenderError(() => void nextTick(remove))
      return () => h(sheet, { ...props(answer), show: show.value, onClose: () => answer(), onClosed: remove })
    },
  })
  if (page) app.provide(pageKey, page)
  app.mount(holder)
  return { answered, remove }
}

/** For functions that are called outside of a component's setup: opens a sheet over the top page. */
export const openSheet: OpenSheet = async (load, props) => {
  const { default: sheet } = await load()
  return mountSheet(sheet, props, topPage()).answered
}
