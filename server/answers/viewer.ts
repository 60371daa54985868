import type { Call } from '../router'
import { favouritesOf } from '../data/favourites'
import type { Viewer } from '../data/goodsRecords'

export function viewerOf({ user, state }: Call): Viewer {
  const kept = favouritesOf({ user, state })
  return {
    isMember: Boolean(user),
    likes: (id) => kept.goods.ids.includes(id),
    follows: (id) => kept.shops.ids.includes(id),
  }
}
