import { usePickers } from '@/platform'
import { isSameId, type Id } from '@/project/records/common'
import type { SiteItem } from '@/project/records/site'

/** Lets the user choose one of the sites. The returned function resolves with undefined if the user cancels. */
export function useSitePicker() {
  const { pick } = usePickers()
  return (
    sites: readonly SiteItem[],
    chosen: { site_id: Id } | undefined,
    title?: string,
  ): Promise<SiteItem | undefined> =>
    pick({
      title,
      rows: sites,
      label: ({ site_name }) => site_name,
      current: ({ site_id }) => isSameId(site_id, chosen?.site_id),
    })
}
