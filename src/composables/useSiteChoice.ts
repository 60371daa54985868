import { computed, reactive, shallowRef } from 'vue'
import type { SiteItem } from '@/project/records/site'
import { $user } from '@/project/user'

export interface SiteChoiceOptions {
  /** Offers "全部" as the first entry if there is more than one site. */
  all?: boolean
  /** The sites to offer. By default all sites of the user. */
  sites?: readonly SiteItem[]
  /** The first choice: a site's code, or a record, which need not be among `sites`. By default the first entry. */
  initial?: string | SiteItem
  /** Called when the user has chosen another entry. */
  onChange?: (site: SiteItem) => void
}

export interface SiteChoice {
  readonly list: readonly SiteItem[]
  /** Undefined only if there is no site. "全部" has `site_id` 0 and an empty code. */
  readonly chosen: SiteItem | undefined
  /** More than one site: the site bar shows, and cards name their site. */
  readonly several: boolean
  /** For requests: without `site_id` for "全部". */
  readonly params: { site_id?: number }
  choose(site: SiteItem): void
}

/** `code`, or else the code of the site that the user has chosen for the whole app. */
export const siteCodeOr = (code?: string): string => code || ($user.currentSite()?.site_code ?? '')

const ALL: SiteItem = { id: 0, site_id: 0, site_code: '', site_name: '全部' }

/** The site whose rows a page shows, chosen in `zr-site-bar`. It doesn't change the site chosen for the whole app. */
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
