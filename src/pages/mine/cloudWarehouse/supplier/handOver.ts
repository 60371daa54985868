import { storageKey } from '@/common/config'
import { having } from '@/common/shape'
import { stored } from '@/common/stored'
import { storage } from '@/platform'
import { type Id, isSameId } from '@/project/records/common'
import { type SupplierItem, supplierShape } from '@/project/records/warehouse'

const KEY = storageKey('cloudWarehouse_supplier')

export const leaveSupplier = (supplier: SupplierItem): Promise<void> => storage.setAsync(KEY, supplier)

/** The record stays on the phone, so one of another id is from an earlier edit. */
export function leftSupplier(id: Id): SupplierItem | undefined {
  const supplier = stored<SupplierItem | undefined>(KEY, having<SupplierItem>('id', supplierShape))
  return isSameId(id, supplier?.id) ? supplier : undefined
}
