import { onBeforeMount } from 'vue'
import { pageState } from '@/common/pageState'
import { type Page } from '@/composables/usePage'
import { type SiteChoice, type SiteChoiceOptions, useSiteChoice } from '@/composables/useSiteChoice'
import type { SiteItem } from '@/project/records/site'
import { $user } from '@/project/user'

/** The sites that keep users' own goods. */
export const warehouseSites = (): SiteItem[] =>
  ($user.getSites() ?? []).filter((site) => site.site_config?.is_user_goods === 1)

/** For the lists' calls: a site without a code is the main one, not the one that the user is browsing. */
export const siteCodeOf = (site?: SiteItem): string => site?.site_code || 'www'

/** The site that a warehouse page works on. Without any, the page is in the data-error state. */
export function useWarehouseSites(
  page: Pick<Page, 'pageStatus'>,
  options: Pick<SiteChoiceOptions, 'initial' | 'onChange'> = {},
): SiteChoice {
  const sites = useSiteChoice({ ...options, sites: warehouseSites() })
  if (!sites.chosen) page.pageStatus = pageState.dataError
  return sites
}

/**
 * The same for a list, whose `auto` is off: `reload` runs when the page opens and for every other site, and never
 * without a site.
 */
export function useListSites(page: Pick<Page, 'pageStatus'>, reload: () => void, start?: string): SiteChoice {
  const sites = useWarehouseSites(page, { initial: start, onChange: () => reload() })
  onBeforeMount(() => sites.chosen && reload())
  return sites
}
