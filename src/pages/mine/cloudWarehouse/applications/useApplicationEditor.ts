import { doneIf } from '@/common/errors'
import { showSuccess } from '@/common/feedback'
import { useAction } from '@/composables/useAction'
import { useLoad } from '@/composables/useLoad'
import { usePage } from '@/composables/usePage'
import type { List } from '@/project/api/calls'
import { findRow } from '@/project/api/findRow'
import {
  editType,
  isSameId,
  type EditType,
  type Id,
  type ListQuery,
  type WithId,
} from '@/project/records/common'
import { useSuppliers } from '../common/useSuppliers'
import { useWarehouseSites } from '../common/useWarehouseSites'

export type EditorRoute = `/pages/mine/cloudWarehouse/applyStock${'In' | 'Out'}/edit/edit`

/** What differs between the stock-in and the stock-out editor. */
interface EditorKind<Saved, Row, Body> {
  titles: Record<keyof typeof editType, string>
  loadSaved(params: WithId, site?: string): Promise<{ data: Saved }>
  /** Fills the form from the saved application. Called after the suppliers have been loaded. */
  fillForm(saved: Saved): void
  /** Called when another site is chosen: the goods in the form belong to the old one. */
  clearGoods(): void
  /** Returns the first validation error, or ''. */
  validate(): string
  createBody(supplierId: Id): Body
  save(body: Body, type: EditType, site?: string): Promise<{ msg: string }>
  /** Whether `row` can have been created from `body`. Earlier applications may have the same content. */
  isSame(row: Row, body: Body): boolean
  /** Called when the server has refused the application. */
  onRefused?(): void
  /** The applications, newest first, and the page where users can check whether one without a reply was saved. */
  list: { name: string; load(query: ListQuery, site?: string): Promise<List<Row>>; open(site?: string): void }
}

/** Shared by both editors: choice of site and supplier, loading a saved application, submitting the form. */
export function useApplicationEditor<Saved, Row extends WithId, Body extends { id?: Id }>(
  kind: EditorKind<Saved, Row, Body>,
) {
  const page = usePage<EditorRoute>()
  const { id = '' } = page.query
  const isChange = Boolean(Number(page.query.type))
  const type = isChange ? editType.change : editType.add
  page.setTitle(isChange ? kind.titles.change : kind.titles.add)

  const sites = useWarehouseSites(page, {
    initial: page.query.site,
    onChange() {
      suppliers.chosen = undefined
      kind.clearGoods()
      void load.reload()
    },
  })
  const site = () => sites.chosen?.site_code
  const suppliers = useSuppliers(site)

  /**
   * By site, the newest application when the site was chosen: only those before it in the list can have been created by this
   * form. Missing if the list couldn't be loaded.
   */
  const newestBefore = new Map<string | undefined, Promise<{ id?: Id } | undefined>>()

  function rememberNewest(siteCode?: string): void {
    if (isChange || newestBefore.has(siteCode)) return
    const newest = kind.list.load({ page: 1, limit: 1 }, siteCode).then(
      ({ rows }) => ({ id: rows[0]?.id }),
      () => void newestBefore.delete(siteCode),
    )
    newestBefore.set(siteCode, newest)
  }

  /** Whether the server has this new application. */
  async function isSaved(body: Body, siteCode?: string): Promise<boolean> {
    const newest = await newestBefore.get(siteCode)
    if (!newest) return false
    const isOld = (row: Row) => isSameId(row.id, newest.id)
    const found = await findRow(
      (query) => kind.list.load(query, siteCode),
      {},
      (row) => isOld(row) || kind.isSame(row, body),
    )
    return found !== undefined && !isOld(found)
  }

  /** The saved application fills the form only once: later loads only refresh the suppliers. */
  let needsSaved = isChange
  const load = useLoad(
    page,
    async () => {
      rememberNewest(site())
      // In parallel: one after the other could outlast the mask, and `fillForm` would overwrite what was typed by then.
      const [saved] = await Promise.all([
        needsSaved ? kind.loadSaved({ id }, site()) : undefined,
        suppliers.load(),
      ])
      return { saved: saved?.data }
    },
    {
      needs: () => sites.chosen && (id || !isChange),
      onSuccess({ saved }) {
        needsSaved = false
        if (saved) kind.fillForm(saved)
      },
    },
  )

  type Content = { body: Body; siteCode?: string }
  /** Only for new applications: sending a change twice does no harm. */
  const duplicateCheck = {
    findOutcome: async ({ body, siteCode }: Content) => doneIf(await isSaved(body, siteCode)),
    whereToCheck: { subject: page, text: `查看${kind.list.name}`, open: () => kind.list.open(site()) },
  }

  const { runAction } = useAction()
  const submit = () =>
    runAction({
      validate: kind.validate,
      content: (): Content => ({
        body: { ...kind.createBody(suppliers.chosen!.id), ...(isChange && { id }) },
        siteCode: site(),
      }),
      send: ({ body, siteCode }) => kind.save(body, type, siteCode),
      ...(!isChange && duplicateCheck),
      // The page is closing: no second submission.
      once: true,
      onSuccess(reply) {
        showSuccess(reply?.msg ?? '提交成功！')
        page.closeThen(() => page.emit('reloadDatas', type))
      },
      onError: ({ isUnanswered }) => (isUnanswered ? page.emit('reloadDatas', type) : kind.onRefused?.()),
    })

  return { page, sites, site, suppliers, submit, runAction }
}
