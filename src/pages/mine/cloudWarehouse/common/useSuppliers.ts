import { reactive } from 'vue'
import { toRequestError } from '@/common/errors'
import { showError } from '@/common/feedback'
import { onShow, openPage, usePageContext } from '@/platform'
import { $api } from '@/project/api'
import { isSameId } from '@/project/records/common'
import type { SupplierItem } from '@/project/records/warehouse'

export interface Suppliers {
  /** All suppliers of the site, including disabled ones. */
  readonly list: SupplierItem[]
  /** Set by the page. When the list is loaded, it gets what was changed meanwhile, such as its name. */
  chosen: SupplierItem | undefined
  /** Loads the suppliers of the current site. Rejects if the request fails. */
  load(): Promise<SupplierItem[]>
  /** Opens the page where users edit their suppliers. Reloads `list` when they come back. */
  openSupplierList(): void
}

/** The suppliers to choose from in a form, shown by `SupplierRow`. */
export function useSuppliers(siteCode: () => string | undefined): Suppliers {
  const page = usePageContext()
  let latestRequest = 0
  let listSite: string | undefined
  let isListOpen = false

  async function load(): Promise<SupplierItem[]> {
    const request = ++latestRequest
    const site = siteCode()
    if (site !== listSite) suppliers.list = []
    listSite = site
    const { rows } = await $api.user.loadCloudWarehouseSupplierList({}, site)
    if (request === latestRequest) {
      suppliers.list = rows
      suppliers.chosen = rows.find(({ id }) => isSameId(id, suppliers.chosen?.id)) ?? suppliers.chosen
    }
    return rows
  }

  function openSupplierList(): void {
    isListOpen = true
    openPage('/pages/mine/cloudWarehouse/supplier/supplier', { query: { type: 1, site: siteCode() } })
  }

  onShow(() => {
    if (!isListOpen) return
    isListOpen = false
    load().catch((thrown: unknown) => page.isOpen && showError(toRequestError(thrown).msg))
  })

  const suppliers = reactive({
    list: [] as SupplierItem[],
    chosen: undefined as SupplierItem | undefined,
    load,
    openSupplierList,
  })
  return suppliers
}
