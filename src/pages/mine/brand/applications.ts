import { doneIf } from '@/common/errors'
import type { PlaceToCheck } from '@/composables/useAction'
import { $api } from '@/project/api'
import { findRow } from '@/project/api/findRow'
import { isSameId, type Id } from '@/project/records/common'
import { brandPayStatus, type BrandApplyBody, type BrandApplyItem } from '@/project/records/hangTag'

/** Finds the unpaid application that was created from `body`, if the server's reply is missing. */
export const findApplication = (body: BrandApplyBody): Promise<BrandApplyItem | undefined> =>
  findRow(
    $api.user.loadApplyBrandList,
    { brand_name: body.brand_name, pay_status: String(brandPayStatus.unpaid) },
    (row) =>
      row.brand_name === body.brand_name &&
      row.courier_no === body.courier_no &&
      row.apply_num === body.apply_num &&
      isSameId(row.site_id, body.site_id),
  )

/** For `runAction`: pays the fee of an application from the wallet. */
export const brandPayment = (id: Id, place: PlaceToCheck) => ({
  content: () => ({ id }),
  send: $api.user.payApplyBrand,
  async findOutcome() {
    const paid = { pay_status: String(brandPayStatus.paid) }
    return doneIf(await findRow($api.user.loadApplyBrandList, paid, (row) => isSameId(row.id, id)))
  },
  whereToCheck: { subject: `hang-tag fee ${id}`, ...place },
})
