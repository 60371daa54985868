import { computed } from 'vue'
import { siteCategoryMenu } from '@/components/goods/categoryMenu'
import { useGoodsList } from '@/components/goods/useGoodsList'
import { useShopList } from '@/components/shop/useShopList'
import type { PageState } from '@/composables/usePagedList'
import { $api } from '@/project/api'
import type { Activity } from '@/project/records/site'
import { $user } from '@/project/user'

/** Which list to load: the goods that take part in the activity, or a list of the site. */
const content = { own: 1, site: 2 } as const
/** What an activity lists, by its `type`. */
const listsByType: Record<number, 'goods' | 'shops' | undefined> = { 1: 'goods', 2: 'goods', 3: 'shops' }

/** The goods or the stalls of an activity. Call `reload` to load them first. */
export function useActivityLists(
  page: PageState,
  id: string,
  site: string,
  activity: () => Activity | undefined,
) {
  const lists = computed(() => listsByType[activity()?.type ?? 0])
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
  // Always from the site's list, as the server has no list of stalls that take part.
  const shops = useShopList(page, (fields) =>
    $api.base.loadActivityContentList({ ...fields, cat_id: '', ...ownFields() }, content.site, 3, site),
  )

  const reload = (): void => lists.value && { goods, shops }[lists.value].list.reload()
  return { lists, hasMenus, goods, shops, reload }
}
