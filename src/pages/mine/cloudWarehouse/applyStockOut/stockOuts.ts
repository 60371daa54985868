/*
 * Requests a page of stock-out applications for a site; the blank filters override fields of the
 * same name in `paging`.
 */
import { $api } from '@/project/api'
import type { ListQuery } from '@/project/records/common'

const NO_FILTER = { supplier_type: '', apply_note: '', courier_code: '', create_time: '' }

/** Sorted by the server, newest first. */
export const loadStockOuts = (paging: ListQuery, site?: string) =>
  $api.user.loadCloudWarehouseApplyStockOutList({ ...paging, ...NO_FILTER }, site)
