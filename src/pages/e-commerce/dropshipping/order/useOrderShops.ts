import { computed, shallowRef } from 'vue'
import { useLoad } from '@/composables/useLoad'
import type { Page } from '@/composables/usePage'
import { $api } from '@/project/api'
import { isSameId, type Id } from '@/project/records/common'
import { shopPermission, type OrderShop } from '@/project/records/platformShop'
import { noShopsDialog } from '../noShops'

/** `sync`: the outcome of the last order sync, until the shops load again. */
export type ListedShop = OrderShop & { sync?: { error?: string } }

/** The choice after the shops have loaded again: those chosen before, or all if there are no more shops than that. */
export function keepChosen<Shop extends Pick<OrderShop, 'id'>>(
  shops: Shop[],
  chosen: Pick<OrderShop, 'id'>[],
): Shop[] {
  if (shops.length <= chosen.length) return shops
  return shops.filter((shop) => chosen.some(({ id }) => isSameId(id, shop.id)))
}

/** The user's shops on one platform, and those whose orders are listed. */
export function useOrderShops(
  page: Pick<Page, 'pageStatus' | 'alert' | 'close'>,
  pt_id: string,
  loadOrders: () => void,
) {
  /** An empty list means all shops. Missing until the shops have loaded. */
  const chosenShops = shallowRef<OrderShop[]>()

  const shops = useLoad<ListedShop[]>(
    null,
    async () =>
      (
        await $api.order.loadDropShippingPlatformShoprList({
          pt_id,
          is_order_num: 1,
          sq_type: shopPermission.orders,
        })
      ).rows,
    {
      immediate: false,
      onSuccess(loaded) {
        if (chosenShops.value) chosenShops.value = keepChosen(loaded, chosenShops.value)
        else showFirstOrders(loaded)
      },
      // When a later load fails, the orders stay on the screen.
      onError({ status }) {
        if (!shops.data) page.pageStatus = status
      },
    },
  )

  function showFirstOrders(loaded: ListedShop[]): void {
    chosenShops.value = loaded.filter((shop) => shop.is_default_order === 1)
    // Removes the failure panel of an earlier attempt.
    page.pageStatus = 1
    if (loaded.length) loadOrders()
    else void page.alert(noShopsDialog(pt_id)).then(() => page.close())
  }

  return {
    shops,
    chosenShops,
    isLoadOver: computed(() => shops.data !== undefined),
    isChosen: (shopId: Id): boolean =>
      !chosenShops.value?.length || chosenShops.value.some(({ id }) => isSameId(id, shopId)),
  }
}
