import { onMounted } from 'vue'
import { isCovered } from './covers'
import { pull, type Moving } from './motion'
import { has, pressBack, stack, topPage, type LivePage } from './stack'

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
    if (start) return // a further finger
    const [{ clientX: x, clientY: y }] = event.touches
    const fromEdge = x - page.box.value!.getBoundingClientRect().left
    const free = page.phase.value === 'still' && topPage() === page && !isCovered()
    if (!free || event.touches.length > 1 || fromEdge >= edge) return
    start = { x, y, time: event.timeStamp }
    // What lies under the finger may be drawn anew on the way: then only the old element hears the end.
    for (const name of ['touchend', 'touchcancel']) event.target?.addEventListener(name, end, { once: true })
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

  function end(event: Event): void {
    const time = event.timeStamp - (start?.time ?? 0)
    start = undefined
    if (!pulled()) return
    const away = event.type === 'touchend' && (part > 0.4 || (part > 0.1 && part / time > 0.001))
    if (away && topPage() === page) pressBack()
    if (!stack.value.includes(page)) return
    page.phase.value = 'entering'
    arrive()
  }

  onMounted(() => {
    const box = page.box.value!
    box.addEventListener('touchstart', begin, { capture: true, passive: true })
    box.addEventListener('touchmove', follow, { capture: true, passive: false })
  })
}
