import { afterPaint } from '../paint'
import './tapShield.css'

/** The finger of a user who taps in haste comes back sooner. */
const PAUSE_MS = 350

let shield: HTMLElement | undefined
let timer: ReturnType<typeof setTimeout> | undefined
let newest = 0

/** A stroke passes through it and scrolls what lies beneath. */
function makeShield(): HTMLElement {
  const element = document.createElement('i')
  element.className = 'tap-shield'
  const letThrough = (on: boolean) => element.classList.toggle('tap-shield--open', on)
  element.addEventListener('touchstart', () => letThrough(true), { passive: true })
  element.addEventListener('touchcancel', () => letThrough(false))
  element.addEventListener('touchend', (event) => {
    letThrough(false)
    // The end of a stroke that scrolls can't be prevented.
    if (!event.cancelable) return
    event.preventDefault()
    holdTaps()
  })
  element.addEventListener('click', holdTaps)
  return element
}

/**
 * For whenever something new comes under the finger: a page, a sheet, an amount to be paid. A tap in haste was meant for
 * what stood there before. So taps are dropped until the finger has paused; each dropped one starts the pause anew.
 */
export function holdTaps(): void {
  shield ??= makeShield()
  if (!shield.isConnected) document.body.append(shield)
  shield.hidden = false
  clearTimeout(timer)
  const turn = ++newest
  // A slow phone takes its time until the new thing can be seen.
  void afterPaint().then(() => {
    if (turn === newest) timer = setTimeout(() => (shield!.hidden = true), PAUSE_MS)
  })
}
