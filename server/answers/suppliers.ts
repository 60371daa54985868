/*
 * Lists, adds, edits and switches the member's suppliers. Adding and editing share fieldsOf, which
 * runs before a supplier is pushed or assigned, so a refused form changes nothing. Changes to an
 * existing supplier are written into the object that findSupplier returns, together with a new
 * updatedAt.
 */
import type { SupplierFields } from '../../src/project/records/warehouse'
import { now } from '../data/clock'
import { nextId } from '../data/warehouse/site'
import { findSupplier, supplierRecord, suppliersAt, suppliersOf } from '../data/warehouse/suppliers'
import { ok, refuse } from '../reply'
import type { Group, MemberCall } from '../router'

const PATH = 'v1/erpUserGoodsSupplier'

/**
 * When editing, ownId leaves the supplier itself out of the duplicate check, so it can keep its
 * name. When adding, ownId is undefined and any equal name is refused.
 */
function fieldsOf(call: MemberCall, ownId?: number): SupplierFields {
  const name = call.text('supplier_name') || refuse('请填写供应商名')
  if (suppliersAt(call).some((one) => one.supplier_name === name && one.id !== ownId))
    refuse('供应商名已存在')
  return {
    supplier_name: name,
    supplier_user_name: call.text('supplier_user_name') || refuse('请填写联系人'),
    supplier_mobile: call.text('supplier_mobile') || refuse('请填写联系号码'),
    supplier_address: call.text('supplier_address') || refuse('请填写地址'),
  }
}

/** The suppliers of the user's own goods. */
export const suppliers: Group = ({ member }) => {
  member('POST', `${PATH}/getList`, (call) => ok(suppliersAt(call).map(supplierRecord)))

  member('POST', `${PATH}/add`, (call) => {
    const fields = fieldsOf(call)
    const id = nextId(call)
    suppliersOf(call).push({
      ...fields,
      id,
      site: call.site,
      isEnabled: true,
      isDefault: false,
      updatedAt: now(),
    })
    return ok({ id })
  })

  member('POST', `${PATH}/edit`, (call) => {
    const supplier = findSupplier(call, call.number('id'))
    Object.assign(supplier, fieldsOf(call, supplier.id), { updatedAt: now() })
    return ok()
  })

  member('POST', `${PATH}/setStatus`, (call) => {
    const supplier = findSupplier(call, call.number('id'))
    // Only status 1 enables the supplier; other numbers, such as 0 or 2, disable it.
    Object.assign(supplier, { isEnabled: call.number('status') === 1, updatedAt: now() })
    // The reply takes both values from supplierRecord, so they have the same form as in the list.
    const { status, updata_time } = supplierRecord(supplier)
    return ok({ status, updata_time })
  })
}
