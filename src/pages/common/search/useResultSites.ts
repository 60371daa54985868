import type { Page } from '@/composables/usePage'
import { siteCodeOr, useSiteChoice } from '@/composables/useSiteChoice'
import { appEvents } from '@/platform'
import { $user } from '@/project/user'

/** The site of a page of results, and its two ways back to the search page. */
export function useResultSites(page: Pick<Page, 'close'>, siteId: string | undefined, change: () => void) {
  const start = siteCodeOr($user.getSiteById(siteId ?? '').site_code)
  const sites = useSiteChoice({ initial: start, onChange: change })

  return {
    sites,
    siteCode: (): string => sites.chosen?.site_code ?? start,
    /** The next search runs on the site chosen here. */
    editSearch(): void {
      appEvents.emit('updateSearchSiteNotification', sites.chosen)
      page.close({ animation: 'none' })
    },
    /** The next search runs on the current site again. */
    leave(): void {
      appEvents.emit('updateSearchSiteNotification', undefined)
      page.close()
    },
  }
}
