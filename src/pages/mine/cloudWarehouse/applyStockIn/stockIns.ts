/*
 * Requests one page of a site's stock-in applications. `NO_FILTER` is spread last, so it overrides
 * such fields in `paging`.
 */
import { $api } from '@/project/api'
import type { ListQuery } from '@/project/records/common'

const NO_FILTER = { status: '', apply_note: '', courier_no: '', create_time: '' }

/** Sorted by the server, newest first. */
export const loadStockIns = (paging: ListQuery, site?: string) =>
  $api.user.loadCloudWarehouseApplyStockInList({ ...paging, ...NO_FILTER }, site)
