import { shallowRef, type Ref } from 'vue'
import type { Point } from './siteGrid'

/** So near to the ends of the visible part, the rest comes towards the finger. */
const EDGE = 48
const SPEED = 1 / 5

/**
 * One thing on a `ground` carried by a finger, with its upper left corner measured on that ground. `carried` hears
 * every step; at the ends of the scrolling `view` the ground moves on by itself.
 */
export function useCarrying<T>(
  ground: Ref<HTMLElement | null>,
  view: Ref<HTMLElement | null>,
  carried: (item: T, corner: Point) => void,
) {
  const held = shallowRef<{ item: T; corner: Point }>()
  let finger: Point = { x: 0, y: 0 }
  let grip: Point = { x: 0, y: 0 }
  let pointer = 0

  function step(): void {
    if (!held.value || !ground.value) return
    const { left, top } = ground.value.getBoundingClientRect()
    const corner = { x: finger.x - left - grip.x, y: finger.y - top - grip.y }
    held.value = { item: held.value.item, corner }
    carried(held.value.item, corner)
  }

  function scrollOn(): void {
    if (!held.value || !view.value || !ground.value) return
    const { top, bottom } = view.value.getBoundingClientRect()
    const push = Math.min(0, finger.y - top - EDGE) + Math.max(0, finger.y - bottom + EDGE)
    // What is held may hang over the end: the ground must not run away from under it.
    const end = Math.max(0, ground.value.offsetHeight - view.value.clientHeight)
    const before = view.value.scrollTop
    view.value.scrollTop = Math.min(before + push * SPEED, end)
    if (view.value.scrollTop !== before) step()
    requestAnimationFrame(scrollOn)
  }

  function take(item: T, corner: Point, event: PointerEvent): void {
    if (held.value || !ground.value) return
    const { left, top } = ground.value.getBoundingClientRect()
    finger = { x: event.clientX, y: event.clientY }
    grip = { x: finger.x - left - corner.x, y: finger.y - top - corner.y }
    pointer = event.pointerId
    ;(event.currentTarget as HTMLElement).setPointerCapture(pointer)
    held.value = { item, corner }
    requestAnimationFrame(scrollOn)
  }

  function carry(event: PointerEvent): void {
    if (event.pointerId !== pointer) return
    finger = { x: event.clientX, y: event.clientY }
    step()
  }

  function release(event: PointerEvent): void {
    if (event.pointerId === pointer) held.value = undefined
  }

  return { held, take, carry, release }
}
