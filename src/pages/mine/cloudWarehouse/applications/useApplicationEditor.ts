import { doneIf } from '@/common/errors'
import { showSuccess } from '@/common/feedback'
import { useAction } from '@/composables/useAction'
import { useLoad } from '@/composables/useLoad'
import { usePage } from '@/composables/usePage'
import { editType, type EditType, type Id, type WithId } from '@/project/records/common'
import { useSuppliers } from '../common/useSuppliers'
import { useWarehouseSites } from '../common/useWarehouseSites'

export type EditorRoute = `/pages/mine/cloudWarehouse/applyStock${'In' | 'Out'}/edit/edit`

/** What differs between the stock-in and the stock-out editor. */
interface EditorKind<Saved, Body> {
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
  /** Whether the server has this new application. Asked when the reply to `save` is missing. */
  isSaved(body: Body, site?: string): Promise<boolean>
  /** The list page, where users can check whether an application without a reply was saved. */
  list: { name: string; open(site?: string): void }
}

/** Shared by both editors: choice of site and supplier, loading a saved application, submitting the form. */
export function useApplicationEditor<Saved, Body extends { id?: Id }>(kind: EditorKind<Saved, Body>) {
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

  /** The saved application fills the form only once: later loads only refresh the suppliers. */
  let needsSaved = isChange
  const load = useLoad(
    page,
    async () => {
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
    findOutcome: async ({ body, siteCode }: Content) => doneIf(await kind.isSaved(body, siteCode)),
    whereToCheck: { text: `查看${kind.list.name}`, open: () => kind.list.open(site()) },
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
    })

  return { page, sites, site, suppliers, submit, runAction }
}
