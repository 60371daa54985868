/**
 * Makes a tap handler that ignores double taps: it calls `callback` at the first tap, and not for `ms` milliseconds
 * after that. The default suits the cards of a list.
 */
export function throttleTaps<Args extends unknown[]>(
  callback: (...args: Args) => void,
  ms: number | (() => number) = 100,
): (...args: Args) => void {
  let lastCall = -Infinity
  return (...args) => {
    const now = performance.now()
    if (now - lastCall < (typeof ms === 'function' ? ms() : ms)) return
    lastCall = now
    callback(...args)
  }
}
