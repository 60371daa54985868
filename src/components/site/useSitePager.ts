import { shallowReactive } from 'vue'
import { onAppEvent, onHide, onShow } from '@/platform'
import type { SiteItem } from '@/project/records/site'
import { $user } from '@/project/user'

export interface SitePagerSource {
  readonly sites: SiteItem[]
  readonly index: number
  /** The tab is on the screen: nothing begins to load behind another page. */
  readonly isVisible: boolean
  /** Shows a site and makes it the current one. An index or code without a site changes nothing. */
  select(index: number): void
  selectCode(code: string): void
}

/** The shown site of a tab, in step with the app's current site; `SitePager` draws it. `start` is a site's code. */
export function useSitePager(start?: string): SitePagerSource {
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

  /** Other pages change the current site too. False when the list lacks it. */
  function follow(): boolean {
    const index = indexOf($user.currentSite()?.site_code)
    if (index >= 0) pager.index = index
    return index >= 0
  }

  if (indexOf(start) >= 0) show(indexOf(start))
  else if (!follow()) show(0)

  onAppEvent('updateSites', (sites) => {
    const name = pager.sites[pager.index]?.site_name
    const index = sites.findIndex((site) => site.site_name === name)
    pager.sites = sites
    if (index < 0) show(0)
    else pager.index = index
  })
  onShow(() => {
    follow()
    pager.isVisible = true
  })
  onHide(() => (pager.isVisible = false))

  return pager
}
