/** What a user keeps: goods and stalls by id, the latest first; `top` are those pinned to the head of their list. */
export interface Kept {
  ids: number[]
  top: Set<number>
}

export interface Favourites {
  goods: Kept
  shops: Kept
}

export const makeFavourites = (): Favourites => ({
  goods: { ids: [], top: new Set() },
  shops: { ids: [], top: new Set() },
})

export function keep(kept: Kept, id: number) {
  if (!kept.ids.includes(id)) kept.ids.unshift(id)
}

export function drop(kept: Kept, ids: number[]) {
  kept.ids = kept.ids.filter((id) => !ids.includes(id))
  for (const id of ids) kept.top.delete(id)
}

/** Pinned ones first, each half in its own order. */
export const inOrder = ({ ids, top }: Kept) => [
  ...ids.filter((id) => top.has(id)),
  ...ids.filter((id) => !top.has(id)),
]
