import type { VirtualizerHandle } from 'virtua/vue'
import { onScopeDispose, shallowRef, watch, type Ref } from 'vue'

/** The first line is drawn at once, before the list has been measured. */
const FIRST_LINE = [0]
/** About how far one swipe scrolls a list, in px. */
const AHEAD = 2000
const PAUSE_MS = 30

/**
 * Decides which lines of a list are drawn although they are off the screen. While the list stands still, it adds those
 * that the next swipe will bring onto the screen, one after the other: during scrolling there is no time for that. Lines
 * that are far away are removed one by one too, as removing all at once would delay the next swipe.
 */
export function useLinesAhead(virtualizer: Readonly<Ref<VirtualizerHandle | null>>, isEmpty: Ref<boolean>) {
  const lines = shallowRef<readonly number[]>(FIRST_LINE)
  let offset = 0
  let scrollsDown = true
  let timer: ReturnType<typeof setTimeout> | undefined

  const stop = (): void => clearTimeout(timer)
  onScopeDispose(stop)
  // The list has been emptied or filled, so it starts at the top again.
  watch(isEmpty, () => {
    stop()
    lines.value = FIRST_LINE
  })

  /** Adds the next line and removes one that is far away, until there is nothing left to do. */
  function updateLines(): void {
    const list = virtualizer.value
    if (!list) return
    const { scrollOffset, viewportSize, findItemIndex } = list
    const [first, top, bottom, last] = [-AHEAD, 0, viewportSize, viewportSize + AHEAD].map((distance) =>
      findItemIndex(scrollOffset + distance),
    ) as [number, number, number, number]

    const isNear = (line: number) => line >= first && line <= last

    const drawn = new Set(lines.value)
    for (let line = top; line <= bottom; line++) drawn.add(line)
    const far = lines.value.find((line) => !isNear(line))
    if (far !== undefined) drawn.delete(far)
    let next = scrollsDown ? bottom : top
    while (drawn.has(next)) next += scrollsDown ? 1 : -1
    if (isNear(next)) drawn.add(next)
    lines.value = [...drawn]
    if (isNear(next) || far !== undefined) timer = setTimeout(updateLines, PAUSE_MS)
  }

  return {
    lines,
    onScroll(newOffset: number): void {
      stop()
      scrollsDown = newOffset >= offset
      offset = newOffset
    },
    onScrollEnd(): void {
      stop()
      timer = setTimeout(updateLines, PAUSE_MS)
    },
  }
}
