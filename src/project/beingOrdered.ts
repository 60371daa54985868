import type { Id } from './records/common'

/** Ids of cart lines, numbers of platform orders, and the content of orders for goods that are not in the cart. */
const beingOrdered = new Set<string>()

/** Whether an order for this id is being sent, even if its order page has been left. */
export const isBeingOrdered = (id: Id): boolean => beingOrdered.has(String(id))

/** Marks these ids as being ordered until `send` has ended. */
export async function whileOrdering(ids: Id[], send: () => Promise<unknown>): Promise<void> {
  // Those that an earlier call has marked stay marked until that one ends.
  const added = ids.map(String).filter((id) => !beingOrdered.has(id))
  for (const id of added) beingOrdered.add(id)
  try {
    await send()
  } finally {
    for (const id of added) beingOrdered.delete(id)
  }
}
