/*
 * Mounts the picture preview as a Vue app of its own, in a host element under the body, and
 * removes both once the component reports that it has closed.
 */
import { createApp, h, ref } from 'vue'
import PicturePreview from './PicturePreview.vue'
import type { PreviewOptions } from './preview'

/** Shows the preview outside of all pages. Returns the function that closes it. */
export const openPreview = (options: PreviewOptions, onClose: () => void): (() => void) => {
  const host = document.createElement('div')
  host.className = 'ph-preview'
  document.body.append(host)
  const show = ref(true)
  const app = createApp({
    render: () =>
      h(PicturePreview, {
        ...options,
        show: show.value,
        onClose,
        onClosed: () => {
          app.unmount()
          host.remove()
        },
      }),
  })
  app.mount(host)
  // Only starts the closing: the changed ref renders again, and `onClosed` cleans up later.
  return () => (show.value = false)
}
