import type { List } from '@/project/api/calls'
import type { FavouritesQuery } from '@/project/api/user/favourites'
import type { Id, Money } from '@/project/records/common'

/** One row of the list: goods or a stall. */
export interface Favourite {
  id: Id
  picture: string
  title: string
  /** Captions below the title. */
  lines: string[]
  price?: Money
  isOffShelf?: boolean
  /** Pinned to the top of the list by the user. */
  isTop: boolean
  /** The site's code, which the details page needs. */
  site?: string
}

/** What differs between the page of favourite goods and the one of followed stalls. */
export interface FavouriteKind<Item> {
  load(query: FavouritesQuery): Promise<List<Item>>
  toFavourite(item: Item): Favourite
  /** `is_top`: 1 pins it to the top of the list, 0 removes it from there. */
  pin(id: Id, is_top: number): Promise<unknown>
  remove(ids: Id[]): Promise<unknown>
  open(favourite: Favourite): void
  /** The app event after which the list is loaded again. The details page emits it. */
  updateEvent: 'collectionGoodsUpdate' | 'collectionShopUpdate'
  /** Keeps edit mode and the selected rows when loading the first page fails. */
  keepsSelectionOnError?: boolean
  texts: Record<'empty' | 'remove' | 'noChoice' | 'question' | 'removed', string>
}
