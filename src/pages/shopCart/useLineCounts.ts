import { reactive } from 'vue'
import { toRequestError } from '@/common/errors'
import { showError, showMessage } from '@/common/feedback'
import { $api } from '@/project/api'
import type { CartLine } from '@/project/records/cart'
import type { Id } from '@/project/records/common'

export interface LineCounts {
  /** What the line's number box shows: until the server has replied, the count that the user has entered. */
  shown(line: CartLine): number
  change(line: CartLine, count: number): void
  /** Waits for all requests under way, and returns whether the server has accepted them. */
  saved(): Promise<boolean>
}

/** Saves the piece counts of cart lines. Each line has one request at a time, so the count entered last is saved last. */
export function useLineCounts(onSaved: (id: Id, count: number) => void): LineCounts {
  const entered = reactive(new Map<Id, number>())
  const saving = new Map<Id, Promise<boolean>>()

  async function save(c_id: Id): Promise<boolean> {
    for (;;) {
      const count = entered.get(c_id)!
      const error = await $api.shopCart
        .updateSkuCount({ c_id, count })
        .then(() => onSaved(c_id, count), toRequestError)
      if (entered.get(c_id) !== count) continue
      entered.delete(c_id)
      saving.delete(c_id)
      if (error) showError(error.msg)
      return !error
    }
  }

  const shown = (line: CartLine) => entered.get(line.id) ?? line.count

  function change(line: CartLine, count: number): void {
    if (count <= 0) return showMessage('sku数量必须大于0！')
    if (count === shown(line)) return
    entered.set(line.id, count)
    if (!saving.has(line.id)) saving.set(line.id, save(line.id))
  }

  return { shown, change, saved: async () => (await Promise.all(saving.values())).every(Boolean) }
}
