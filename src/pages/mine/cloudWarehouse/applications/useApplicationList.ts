/*
 * Connects a page of applications to its site choice, its editor and the revoking of an entry.
 * What differs between the two kinds comes in through `kind`, while paging, navigation and
 * confirmation are shared. Requests read the chosen site when they are sent, so a reload after a
 * change of site loads the new site's applications.
 */
import { showSuccess } from '@/common/feedback'
import { useAction } from '@/composables/useAction'
import { usePage } from '@/composables/usePage'
import { usePagedList, type PagedList } from '@/composables/usePagedList'
import type { SiteChoice } from '@/composables/useSiteChoice'
import { openPage } from '@/platform'
import type { List } from '@/project/api/calls'
import { editType, type EditType, type Id, type ListQuery, type WithId } from '@/project/records/common'
import { siteCodeOf, useListSites } from '../common/useWarehouseSites'
import type { EditorRoute } from './useApplicationEditor'

type ListRoute = `/pages/mine/cloudWarehouse/applyStock${'In/applyStockIn' | 'Out/applyStockOut'}`

/** What differs between the lists of stock-in and stock-out applications. */
interface ApplicationKind<Row> {
  /** Such as "入库申请". Used in all texts of the page. */
  name: string
  editor: EditorRoute
  load(paging: ListQuery, site?: string): Promise<List<Row>>
  cancel(params: WithId, site?: string): Promise<{ msg: string }>
}

export interface ApplicationList<Row> {
  name: string
  sites: SiteChoice
  list: PagedList<Row>
  /** Without an id, the editor creates a new application. */
  openEditor(id?: Id): void
  revoke(id: Id): Promise<void>
}

/** The applications of the chosen site, shown by `ApplicationList`. */
export function useApplicationList<Row>(kind: ApplicationKind<Row>): ApplicationList<Row> {
  const page = usePage<ListRoute>()
  // `list` is declared further down, so this callback must not run before `useListSites` has
  // returned.
  const sites = useListSites(page, () => list.reload(), page.query.site)
  const site = () => sites.chosen?.site_code
  const list: PagedList<Row> = usePagedList(page, ({ pageNo, pageSize }) =>
    kind.load({ page: pageNo, limit: pageSize }, siteCodeOf(sites.chosen)),
  )

  function openEditor(id?: Id): void {
    openPage(kind.editor, {
      query: id === undefined ? { site: site() } : { type: editType.change, id, site: site() },
      events: { reloadDatas: (type: EditType) => (type === editType.add ? list.reload() : list.refresh()) },
    })
  }

  const { runAction } = useAction()
  const revoke = (id: Id) =>
    runAction({
      confirm: { title: '撤销提示', content: `是否确定撤销该${kind.name}？` },
      // Runs only after the confirmation, so answering 取消 sends nothing.
      send: () => kind.cancel({ id }, site()),
      onSuccess: ({ msg }) => showSuccess(msg),
      reload: () => list.refresh(),
    })

  return { name: kind.name, sites, list, openEditor, revoke }
}
