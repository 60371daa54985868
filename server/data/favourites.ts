/*
 * Keeps favourite goods and stalls in two lists of the same form. Adding and removing change the
 * user's list in place, while `pinnedFirst` makes a new array for display.
 */
import { DEMO_ID, type Owner } from './owner'

/** Ids of favourite goods or stalls, newest first. */
export interface FavouriteList {
  ids: number[]
  pinned: Set<number>
}

export interface Favourites {
  goods: FavouriteList
  shops: FavouriteList
}

const noFavourites = (): Favourites => ({
  goods: { ids: [], pinned: new Set() },
  shops: { ids: [], pinned: new Set() },
})

/** Of two sites, some pinned. Goods 11136 are off sale. */
const demoFavourites = (): Favourites => ({
  goods: { ids: [10115, 20112, 11136, 10233, 20121, 10342], pinned: new Set([10233, 20121]) },
  shops: { ids: [1015, 2013, 1018, 2016, 1022], pinned: new Set([1018]) },
})

/** Empty for visitors. */
export const favouritesOf = ({ user, state }: Pick<Owner, 'state'> & Partial<Owner>): Favourites =>
  user ? state.part(user.id === DEMO_ID ? demoFavourites : noFavourites, user.id) : noFavourites()

/**
 * An id that is already there keeps its place.
 */
export function addFavourite({ ids }: FavouriteList, id: number) {
  if (!ids.includes(id)) ids.unshift(id)
}

/**
 * Pins go too, or an id added again later would still be pinned.
 */
export function removeFavourites(list: FavouriteList, ids: number[]) {
  list.ids = list.ids.filter((id) => !ids.includes(id))
  for (const id of ids) list.pinned.delete(id)
}

/**
 * Both groups keep the order of `ids`, not that of pinning: the demo goods start 10233, 20121,
 * 10115.
 */
export const pinnedFirst = ({ ids, pinned }: FavouriteList) => [
  ...ids.filter((id) => pinned.has(id)),
  ...ids.filter((id) => !pinned.has(id)),
]
