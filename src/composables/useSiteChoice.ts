import { computed, reactive, shallowRef } from 'vue'
import type { SiteItem } from '@/project/records/site'
import { $user } from '@/project/user'

export interface SiteChoiceOptions {
  /** "全部" stands first, where there is more than one site. */
  all?: boolean
  /** Those to offer; without it all of the user's. */
  sites?: readonly SiteItem[]
  /** The code of the site to start with, else the first entry. A record is taken also when it is not offered. */
  initial?: string | SiteItem
  /** The user has chosen another entry. */
  onChange?: (site: SiteItem) => unknown
}

export interface SiteChoice {
  readonly list: readonly SiteItem[]
  /** Nothing only when no site is offered. "全部" has `site_id` 0 and an empty code. */
  readonly chosen: SiteItem | undefined
  /** There is something to choose: the bar shows, and cards name their site. */
  readonly several: boolean
  /** For a request: no `site_id` for "全部". */
  readonly params: { site_id?: number }
  choose(site: SiteItem): void
}

/** The site code of a page's query, or else the current site's. */
export const siteCodeOr = (code?: string): string => code || ($user.currentSite()?.site_code ?? '')

const ALL: SiteItem = { id: 0, site_id: 0, site_code: '', site_name: '全部' }

/** The site whose rows a page shows; `zr-site-bar` draws it. The app's current site stays as it is. */
export function useSiteChoice(options: SiteChoiceOptions = {}): SiteChoice {
  const { all, sites = $user.getSites() ?? [], initial, onChange } = options
  const several = sites.length > 1
  const list = all && several ? [ALL, ...sites] : sites
  const first = typeof initial === 'object' ? initial : sites.find((site) => site.site_code === initial)
  const chosen = shallowRef<SiteItem | undefined>(first ?? list[0])

  function choose(site: SiteItem): void {
    if (site.site_id === chosen.value?.site_id) return
    chosen.value = site
    onChange?.(site)
  }

  const params = computed(() => (chosen.value?.site_id ? { site_id: chosen.value.site_id } : {}))
  return reactive({ list, chosen, several, params, choose })
}
