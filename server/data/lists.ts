import { refuse } from '../reply'

export const sumOf = <Item>(items: Item[], each: (item: Item) => number) =>
  items.reduce((total, item) => total + each(item), 0)

/** Groups items with the same key. The groups are in the order of their first items. */
export function grouped<Item>(items: Item[], keyOf: (item: Item) => unknown): Item[][] {
  const groups = new Map<unknown, Item[]>()
  for (const item of items) groups.set(keyOf(item), [...(groups.get(keyOf(item)) ?? []), item])
  return [...groups.values()]
}

/** Refuses with the text `missing` if there is no such item. */
export const byId = <Item extends { id: unknown }>(items: Item[], id: Item['id'], missing: string) =>
  items.find((item) => item.id === id) ?? refuse(missing)

export function remove<Item>(items: Item[], item: Item): void {
  items.splice(items.indexOf(item), 1)
}
