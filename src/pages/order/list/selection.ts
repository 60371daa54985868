/*
 * Keeps the ids of the ticked orders in a reactive set and derives from it the ticked rows and
 * whether the whole list is ticked. The rows come from `shown`, so they carry its current data. A
 * watcher on `shown` removes ids that are gone, and an order that comes back later starts
 * unticked.
 */
import { computed, reactive, watch } from 'vue'
import type { OrderRow } from '@/project/records/order'

/** The orders ticked to be paid together. What leaves the list leaves the selection. */
export function useSelection(shown: () => OrderRow[]) {
  const ids = reactive(new Set<string>())
  const orders = computed(() => {
    // Without a shown row an id yields nothing, which covers the moment before the watcher has
    // run. The rows follow the order of ticking, as a Set iterates by insertion.
    const byId = new Map(shown().map((order) => [order.id, order]))
    return [...ids].flatMap((id) => byId.get(id) ?? [])
  })
  // `every` is true for an empty list, hence the check of the length.
  const isAll = computed(() => orders.value.length > 0 && shown().every(({ id }) => ids.has(id)))

  watch(shown, (rows) => {
    const present = new Set(rows.map(({ id }) => id))
    for (const id of ids) if (!present.has(id)) ids.delete(id)
  })

  function toggle({ id }: OrderRow): void {
    if (!ids.delete(id)) ids.add(id)
  }

  function toggleAll(): void {
    // Chosen before `clear`, because `isAll` depends on `ids`.
    const wanted = isAll.value ? [] : shown()
    ids.clear()
    for (const { id } of wanted) ids.add(id)
  }

  return reactive({
    orders,
    isAll,
    toggle,
    toggleAll,
    has: ({ id }: OrderRow): boolean => ids.has(id),
    clear: (): void => ids.clear(),
  })
}
