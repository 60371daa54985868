import { onErrorCaptured } from 'vue'

/** Where Vue caught the error. It names the place in words during development, and by number in a build. */
const WHILE_RENDERING = /^(setup function|render function|component update)$|#runtime-(0|1|15)$/

/** Called when a component inside this one throws while rendering. The error is logged and goes no further up. */
export function onRenderError(handler: () => void): void {
  onErrorCaptured((error, _instance, place) => {
    if (!WHILE_RENDERING.test(place)) return
    console.error(error)
    handler()
    return false
  })
}
