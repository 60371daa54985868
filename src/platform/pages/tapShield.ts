import { afterPaint } from '../paint'
import './tapShield.css'

/** The finger of a user who taps in haste comes back sooner. */
const PAUSE_MS = 350
/** Time to see an amount before it can be paid. */
const READING_MS = 800
/** So far a finger may slip in a tap. */
const TAP_PX = 10

let shield: HTMLElement | undefined
let timer: ReturnType<typeof setTimeout> | undefined
let newest = 0
/** On the browser's clock. */
let liftsAt = 0

const lift = (): void => void (shield!.hidden = true)

/** Stays while a finger is on it: the end of its touch must not reach what lies beneath. */
function makeShield(): HTMLElement {
  const element = document.createElement('i')
  element.className = 'tap-shield'
  let start: Touch
  element.addEventListener(
    'touchstart',
    (event) => {
      start = event.changedTouches[0]
      newest++
      clearTimeout(timer)
    },
    { passive: true },
  )
  for (const name of ['touchend', 'touchcancel'] as const)
    element.addEventListener(name, (event) => {
      if (event.cancelable) event.preventDefault()
      const [{ clientX, clientY }] = event.changedTouches
      // Who scrolls has seen what is there.
      if (Math.hypot(clientX - start.clientX, clientY - start.clientY) > TAP_PX) lift()
      else holdTaps()
    })
  element.addEventListener('click', holdTaps)
  return element
}

/**
 * For whenever something new comes under the finger: a page, a sheet. A tap in haste was meant for what stood there
 * before. So taps are dropped until the finger has paused; each dropped one starts the pause anew.
 */
export const holdTaps = (): void => hold(PAUSE_MS)

/** For when the amount has come that the page's button pays or claims. */
export const holdTapsForAmount = (): void => hold(READING_MS)

function hold(pause: number): void {
  shield ??= makeShield()
  if (!shield.isConnected) document.body.append(shield)
  shield.hidden = false
  clearTimeout(timer)
  const turn = ++newest
  // A slow phone takes its time until the new thing can be seen.
  void afterPaint().then(() => {
    const now = performance.now()
    liftsAt = Math.max(liftsAt, now + pause)
    if (turn === newest) timer = setTimeout(lift, liftsAt - now)
  })
}
