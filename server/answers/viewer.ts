/*
 * Describes the caller for goods records: whether they are signed in, and which goods and shops
 * they have as favourites.
 */
import type { Call } from '../router'
import { favouritesOf } from '../data/favourites'
import type { Viewer } from '../data/goodsRecords'

export function viewerOf({ user, state }: Call): Viewer {
  const { goods, shops } = favouritesOf({ user, state })
  return {
    isMember: Boolean(user),
    likes: (id) => goods.ids.includes(id),
    follows: (id) => shops.ids.includes(id),
  }
}
