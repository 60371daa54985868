import { onBeforeMount } from 'vue'
import { useFilter, type Filter, type FilterRow } from '@/components/zrview-ui/filter/useFilter'
import type { Page } from '@/composables/usePage'
import { usePagedList, type PagedList } from '@/composables/usePagedList'
import { useSiteChoice, type SiteChoice } from '@/composables/useSiteChoice'
import type { List } from '@/project/api/calls'
import type { ListQuery } from '@/project/records/common'

export interface AfterSalesList<Row> {
  sites: SiteChoice
  filter: Filter
  list: PagedList<Row>
}

/** An after-sales list with its sites and filter: it reloads when either changes. `AfterSalesList` draws it. */
export function useAfterSalesList<Row>(
  page: Page,
  load: (query: ListQuery) => Promise<List<Row>>,
  filterRows: readonly FilterRow[],
): AfterSalesList<Row> {
  const sites = useSiteChoice({ all: true, onChange: () => list.reload() })
  const filter = useFilter(filterRows, { onConfirm: () => list.reload() })
  const list: PagedList<Row> = usePagedList(page, ({ pageNo, pageSize }) =>
    load({ page: pageNo, limit: pageSize, ...filter.params, ...sites.params }),
  )
  onBeforeMount(() => list.reload())
  return { sites, filter, list }
}
