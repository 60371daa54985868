import { storageKey } from '@/common/config'
import { having } from '@/common/shape'
import { stored } from '@/common/stored'
import { storage } from '@/platform'
import { type Id, isSameId } from '@/project/records/common'
import { type SupplierItem, supplierShape } from '@/project/records/warehouse'

const KEY = storageKey('cloudWarehouse_supplier')

/** Passes a supplier from the list to the editor. */
export const storeSupplier = (supplier: SupplierItem): Promise<void> => storage.setAsync(KEY, supplier)

/** Undefined if the stored supplier has another id: it stays in the storage after an edit. */
export function storedSupplier(id: Id): SupplierItem | undefined {
  const supplier = stored<SupplierItem | undefined>(KEY, having<SupplierItem>('id', supplierShape))
  return isSameId(id, supplier?.id) ? supplier : undefined
}
