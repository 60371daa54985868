import { shallowRef } from 'vue'
import type { CartLine } from '@/project/records/cart'
import type { Id } from '@/project/records/common'

export interface Marks {
  has(line: CartLine): boolean
  hasAll(lines: CartLine[]): boolean
  /** Marks all of them, or none when all were marked. */
  toggle(lines: CartLine[]): void
  unmark(ids: Id[]): void
  clear(): void
}

/**
 * Only lines are marked: goods, a stall and "全选" count as marked when all their lines are. A line that is loaded again
 * keeps its mark.
 */
export function createMarks(): Marks {
  // Replaced as a whole, so that marking 300 lines is one change.
  const marked = shallowRef<ReadonlySet<string>>(new Set())
  const has = ({ id }: CartLine) => marked.value.has(String(id))
  const hasAll = (lines: CartLine[]) => lines.length > 0 && lines.every(has)

  function change(how: 'add' | 'delete', ids: Id[]): void {
    const next = new Set(marked.value)
    for (const id of ids) next[how](String(id))
    marked.value = next
  }

  return {
    has,
    hasAll,
    toggle: (lines) =>
      change(
        hasAll(lines) ? 'delete' : 'add',
        lines.map(({ id }) => id),
      ),
    unmark: (ids) => change('delete', ids),
    clear: () => (marked.value = new Set()),
  }
}
