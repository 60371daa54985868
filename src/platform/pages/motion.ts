import type { PageAnimation } from './types'

const home = { transform: 'translate3d(0, 0, 0)', opacity: '1' }
const away: Record<PageAnimation, Keyframe> = {
  default: { transform: 'translate3d(100%, 0, 0)', opacity: '1' },
  'slide-up': { transform: 'translate3d(0, 100%, 0)', opacity: '1' },
  fade: { transform: 'translate3d(0, 0, 0)', opacity: '0' },
  none: home,
}
/** Where the page beneath waits while another one covers it. */
const aside = { transform: 'translate3d(-24%, 0, 0)', opacity: '1' }

export interface Moving {
  box: HTMLElement
  /** What lies beneath and gives way a little when a page comes from the side. */
  beneath?: HTMLElement
  animation: PageAnimation
  overlay: boolean
}

const running = new WeakMap<HTMLElement, Animation>()

/** Back to the place that the style sheet gives. */
export function rest(box: HTMLElement): void {
  running.get(box)?.cancel()
  running.delete(box)
  box.style.transform = ''
}

function whereItIs(box: HTMLElement): Keyframe {
  const { transform, opacity } = getComputedStyle(box)
  return { transform, opacity }
}

/** Moves a box, from where it stands when it is on its way already. True when no other motion took over. */
async function move(box: HTMLElement, from: Keyframe, to: Keyframe, duration: number): Promise<boolean> {
  if (!box.animate || matchMedia('(prefers-reduced-motion: reduce)').matches) return true
  const start = running.has(box) || box.style.transform ? whereItIs(box) : from
  running.get(box)?.cancel()
  const motion = box.animate([start, to], {
    duration,
    easing: 'cubic-bezier(0.3, 0.7, 0.1, 1)',
    fill: 'both',
  })
  running.set(box, motion)
  // The clock of a window that nobody sees may stand still.
  const late = new Promise((resolve) => setTimeout(resolve, duration + 300))
  await Promise.race([motion.finished.catch(() => undefined), late])
  return running.get(box) === motion
}

async function moveAndRest(...[box, ...way]: Parameters<typeof move>): Promise<void> {
  if (await move(box, ...way)) rest(box)
}

const time = ({ animation, overlay }: Moving) => (overlay ? 180 : animation === 'fade' ? 200 : 300)

export async function enter(page: Moving): Promise<void> {
  const { box, beneath, animation } = page
  if (beneath && animation === 'default') void moveAndRest(beneath, home, aside, time(page))
  await moveAndRest(box, away[animation], home, time(page))
}

export async function leave(page: Moving): Promise<void> {
  const { box, beneath, animation } = page
  if (beneath && animation === 'default') void moveAndRest(beneath, aside, home, time(page))
  await move(box, home, away[animation], time(page))
}

/** Puts the page where the finger has pulled it, `part` of its width from its place. */
export function pull({ box, beneath }: Moving, part: number): void {
  box.style.transform = `translate3d(${part * 100}%, 0, 0)`
  if (beneath) beneath.style.transform = `translate3d(${(part - 1) * 24}%, 0, 0)`
}
