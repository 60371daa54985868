import { onMounted } from 'vue'
import { pressBack } from './backPress'
import { isCovered } from './covers'
import { hasStyle, type LivePage } from './livePage'
import { pull, type MovingPage } from './motion'
import { stack, topPage } from './stack'

/** px from the left edge within which the swipe must start. */
const EDGE = 24

interface Start {
  x: number
  y: number
  time: number
}

/** A swipe from the left edge drags the page away and goes back, except on overlays and on pages that leave the app. */
export function useSwipeBack(page: LivePage, movingPage: () => MovingPage, moveIn: () => void): void {
  if (hasStyle(page, 'overlay') || hasStyle(page, 'quit')) return
  let start: Start | undefined
  /** How far the page has been dragged, as a part of its width. */
  let part = 0

  const isPulled = () => page.phase.value === 'pulled'

  function begin(event: TouchEvent): void {
    if (start) return // another finger
    const [{ clientX: x, clientY: y }] = event.touches
    const fromEdge = x - page.box.value!.getBoundingClientRect().left
    const canPull = page.phase.value === 'still' && topPage() === page && !isCovered()
    if (!canPull || event.touches.length > 1 || fromEdge >= EDGE) return
    start = { x, y, time: event.timeStamp }
    // A re-render may remove the touched element meanwhile. The end of the touch is still reported to that element only.
    for (const name of ['touchend', 'touchcancel']) event.target?.addEventListener(name, end, { once: true })
  }

  function follow(event: TouchEvent): void {
    if (!start) return
    const [{ clientX, clientY }] = event.touches
    const [right, down] = [clientX - start.x, Math.abs(clientY - start.y)]
    if (!isPulled()) {
      if (down > 10 || right < -5) start = undefined
      if (!start || right < 6 || right < down) return
      page.phase.value = 'pulled'
      page.animation = 'default'
    }
    // The carousel or list under the finger must not move as well.
    event.stopPropagation()
    if (event.cancelable) event.preventDefault()
    part = Math.max(0, right) / page.box.value!.clientWidth
    pull(movingPage(), part)
  }

  function end(event: Event): void {
    const time = event.timeStamp - (start?.time ?? 0)
    start = undefined
    if (!isPulled()) return
    const isQuick = part > 0.1 && part / time > 0.001 // more than the page's width in a second
    if (event.type === 'touchend' && (part > 0.4 || isQuick) && topPage() === page) pressBack()
    if (!stack.value.includes(page)) return
    page.phase.value = 'entering'
    moveIn()
  }

  onMounted(() => {
    const box = page.box.value!
    box.addEventListener('touchstart', begin, { capture: true, passive: true })
    box.addEventListener('touchmove', follow, { capture: true, passive: false })
  })
}
