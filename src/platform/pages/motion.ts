import type { PageAnimation } from './types'

/** Where the page is when nothing moves. */
const home = { transform: 'translate3d(0, 0, 0)', opacity: '1' }
/** Where the page comes from and leaves to. */
const away: Record<PageAnimation, Keyframe> = {
  default: { transform: 'translate3d(100%, 0, 0)', opacity: '1' },
  'slide-up': { transform: 'translate3d(0, 100%, 0)', opacity: '1' },
  fade: { transform: 'translate3d(0, 0, 0)', opacity: '0' },
  none: home,
}
/** How far the page below moves aside for a page that comes from the right, in percent of its width. */
const ASIDE = 24
const aside = { transform: `translate3d(-${ASIDE}%, 0, 0)`, opacity: '1' }

export interface MovingPage {
  box: HTMLElement
  /** The box of the page below, which moves aside. */
  boxBelow?: HTMLElement
  animation: PageAnimation
  overlay: boolean
}

const animations = new WeakMap<HTMLElement, Animation>()

/** Ends the animation and returns the box to its place in the style sheet. */
export function resetPlace(box: HTMLElement): void {
  animations.get(box)?.cancel()
  animations.delete(box)
  box.style.transform = ''
}

function currentFrame(box: HTMLElement): Keyframe {
  const { transform, opacity } = getComputedStyle(box)
  return { transform, opacity }
}

/** Moves a box, from where it is now if it is already moving. Returns false if another animation has taken over. */
async function move(box: HTMLElement, from: Keyframe, to: Keyframe, duration: number): Promise<boolean> {
  if (!box.animate || matchMedia('(prefers-reduced-motion: reduce)').matches) return true
  const start = animations.has(box) || box.style.transform ? currentFrame(box) : from
  animations.get(box)?.cancel()
  const animation = box.animate([start, to], {
    duration,
    easing: 'cubic-bezier(0.3, 0.7, 0.1, 1)',
    fill: 'both',
  })
  animations.set(box, animation)
  await new Promise<unknown>((resolve) => {
    // Web views before 84 have no `animation.finished`.
    animation.onfinish = resolve
    animation.oncancel = resolve
    // In a hidden window animations may never finish.
    setTimeout(resolve, duration + 300)
  })
  return animations.get(box) === animation
}

async function moveAndReset(...[box, ...motion]: Parameters<typeof move>): Promise<void> {
  if (await move(box, ...motion)) resetPlace(box)
}

const duration = ({ animation, overlay }: MovingPage) => (overlay ? 180 : animation === 'fade' ? 200 : 300)

export async function enter(page: MovingPage): Promise<void> {
  const { box, boxBelow, animation } = page
  if (boxBelow && animation === 'default') void moveAndReset(boxBelow, home, aside, duration(page))
  await moveAndReset(box, away[animation], home, duration(page))
}

export async function leave(page: MovingPage): Promise<void> {
  const { box, boxBelow, animation } = page
  if (boxBelow && animation === 'default') void moveAndReset(boxBelow, aside, home, duration(page))
  await move(box, home, away[animation], duration(page))
}

/** Places the page where the finger has dragged it: `part` of its width to the right. */
export function pull({ box, boxBelow }: MovingPage, part: number): void {
  box.style.transform = `translate3d(${part * 100}%, 0, 0)`
  if (boxBelow) boxBelow.style.transform = `translate3d(${(part - 1) * ASIDE}%, 0, 0)`
}
