import { getCurrentScope, shallowReactive, watch } from 'vue'
import { useShopFilterSheet, useShopList, type ShopFilterSheet } from '@/components/shop/useShopList'
import { usePage } from '@/composables/usePage'
import { $api } from '@/project/api'
import type { Id } from '@/project/records/common'
import { SHOP_SAMPLES } from '@/project/records/shop'

interface TagRow {
  id: Id
  tag_name: string
}

const ALL_TAGS: TagRow = { id: '', tag_name: '全部内容' }

/** The stalls of one site, with its sort, stall tag and filter. */
function useSiteShops(site: string, openFilter: ShopFilterSheet) {
  const tags = shallowReactive({ rows: [ALL_TAGS], chosen: ALL_TAGS })
  const shops = useShopList(
    usePage(),
    (fields, filter) =>
      $api.shop.loadShopList({ ...fields, show_num: SHOP_SAMPLES, tag_id: tags.chosen.id, ...filter }, site),
    openFilter,
  )

  let needsTags = true
  async function loadTags(): Promise<void> {
    needsTags = false
    try {
      tags.rows = [ALL_TAGS, ...(await $api.shop.loadShopTagDatas({}, site)).data]
    } catch {
      // The stalls are shown all the same. The next reload tries again.
      needsTags = true
    }
  }
  watch(
    () => shops.list.loading,
    (loading) => loading === 'reload' && needsTags && void loadTags(),
    { flush: 'sync' },
  )

  function chooseTag(tag: TagRow): void {
    if (tag === tags.chosen) return
    tags.chosen = tag
    shops.list.reload()
  }

  return { shops, tags, chooseTag }
}

type SiteShops = ReturnType<typeof useSiteShops>
/** Returns the stalls of a site. Call it in the setup of a component. */
export type ShopsOf = (site: string) => SiteShops

/** Keeps the lists of all sites as long as the tab exists, so that reordering the sites doesn't load them again. */
export function useShopsBySite(): ShopsOf {
  const tab = getCurrentScope()!
  const openFilter = useShopFilterSheet()
  const sites = new Map<string, SiteShops>()

  return (site) => {
    const shops = sites.get(site) ?? tab.run(() => useSiteShops(site, openFilter))!
    sites.set(site, shops)
    return shops
  }
}
