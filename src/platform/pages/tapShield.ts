import { afterPaint } from '../paint'
import './tapShield.css'

/** A user who taps in haste taps again sooner than this. */
const PAUSE_MS = 350
/** Time to read an amount before it can be paid. */
const READING_MS = 800
/** How far a finger may move in a tap, in px. */
const TAP_PX = 10
/** How far apart repeated taps on the same place may be, in px: about a centimetre. */
const SAME_PLACE_PX = 60

type Place = Pick<MouseEvent, 'clientX' | 'clientY'>
const distance = (one: Place, other: Place): number =>
  Math.hypot(one.clientX - other.clientX, one.clientY - other.clientY)

let shield: HTMLElement | undefined
let timer: ReturnType<typeof setTimeout> | undefined
let latestCall = 0
/** When taps are accepted again, as `performance.now()`. */
let acceptsAt = 0
/** The longest pause since taps were last accepted, in ms. */
let longestPause = 0

/** The last tap, and the last one before something new appeared. */
let lastTap: Place | undefined
let tapBefore: Place | undefined

const acceptTaps = (): void => void (shield!.hidden = true)

/** Not for a tap at another place, which is meant for the new content: else quick taps on a "+" would never count. */
function startPauseAgain(tap: Place): void {
  if (!tapBefore || distance(tap, tapBefore) < SAME_PLACE_PX) hold(longestPause)
}

/** Whether taps are ignored now. For controls that recognise a tap by themselves, from its touch events. */
export const ignoresTaps = (): boolean => shield?.hidden === false

/** Its listeners are called before those of the page. Only taps are ignored: the page can be scrolled meanwhile. */
function makeShield(): HTMLElement {
  const element = document.createElement('i')
  element.className = 'tap-shield'
  /** The touch that began while taps were ignored. Its tap is ignored too, however late the finger is lifted. */
  let start: Touch | undefined
  const listen = (name: 'touchstart' | 'touchend' | 'touchcancel', listener: (event: TouchEvent) => void) =>
    window.addEventListener(name, listener, { capture: true, passive: name === 'touchstart' })

  window.addEventListener('pointerdown', ({ clientX, clientY }) => (lastTap = { clientX, clientY }), {
    capture: true,
  })
  listen('touchstart', (event) => {
    start = element.hidden || !event.isTrusted ? undefined : event.changedTouches[0]
  })
  // The browser cancels a touch that scrolls. A user who scrolls has seen the new content.
  listen('touchcancel', () => start && acceptTaps())
  listen('touchend', (event) => {
    if (!start) return
    const [end] = event.changedTouches
    if (distance(start, end) > TAP_PX) return acceptTaps()
    // So the touch causes no click and opens no keyboard.
    if (event.cancelable) event.preventDefault()
    startPauseAgain(end)
  })
  // From a mouse, or from a finger that was down already. Clicks by the app's own code (not trusted) pass.
  for (const name of ['mousedown', 'click'] as const)
    window.addEventListener(
      name,
      (event) => {
        if (element.hidden || !event.isTrusted) return
        event.preventDefault()
        event.stopPropagation()
        startPauseAgain(event)
      },
      { capture: true },
    )
  return element
}

/**
 * To be called when something new appears under the finger, like a page or a sheet: a hasty tap was meant for what was
 * there before. Taps are ignored until the user has paused; each further one on the same place starts the pause again.
 */
export const holdTaps = (): void => hold(PAUSE_MS)

/** To be called when the amount has arrived that the page's button pays or claims. */
export const holdTapsForAmount = (): void => hold(READING_MS)

function hold(pause: number): void {
  shield ??= makeShield()
  if (!shield.isConnected) document.body.append(shield)
  longestPause = shield.hidden ? pause : Math.max(longestPause, pause)
  tapBefore = lastTap
  shield.hidden = false
  clearTimeout(timer)
  const call = ++latestCall
  // The pause begins when the new content can be seen, which takes longer on a slow phone.
  void afterPaint().then(() => {
    const now = performance.now()
    acceptsAt = Math.max(acceptsAt, now + pause)
    if (call === latestCall) timer = setTimeout(acceptTaps, acceptsAt - now)
  })
}
