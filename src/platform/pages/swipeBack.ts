import { onMounted } from 'vue'
import { isCovered } from './covers'
import { pull, type Moving } from './motion'
import { has, pressBack, topPage, type LivePage } from './stack'

const edge = 24

interface Start {
  x: number
  y: number
  time: number
}

/** A swipe from the left edge pulls the page away and presses back; not on overlays and quit pages. */
export function useSwipeBack(page: LivePage, moving: () => Moving, arrive: () => void): void {
  if (has(page, 'overlay') || has(page, 'quit')) return
  let start: Start | undefined
  let part = 0

  const pulled = () => page.phase.value === 'pulled'

  function begin(event: TouchEvent): void {
    const [{ clientX: x, clientY: y }] = event.touches
    const fromEdge = x - page.box.value!.getBoundingClientRect().left
    const still = page.phase.value === 'still' && topPage() === page && !isCovered()
    const free = still && event.touches.length === 1
    start = free && fromEdge < edge ? { x, y, time: event.timeStamp } : undefined
  }

  function follow(event: TouchEvent): void {
    if (!start) return
    const [{ clientX, clientY }] = event.touches
    const [right, down] = [clientX - start.x, Math.abs(clientY - start.y)]
    if (!pulled()) {
      if (down > 10 || right < -5) start = undefined
      if (!start || right < 6 || right < down) return
      page.phase.value = 'pulled'
      page.animation = 'default'
    }
    // The carousel or list under the finger must not move as well.
    event.stopPropagation()
    if (event.cancelable) event.preventDefault()
    part = Math.max(0, right) / page.box.value!.clientWidth
    pull(moving(), part)
  }

  function end(event: TouchEvent): void {
    if (!start || !pulled()) return
    event.stopPropagation()
    const speed = part / Math.max(1, event.timeStamp - start.time)
    start = undefined
    if (event.type === 'touchend' && (part > 0.4 || (part > 0.1 && speed > 0.001))) pressBack()
    if (topPage() !== page) return
    page.phase.value = 'entering'
    arrive()
  }

  onMounted(() => {
    const box = page.box.value!
    box.addEventListener('touchstart', begin, { capture: true, passive: true })
    box.addEventListener('touchmove', follow, { capture: true, passive: false })
    box.addEventListener('touchend', end, { capture: true })
    box.addEventListener('touchcancel', end, { capture: true })
  })
}
