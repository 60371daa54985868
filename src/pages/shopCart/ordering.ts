import type { Id } from '@/project/records/common'

/** Lines of the cart, and numbers of platform orders. */
const ordering = new Set<string>()

/** Its order is under way, although the order page may have been left: it must not be ordered a second time. */
export const isBeingOrdered = (id: Id): boolean => ordering.has(String(id))

/** Holds these until `work` has ended. A second tap on the button takes nothing from the first. */
export async function whileOrdering(ids: Id[], work: () => Promise<unknown>): Promise<void> {
  const held = ids.map(String).filter((id) => !ordering.has(id))
  for (const id of held) ordering.add(id)
  try {
    await work()
  } finally {
    for (const id of held) ordering.delete(id)
  }
}
