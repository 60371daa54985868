import type { Id } from '@/project/records/common'

const ordering = new Set<Id>()

/** Its order is under way, although the order page may have been left: it must not be ordered a second time. */
export const isBeingOrdered = ({ id }: { id: Id }): boolean => ordering.has(id)

/** Holds these lines of the cart until `work` has ended. A second tap on the button takes nothing from the first. */
export async function whileOrdering(ids: Id[], work: () => Promise<unknown>): Promise<void> {
  const held = ids.filter((id) => !ordering.has(id))
  for (const id of held) ordering.add(id)
  try {
    await work()
  } finally {
    for (const id of held) ordering.delete(id)
  }
}
