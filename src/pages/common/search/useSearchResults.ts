import { ref } from 'vue'
import type { Page } from '@/composables/usePage'
import { siteCodeOr, useSiteChoice } from '@/composables/useSiteChoice'
import { appEvents } from '@/platform'
import { $user } from '@/project/user'

type SearchPage = Pick<Page, 'close'> & { query: { searchkey?: string; site?: string } }

/** What the pages with found goods and found stalls have in common: the search text, the site, and the ways back. */
export function useSearchResults(page: SearchPage, reload: () => void) {
  const searchKey = ref(page.query.searchkey ?? '')
  const start = siteCodeOr($user.getSiteById(page.query.site ?? '').site_code)
  const sites = useSiteChoice({ initial: start, onChange: reload })

  return {
    searchKey,
    sites,
    siteCode: (): string => sites.chosen?.site_code ?? start,
    clearKey(): void {
      searchKey.value = ''
      reload()
    },
    /** Back to the search page, which keeps the site chosen here. */
    editSearch(): void {
      appEvents.emit('updateSearchSiteNotification', sites.chosen)
      page.close({ animation: 'none' })
    },
    /** Back to the search page, which returns to the current site. */
    leave(): void {
      appEvents.emit('updateSearchSiteNotification', undefined)
      page.close()
    },
  }
}
