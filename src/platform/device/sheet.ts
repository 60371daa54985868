import { createApp, watch, type Component } from 'vue'
import { pageKey } from '../pages/hooks'
import { stack } from '../pages/stack'

/**
 * Shows a sheet of the device layer over the page in front and gives its answer. The sheet emits "answer" once
 * (nothing: the user backed out) and "closed" when it has left the screen.
 */
export const openSheet = async <T>(
  load: () => Promise<{ default: Component }>,
  props: Record<string, unknown>,
): Promise<T | undefined> => {
  const { default: sheet } = await load()
  const page = stack.value.at(-1)
  return new Promise((resolve) => {
    const holder = document.createElement('div')
    document.body.append(holder)
    const end = () => {
      stopWatching()
      app.unmount()
      holder.remove()
      resolve(undefined)
    }
    const app = createApp(sheet, { ...props, onAnswer: resolve, onClosed: end })
    if (page) app.provide(pageKey, page)
    // A page that closes takes its sheet along.
    const stopWatching = watch(stack, (pages) => {
      if (page && !pages.includes(page)) end()
    })
    app.mount(holder)
  })
}
