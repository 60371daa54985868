import type { Id } from '../../records/common'
import { type SupplierFields, type SupplierItem, supplierShape } from '../../records/warehouse'
import { allRows, ask, confirmedBy, post, reads } from '../calls'
import { changesFirst } from '../changesFirst'
import { addOrEdit } from './params'

const FAMILY = 'v1/erpUserGoodsSupplier'
const changes = changesFirst()

export const suppliers = {
  /** All suppliers of a site, disabled ones too. */
  loadCloudWarehouseSupplierList: (params: { goods_sn?: string; create_time?: string }, site?: string) =>
    changes
      .load(() => ask<SupplierItem[]>(`${FAMILY}/getList`, params, site))
      .then(reads([supplierShape]))
      .then(allRows),
  changeCloudWarehouseSupplierStatus: (params: { id: Id; status: number }, site?: string) =>
    post<{ status: number; updata_time: string }>(`${FAMILY}/setStatus`, params, site)
      .then(confirmedBy('status'))
      .then(reads({ status: 'number', updata_time: 'text' })),
  editCloudWarehouseSupplierInfo: (
    params: SupplierFields & { id?: Id },
    kind: number | string,
    site?: string,
  ) => changes.change(post(addOrEdit(FAMILY, kind), params, site)),
}
