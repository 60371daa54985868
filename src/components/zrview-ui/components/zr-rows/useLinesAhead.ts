import type { VirtualizerHandle } from 'virtua/vue'
import { onScopeDispose, shallowRef, watch, type Ref } from 'vue'

/** The first line doesn't wait until the list has been measured: it is there with the first drawing. */
const FIRST = [0]
/** About as far as a stroke of the finger throws a list, in px. */
const AHEAD = 2000
const PAUSE_MS = 30

/**
 * The lines that stay drawn out of sight. While the list rests it draws, one after the other, those that the next
 * stroke will bring into sight: a list that moves has no time for it. Lines left far behind go one by one as well.
 * Removing all of them at once would hold up the next stroke.
 */
export function useLinesAhead(virtualizer: Readonly<Ref<VirtualizerHandle | null>>, isEmpty: Ref<boolean>) {
  const lines = shallowRef<readonly number[]>(FIRST)
  let offset = 0
  let isDown = true
  let timer: ReturnType<typeof setTimeout> | undefined

  const stop = (): void => clearTimeout(timer)
  onScopeDispose(stop)
  // Other rows begin at the top again.
  watch(isEmpty, () => {
    stop()
    lines.value = FIRST
  })

  function exchangeLine(): void {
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
    let next = isDown ? bottom : top
    while (drawn.has(next)) next += isDown ? 1 : -1
    if (isNear(next)) drawn.add(next)
    lines.value = [...drawn]
    if (isNear(next) || far !== undefined) timer = setTimeout(exchangeLine, PAUSE_MS)
  }

  return {
    lines,
    move(to: number): void {
      stop()
      isDown = to >= offset
      offset = to
    },
    rest(): void {
      stop()
      timer = setTimeout(exchangeLine, PAUSE_MS)
    },
  }
}
