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

/** For controls that take a tap for themselves, from the touches alone. */
export const dropsTaps = (): boolean => shield?.hidden === false

/** Hears the finger before the page does, which scrolls meanwhile as ever: only taps are dropped. */
function makeShield(): HTMLElement {
  const element = document.createElement('i')
  element.className = 'tap-shield'
  /** Of a finger that came down while taps are dropped: its own is dropped however late it ends. */
  let start: Touch | undefined
  const hear = (name: 'touchstart' | 'touchend' | 'touchcancel', listener: (event: TouchEvent) => void) =>
    window.addEventListener(name, listener, { capture: true, passive: name === 'touchstart' })

  hear('touchstart', (event) => {
    start = element.hidden || !event.isTrusted ? undefined : event.changedTouches[0]
  })
  // Who scrolls has seen what is there. The browser calls off a touch that it scrolls by.
  hear('touchcancel', () => start && lift())
  hear('touchend', (event) => {
    if (!start) return
    const [{ clientX, clientY }] = event.changedTouches
    if (Math.hypot(clientX - start.clientX, clientY - start.clientY) > TAP_PX) return lift()
    // Neither a click nor a keyboard comes of it.
    if (event.cancelable) event.preventDefault()
    holdTaps()
  })
  // Of a mouse, or of a finger that was down before. What the app clicks by itself is meant.
  for (const name of ['mousedown', 'click'])
    window.addEventListener(
      name,
      (event) => {
        if (element.hidden || !event.isTrusted) return
        event.preventDefault()
        event.stopPropagation()
        holdTaps()
      },
      { capture: true },
    )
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
