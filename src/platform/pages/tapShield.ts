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

/** Taps are ignored until the user has paused. */
interface Hold {
  /** Only taps on this button. */
  button?: Element
  pause: number
  /** Called with true when taps are ignored from now on, and with false when they are accepted again. */
  onChange(isHeld: boolean): void
  /** The last tap before something new appeared. */
  tapBefore?: Place
  timer?: ReturnType<typeof setTimeout>
}

const holds = new Set<Hold>()
let lastTap: Place | undefined

function startPause(hold: Hold): void {
  holds.add(hold)
  hold.onChange(true)
  hold.tapBefore = lastTap
  clearTimeout(hold.timer)
  // The pause begins when the new content can be seen, which takes longer on a slow phone.
  void afterPaint().then(() => {
    clearTimeout(hold.timer)
    hold.timer = setTimeout(() => end(hold), hold.pause)
  })
}

function end(hold: Hold): void {
  holds.delete(hold)
  hold.onChange(false)
}

/** Returns false if none of the holds is for this tap. */
function ignoreTap(event: Event, place: Place, among: Iterable<Hold>): boolean {
  const ignoring = [...among].filter(({ button }) => !button || button.contains(event.target as Node))
  if (!ignoring.length) return false
  if (event.cancelable) event.preventDefault()
  // Not for a tap at another place, which is meant for the new content: else quick taps on a "+" would never count.
  for (const hold of ignoring)
    if (!hold.tapBefore || distance(place, hold.tapBefore) < SAME_PLACE_PX) startPause(hold)
  return true
}

/** These listeners are called before those of the page. Only taps are ignored: the page can be scrolled meanwhile. */
function watchTaps(): void {
  /** The last touch that began while taps were ignored. Its tap is ignored too, however late the finger is lifted. */
  let start: Touch
  let heldAtStart: Hold[] = []
  const listen = (name: 'touchstart' | 'touchend' | 'touchcancel', listener: (event: TouchEvent) => void) =>
    window.addEventListener(name, listener, { capture: true, passive: name === 'touchstart' })

  window.addEventListener('pointerdown', ({ clientX, clientY }) => (lastTap = { clientX, clientY }), {
    capture: true,
  })
  listen('touchstart', (event) => {
    heldAtStart = event.isTrusted ? [...holds] : []
    if (heldAtStart.length) start = event.changedTouches[0]
  })
  /** A user who scrolls has seen the new content, but hasn't read its amount yet. */
  const onScroll = (): void => void (heldAtStart.includes(screenHold) && end(screenHold))
  // The browser cancels a touch that scrolls.
  listen('touchcancel', onScroll)
  listen('touchend', (event) => {
    if (!heldAtStart.length) return
    const [touch] = event.changedTouches
    if (distance(start, touch) > TAP_PX) onScroll()
    // So the touch causes no click and opens no keyboard.
    else ignoreTap(event, touch, heldAtStart)
  })
  // From a mouse, or from a finger that was down already. Clicks by the app's own code (not trusted) pass.
  for (const name of ['mousedown', 'click'] as const)
    window.addEventListener(
      name,
      (event) => {
        if (event.isTrusted && ignoreTap(event, event, holds)) event.stopPropagation()
      },
      { capture: true },
    )
}

let shield: HTMLElement | undefined
const screenHold: Hold = { pause: PAUSE_MS, onChange: (isHeld) => (shield!.hidden = !isHeld) }

/** Whether taps are ignored now. For controls that recognise a tap by themselves, from its touch events. */
export const ignoresTaps = (): boolean => holds.has(screenHold)

/**
 * To be called when something new appears under the finger, like a page or a sheet: a hasty tap was meant for what was
 * there before. Taps are ignored until the user has paused; each further one on the same place starts the pause again.
 */
export function holdTaps(): void {
  if (!shield) {
    shield = document.createElement('i')
    shield.className = 'tap-shield'
    watchTaps()
  }
  if (!shield.isConnected) document.body.append(shield)
  startPause(screenHold)
}

/**
 * To be called when the amount has appeared that this button pays or claims. The button then ignores taps until the user
 * has had time to read the amount. `onChange` gets true when that begins, and false when it ends.
 */
export const holdTapsForAmount = (button: Element, onChange: Hold['onChange']): void =>
  startPause({ button, pause: READING_MS, onChange })
