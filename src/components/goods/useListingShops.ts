/*
 * Keeps the ticked shops in one list, which `chooseDefaults` replaces and `toggle` edits. Shops
 * are compared by `shop_id`, so a reloaded shop object still counts as ticked.
 */
import { shallowRef } from 'vue'
import { isSameId } from '@/project/records/common'
import type { ListingShop, PlatformShops } from '@/project/records/platformShop'

export const takesListings = ({ status }: ListingShop): boolean => status === 1

/** The shops that the user has ticked for an upload by the server, in the order of ticking. */
export function useListingShops(platforms: () => PlatformShops[]) {
  const chosen = shallowRef<ListingShop[]>([])
  const isChosen = (shop: ListingShop): boolean =>
    chosen.value.some(({ shop_id }) => isSameId(shop_id, shop.shop_id))

  function chooseDefaults(): void {
    const shops = platforms().flatMap(({ shop_list }) => shop_list)
    chosen.value = shops.filter((shop) => takesListings(shop) && shop.is_default)
  }

  // Assigns a new array, since a `shallowRef` doesn't notice changes inside the old one. Unticking
  // and ticking A in [A, B] gives [B, A].
  function toggle(shop: ListingShop): void {
    const others = chosen.value.filter(({ shop_id }) => !isSameId(shop_id, shop.shop_id))
    chosen.value = isChosen(shop) ? others : [...others, shop]
  }

  return { chosen, isChosen, chooseDefaults, toggle }
}
