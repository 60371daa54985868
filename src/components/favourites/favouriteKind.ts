import type { FavouritesQuery } from '@/project/api/user/favourites'
import type { Count, Id, Money } from '@/project/records/common'

/** Goods or a stall, as the list draws it. */
export interface Favourite {
  id: Id
  picture: string
  title: string
  lines: string[]
  price?: Money
  isOffShelf?: boolean
  isTop: boolean
  site?: string
}

/** What sets favourite goods and followed stalls apart. */
export interface FavouriteKind<Item> {
  load(query: FavouritesQuery): Promise<Count & { data: Item[] }>
  describe(item: Item): Favourite
  pin(id: Id, is_top: number): Promise<unknown>
  remove(ids: Id[]): Promise<unknown>
  open(favourite: Favourite): void
  /** The details page tells by it that the list has changed. */
  event: 'collectionGoodsUpdate' | 'collectionShopUpdate'
  /** Edit mode and choice outlast a first page that fails. */
  keepsChoice?: boolean
  texts: Record<'empty' | 'remove' | 'noChoice' | 'question' | 'removed', string>
}
