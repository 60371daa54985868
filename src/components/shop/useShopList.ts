import { ref, shallowReactive } from 'vue'
import type { Filter } from '@/components/zrview-ui/filter/useFilter'
import { usePagedList, type PagedList, type PageState } from '@/composables/usePagedList'
import { useSheet } from '@/platform'
import type { List } from '@/project/api/calls'
import { shopSort, type ShopItem } from '@/project/records/shop'
import type { ShopFlag } from './FilterPopup.vue'

export type ShopFilterParams = Partial<Record<ShopFlag | 'seller_print_type', 1 | ''>>
export type ShopListFields = { page: number; limit: number; sort: string }

/** Opens the filter sheet and returns the confirmed fields, or undefined when the user closes it. */
export type ShopFilterSheet = () => Promise<ShopFilterParams | undefined>

/** The sheet keeps what was ticked, even if it was closed without confirming. */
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
 * A list of stalls with its sort and filter. `ShopList` draws it. It loads nothing before the first `list.reload()`.
 * Lists that share a filter sheet pass the same `openFilter`.
 */
export function useShopList(
  page: PageState | null,
  load: (fields: ShopListFields, filter: ShopFilterParams) => Promise<List<ShopItem>>,
  openFilter: ShopFilterSheet = useShopFilterSheet(),
): ShopListSource {
  const list: PagedList<ShopItem> = usePagedList(page, ({ pageNo, pageSize }) =>
    load({ page: pageNo, limit: pageSize, sort: shops.sortValue }, filter.params),
  )

  const filter = shallowReactive({
    params: {},
    active: false,
    async open(): Promise<void> {
      const params = await openFilter()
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
