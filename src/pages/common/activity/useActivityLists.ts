import { computed } from 'vue'
import { siteCategoryMenu } from '@/components/goods/categoryMenu'
import { useGoodsList } from '@/components/goods/useGoodsList'
import { useShopList } from '@/components/shop/useShopList'
import type { PageState } from '@/composables/usePagedList'
import { $api } from '@/project/api'
import type { Activity } from '@/project/records/site'
import { $user } from '@/project/user'

/** Where the rows come from: the goods that take part, or the site's own lists. */
const content = { own: 1, site: 2 } as const
/** By the activity's `type`. */
const listed: Record<number, 'goods' | 'shops' | undefined> = { 1: 'goods', 2: 'goods', 3: 'shops' }

/** The goods or the stalls of an activity. They wait for their first reload. */
export function useActivityLists(
  page: PageState,
  id: string,
  site: string,
  activity: () => Activity | undefined,
) {
  const lists = computed(() => listed[activity()?.type ?? 0])
  const hasMenus = computed(() => activity()?.column_code === 'column-menus-1')
  const ownFields = () => activity()?.column_param || { activity_id: id }

  const goods = useGoodsList(page, {
    site: () => site,
    categories: async () =>
      hasMenus.value ? siteCategoryMenu(await $user.loadCategory(site), { keepsEmptyBranches: true }) : [],
    parallel: true,
    load: (fields, filter) =>
      $api.base.loadActivityContentList(
        { ...fields, ...ownFields(), ...filter },
        hasMenus.value ? content.own : content.site,
        1,
        site,
      ),
  })
  // The server has no list of an activity's own stalls, whatever its column.
  const shops = useShopList(page, (fields) =>
    $api.base.loadActivityContentList({ ...fields, cat_id: '', ...ownFields() }, content.site, 3, site),
  )

  const reload = (): void => lists.value && { goods, shops }[lists.value].list.reload()
  return { lists, hasMenus, goods, shops, reload }
}
