import { shallowRef, type Ref } from 'vue'
import type { Point } from './siteGrid'

/** In px. If the finger is nearer than this to the top or bottom of the visible part, the grid scrolls. */
const EDGE = 48
/** How far the grid scrolls per frame, for each px that the finger is beyond `EDGE`. */
const SPEED = 1 / 5

/**
 * Lets the user drag an item of `grid`, which scrolls inside `scroller`. `onMove` gets the item's upper left corner,
 * relative to the grid.
 */
export function useDrag<T>(
  grid: Ref<HTMLElement | null>,
  scroller: Ref<HTMLElement | null>,
  onMove: (item: T, corner: Point) => void,
) {
  const dragged = shallowRef<{ item: T; corner: Point }>()
  let finger: Point = { x: 0, y: 0 }
  /** Where the finger touches the item, relative to the item's corner. */
  let grip: Point = { x: 0, y: 0 }
  let pointer = 0

  function move(): void {
    if (!dragged.value || !grid.value) return
    const { left, top } = grid.value.getBoundingClientRect()
    const corner = { x: finger.x - left - grip.x, y: finger.y - top - grip.y }
    dragged.value = { item: dragged.value.item, corner }
    onMove(dragged.value.item, corner)
  }

  function scrollAtEdge(): void {
    if (!dragged.value || !scroller.value || !grid.value) return
    const { top, bottom } = scroller.value.getBoundingClientRect()
    const push = Math.min(0, finger.y - top - EDGE) + Math.max(0, finger.y - bottom + EDGE)
    // The dragged item makes the content longer when it is below the end. Without this limit, scrolling would never end.
    const end = Math.max(0, grid.value.offsetHeight - scroller.value.clientHeight)
    const before = scroller.value.scrollTop
    scroller.value.scrollTop = Math.min(before + push * SPEED, end)
    if (scroller.value.scrollTop !== before) move()
    requestAnimationFrame(scrollAtEdge)
  }

  function startDrag(item: T, corner: Point, event: PointerEvent): void {
    if (dragged.value || !grid.value) return
    const { left, top } = grid.value.getBoundingClientRect()
    finger = { x: event.clientX, y: event.clientY }
    grip = { x: finger.x - left - corner.x, y: finger.y - top - corner.y }
    pointer = event.pointerId
    ;(event.currentTarget as HTMLElement).setPointerCapture(pointer)
    dragged.value = { item, corner }
    requestAnimationFrame(scrollAtEdge)
  }

  function moveDrag(event: PointerEvent): void {
    if (event.pointerId !== pointer) return
    finger = { x: event.clientX, y: event.clientY }
    move()
  }

  function endDrag(event: PointerEvent): void {
    if (event.pointerId === pointer) dragged.value = undefined
  }

  return { dragged, startDrag, moveDrag, endDrag }
}
