import type { Call } from '../router'
import { makeFavourites } from '../data/favourites'
import type { Viewer } from '../data/goodsRecords'

export function viewerOf({ user, mine }: Call): Viewer {
  const kept = mine(makeFavourites)
  return {
    isMember: Boolean(user),
    likes: (id) => kept.goods.ids.includes(id),
    follows: (id) => kept.shops.ids.includes(id),
  }
}
