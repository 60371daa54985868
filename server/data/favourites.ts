import { DEMO_ID, type Owner } from './owner'

/** What a user keeps: goods and stalls by id, the latest first; `top` are those pinned to the head of their list. */
export interface Kept {
  ids: number[]
  top: Set<number>
}

export interface Favourites {
  goods: Kept
  shops: Kept
}

const noFavourites = (): Favourites => ({
  goods: { ids: [], top: new Set() },
  shops: { ids: [], top: new Set() },
})

/** On two sites, some pinned; 11136 is off the shelf. */
const demoFavourites = (): Favourites => ({
  goods: { ids: [10115, 20112, 11136, 10233, 20121, 10342], top: new Set([10233, 20121]) },
  shops: { ids: [1015, 2013, 1018, 2016, 1022], top: new Set([1018]) },
})

/** A guest has none. */
export const favouritesOf = ({ user, state }: Pick<Owner, 'state'> & Partial<Owner>): Favourites =>
  user ? state.part(user.id === DEMO_ID ? demoFavourites : noFavourites, user.id) : noFavourites()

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
