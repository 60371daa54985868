import { onErrorCaptured } from 'vue'

/** Where Vue caught it: setup, render or update. It says so in words while developing, and by number in a build. */
const DRAWING = /^(setup function|render function|component update)$|#runtime-(0|1|15)$/

/** A component inside this one has thrown while it was drawn. The fault goes to the console, and no further up. */
export function onDrawFault(handler: () => void): void {
  onErrorCaptured((fault, _instance, where) => {
    if (!DRAWING.test(where)) return
    console.error(fault)
    handler()
    return false
  })
}
