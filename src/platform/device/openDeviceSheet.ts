import { createApp, watch, type Component } from 'vue'
import { stack, topPage } from '../pages/stack'
import { pageKey } from '../pages/usePageContext'

/**
 * Opens a sheet over the top page, for functions that are called outside of a component's setup. Resolves with what the
 * sheet emits as "answer" (undefined if the user backs out). The sheet must emit "closed" when it has left the screen.
 */
export const openDeviceSheet = async <T>(
  load: () => Promise<{ default: Component }>,
  props: Record<string, unknown>,
): Promise<T | undefined> => {
  const { default: sheet } = await load()
  const page = topPage()
  return new Promise((resolve) => {
    const holder = document.createElement('div')
    document.body.append(holder)
    const remove = () => {
      stopWatching()
      app.unmount()
      holder.remove()
      resolve(undefined)
    }
    const app = createApp(sheet, { ...props, onAnswer: resolve, onClosed: remove })
    if (page) app.provide(pageKey, page)
    // When the page closes, its sheet does, too.
    const stopWatching = watch(stack, (pages) => {
      if (page && !pages.includes(page)) remove()
    })
    app.mount(holder)
  })
}
