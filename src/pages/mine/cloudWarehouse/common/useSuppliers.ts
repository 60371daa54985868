import { reactive } from 'vue'
import { toRequestError } from '@/common/errors'
import { showError } from '@/common/feedback'
import { onShow, openPage, usePageContext } from '@/platform'
import { $api } from '@/project/api'
import type { SupplierItem } from '@/project/records/warehouse'

export interface Suppliers {
  /** Those of the site, the disabled ones too. */
  readonly list: SupplierItem[]
  /** Set by the page alone: no load touches it. */
  chosen: SupplierItem | undefined
  /** Loads the list of the present site. It fails like its call, so a page joins it with its other loads. */
  load(): Promise<SupplierItem[]>
  /** Opens the supplier list. On the return the list is loaded again, so that a new supplier can be chosen. */
  manage(): void
}

/** The suppliers that a form chooses from; `SupplierRow` draws them. */
export function useSuppliers(siteCode: () => string | undefined): Suppliers {
  const { isOpen } = usePageContext()
  let newest = 0
  let listSite: string | undefined
  let isManaging = false

  async function load(): Promise<SupplierItem[]> {
    const turn = ++newest
    const site = siteCode()
    if (site !== listSite) suppliers.list = []
    listSite = site
    const { data } = await $api.user.loadCloudWarehouseSupplierList({}, site)
    if (turn === newest) suppliers.list = data
    return data
  }

  function manage(): void {
    isManaging = true
    openPage('/pages/mine/cloudWarehouse/supplier/supplier', { query: { type: 1, site: siteCode() } })
  }

  onShow(() => {
    if (!isManaging) return
    isManaging = false
    load().catch((thrown: unknown) => isOpen.value && showError(toRequestError(thrown).msg))
  })

  const suppliers = reactive({
    list: [] as SupplierItem[],
    chosen: undefined as SupplierItem | undefined,
    load,
    manage,
  })
  return suppliers
}
