import { reactive } from 'vue'
import { toRequestError } from '@/common/errors'
import { showError, showMessage } from '@/common/feedback'
import { $api } from '@/project/api'
import type { CartLine } from '@/project/records/cart'
import type { Id } from '@/project/records/common'

export interface Counts {
  /** What the line's number box shows: the count asked for, until the server has answered. */
  shown(line: CartLine): number
  change(line: CartLine, count: number): void
  /** Waits for the changes under way, and tells whether the server took them all. */
  saved(): Promise<boolean>
}

/** A line has one request under way at a time, so the last count asked for is also the server's last. */
export function createCounts(onSaved: (id: Id, count: number) => void): Counts {
  const wanted = reactive(new Map<Id, number>())
  const runs = new Map<Id, Promise<boolean>>()

  async function save(c_id: Id): Promise<boolean> {
    for (;;) {
      const count = wanted.get(c_id)!
      const error = await $api.shopCart
        .updateSkuCount({ c_id, count })
        .then(() => onSaved(c_id, count), toRequestError)
      if (wanted.get(c_id) !== count) continue
      wanted.delete(c_id)
      runs.delete(c_id)
      if (error) showError(error.msg)
      return !error
    }
  }

  const shown = (line: CartLine) => wanted.get(line.id) ?? line.count

  function change(line: CartLine, count: number): void {
    if (count <= 0) return showMessage('sku数量必须大于0！')
    if (count === shown(line)) return
    wanted.set(line.id, count)
    if (!runs.has(line.id)) runs.set(line.id, save(line.id))
  }

  return { shown, change, saved: async () => (await Promise.all(runs.values())).every(Boolean) }
}
