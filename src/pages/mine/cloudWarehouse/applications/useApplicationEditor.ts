import { doneIf } from '@/common/errors'
import { showSuccess } from '@/common/feedback'
import { useAction } from '@/composables/useAction'
import { useLoad } from '@/composables/useLoad'
import { usePage } from '@/composables/usePage'
import { usePageContext } from '@/platform'
import type { Id, WithId } from '@/project/records/common'
import { editType, type EditType } from '@/project/records/warehouse'
import { useSuppliers } from '../common/useSuppliers'
import { useWarehouseSites } from '../common/useWarehouseSites'

export type EditorRoute = `/pages/mine/cloudWarehouse/applyStock${'In' | 'Out'}/edit/edit`

/** What tells the stock-in from the stock-out editor. */
export interface EditorKind<Saved, Body> {
  titles: Record<keyof typeof editType, string>
  loadSaved(params: WithId, site?: string): Promise<{ data: Saved }>
  /** Fills the form from the application that is being changed; the suppliers are there by then. */
  restore(saved: Saved): void
  /** Drops the goods, which belong to the site that has been left. */
  leaveSite(): void
  /** The first validation error, or ''. */
  fault(): string
  body(supplierId: Id): Body
  save(body: Body, type: EditType, site?: string): Promise<{ msg: string }>
  /** Whether a new application with this content is there. Left out where contents may repeat. */
  isSaved?(body: Body, site?: string): Promise<boolean>
  /** The list of the applications, for whoever doesn't know whether his is among them. */
  list: { name: string; open(site?: string): void }
}

/** What both editors do: site and supplier, loading the application to change, saving and answering the list. */
export function useApplicationEditor<Saved, Body extends { id?: Id }>(kind: EditorKind<Saved, Body>) {
  const page = usePage<EditorRoute>()
  const { id = '' } = page.query
  const isChange = Boolean(Number(page.query.type))
  const type = isChange ? editType.change : editType.add
  usePageContext().setTitle(isChange ? kind.titles.change : kind.titles.add)

  const sites = useWarehouseSites(page, {
    initial: page.query.site,
    onChange() {
      suppliers.chosen = undefined
      kind.leaveSite()
      void load.reload()
    },
  })
  const site = () => sites.chosen?.site_code
  const suppliers = useSuppliers(site)

  let awaitsSaved = isChange
  const load = useLoad(
    page,
    async () => {
      // At once: one after the other they can outlast the mask, and what was typed by then would be lost.
      const [saved] = await Promise.all([
        awaitsSaved ? kind.loadSaved({ id }, site()) : undefined,
        suppliers.load(),
      ])
      return { saved: saved?.data }
    },
    {
      needs: () => sites.chosen && (id || !isChange),
      onSuccess({ saved }) {
        awaitsSaved = false
        if (saved) kind.restore(saved)
      },
    },
  )

  const body = (): Body => ({ ...kind.body(suppliers.chosen!.id), ...(isChange && { id }) })
  /** A change does no harm when it is sent twice. */
  const onlyOnce = {
    lookUp: async () => doneIf(await kind.isSaved?.(body(), site())),
    check: { text: `查看${kind.list.name}`, open: () => kind.list.open(site()) },
  }

  const { runAction } = useAction()
  const submit = () =>
    runAction({
      validate: kind.fault,
      send: () => kind.save(body(), type, site()),
      ...(!isChange && onlyOnce),
      // The page is on its way out: it sends nothing more.
      goesOn: 'unmasked',
      onSuccess(reply) {
        showSuccess(reply?.msg ?? '提交成功！')
        page.closeThen(() => page.emit('reloadDatas', type))
      },
    })

  return { page, sites, site, suppliers, submit, run: runAction }
}
