import { shallowRef } from 'vue'
import type { CartLine } from '@/project/records/cart'
import type { Id } from '@/project/records/common'

export interface Marks {
  has(line: CartLine): boolean
  hasAll(lines: CartLine[]): boolean
  /** Marks all of them, or none when all were marked. */
  toggle(lines: CartLine[]): void
  clear(): void
}

/** Only lines are marked: goods, a stall and "全选" count as marked when all their lines are. */
export function createMarks(): Marks {
  // Replaced as a whole, so that marking 300 lines is one change.
  const marked = shallowRef<ReadonlySet<Id>>(new Set())
  const has = ({ id }: CartLine) => marked.value.has(id)
  const hasAll = (lines: CartLine[]) => lines.length > 0 && lines.every(has)

  function toggle(lines: CartLine[]): void {
    const next = new Set(marked.value)
    const change = hasAll(lines) ? 'delete' : 'add'
    for (const { id } of lines) next[change](id)
    marked.value = next
  }

  return { has, hasAll, toggle, clear: () => (marked.value = new Set()) }
}
