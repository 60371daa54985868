import { shallowReactive } from 'vue'
import { onAppEvent, onHide, onShow } from '@/platform'
import type { SiteItem } from '@/project/records/site'
import { $user } from '@/project/user'

export interface SitePagerSource {
  readonly sites: SiteItem[]
  readonly index: number
  /** Whether the tab is on the screen. While another page covers it, nothing should start to load. */
  readonly isVisible: boolean
  /** Shows a site and makes it the app's current site. Ignores an index or a code without a site. */
  select(index: number): void
  selectCode(code: string): void
}

/**
 * The site that the tab "home" or "market" shows, for `SitePager`. It follows the app's current site, and changes it.
 * `firstCode` is the code of the site to show first.
 */
export function useSitePager(firstCode?: string): SitePagerSource {
  const pager = shallowReactive({
    sites: $user.getSites() ?? [],
    index: 0,
    isVisible: true,
    select(index: number): void {
      if (pager.sites[index] && index !== pager.index) show(index)
    },
    selectCode: (code: string): void => pager.select(indexOf(code)),
  })

  const indexOf = (code?: string): number => pager.sites.findIndex((site) => site.site_code === code)

  function show(index: number): void {
    pager.index = index
    $user.changeCurrentSite(pager.sites[index])
  }

  /** Shows the app's current site, which other pages can change too. Returns false if this list doesn't have it. */
  function showCurrentSite(): boolean {
    const index = indexOf($user.currentSite()?.site_code)
    if (index >= 0) pager.index = index
    return index >= 0
  }

  if (indexOf(firstCode) >= 0) show(indexOf(firstCode))
  else if (!showCurrentSite()) show(0)

  onAppEvent('updateSites', (sites) => {
    const name = pager.sites[pager.index]?.site_name
    const index = sites.findIndex((site) => site.site_name === name)
    pager.sites = sites
    if (index < 0) show(0)
    else pager.index = index
  })
  onShow(() => {
    showCurrentSite()
    pager.isVisible = true
  })
  onHide(() => (pager.isVisible = false))

  return pager
}
