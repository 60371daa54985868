import { onBeforeMount } from 'vue'
import { pageState } from '@/common/pageState'
import { type Page } from '@/composables/usePage'
import { type SiteChoice, type SiteChoiceOptions, useSiteChoice } from '@/composables/useSiteChoice'
import { defaultMarket } from '@/project/records/markets'
import type { SiteItem } from '@/project/records/site'
import { $user } from '@/project/user'

/** The sites whose warehouses store users' own goods. */
export const warehouseSites = (): SiteItem[] =>
  ($user.getSites() ?? []).filter((site) => site.site_config?.is_user_goods === 1)

/** Site code for list requests. Without a code, the site that the user is browsing would be used. */
export const siteCodeOf = (site?: SiteItem): string => site?.site_code || defaultMarket.code

/** The site of a warehouse page. If the user has no warehouse site, the page shows the data error panel. */
export function useWarehouseSites(
  page: Pick<Page, 'pageStatus'>,
  options: Pick<SiteChoiceOptions, 'initial' | 'onChange'> = {},
): SiteChoice {
  const sites = useSiteChoice({ ...options, sites: warehouseSites() })
  if (!sites.chosen) page.pageStatus = pageState.dataError
  return sites
}

/**
 * For list pages: calls `reload` when the page opens and when another site is chosen, but never without a site. So
 * `<zr-list>` needs `:auto="false"`.
 */
export function useListSites(
  page: Pick<Page, 'pageStatus'>,
  reload: () => void,
  initial?: string,
): SiteChoice {
  const sites = useWarehouseSites(page, { initial, onChange: () => reload() })
  onBeforeMount(() => sites.chosen && reload())
  return sites
}
