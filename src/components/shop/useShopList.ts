import { ref, shallowReactive } from 'vue'
import type { Filter } from '@/components/zrview-ui/filter/useFilter'
import { usePagedList, type PagedList, type PageState } from '@/composables/usePagedList'
import { useSheet } from '@/platform'
import type { Count } from '@/project/records/common'
import { shopSort, type ShopItem } from '@/project/records/shop'
import type { ShopFlag } from './FilterPopup.vue'

export type ShopFilterParams = Partial<Record<ShopFlag | 'seller_print_type', 1 | ''>>
export type ShopListFields = { page: number; limit: number; sort: string }

/** Opens the filter sheet and gives the confirmed fields; nothing when the user backs out. */
export type ShopFilterSheet = () => Promise<ShopFilterParams | undefined>

/** The sheet opens as it was left, confirmed or not. */
export function useShopFilterSheet(): ShopFilterSheet {
  const openSheet = useSheet()
  const flags = ref<ShopFlag[]>([])
  const flag = (name: ShopFlag) => (flags.value.includes(name) ? 1 : '')

  return async () => {
    const button = await openSheet<'confirm' | 'reset'>(
      () => import('./FilterPopup.vue'),
      (answer) => ({
        flags: flags.value,
        'onUpdate:flags': (chosen: ShopFlag[]) => (flags.value = chosen),
        onAnswer: answer,
      }),
    )
    if (button === 'reset') flags.value = []
    return button && { is_new: flag('is_new'), is_only: flag('is_only'), seller_print_type: '' }
  }
}

export interface ShopListSource {
  readonly list: PagedList<ShopItem>
  readonly filter: Filter<ShopFilterParams>
  readonly sortValue: string
  chooseSort(value: string): void
}

/**
 * Stalls with their sort and filter; `ShopList` draws them. Nothing is asked for before `list.reload()`. Lists that
 * share one filter sheet hand it in.
 */
export function useShopList(
  page: PageState | null,
  load: (fields: ShopListFields, filter: ShopFilterParams) => Promise<Count & { data: ShopItem[] }>,
  askFilter: ShopFilterSheet = useShopFilterSheet(),
): ShopListSource {
  const list: PagedList<ShopItem> = usePagedList(page, ({ pageNo, pageSize }) =>
    load({ page: pageNo, limit: pageSize, sort: shops.sortValue }, filter.params),
  )

  const filter = shallowReactive({
    params: {},
    active: false,
    async open(): Promise<void> {
      const params = await askFilter()
      if (!params) return
      filter.params = params
      filter.active = Object.values(params).some(Boolean)
      list.reload()
    },
  })

  const shops = shallowReactive({
    list,
    filter,
    sortValue: shopSort.standard as string,
    chooseSort(value: string): void {
      if (value === shops.sortValue) return
      shops.sortValue = value
      list.reload()
    },
  })
  return shops
}
