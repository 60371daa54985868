/** The ids by which a platform knows the SKUs' spec values. */
import type { Id } from '@/project/records/common'
import type { UploadDatas, UploadSpec } from '@/project/records/upload'

/** `ids` is by a value's text. A value that it lacks keeps the id that it has. */
export function applyValueIds(
  { spec_list, sku_list }: UploadDatas,
  spec: UploadSpec,
  ids: Map<string, Id>,
): void {
  // Two specs can stand for one property of the platform, and then share its id.
  const position = spec_list.indexOf(spec)
  for (const sku of sku_list) {
    const entry = sku.specs[position]
    if (entry) entry.value_id = ids.get(entry.value) ?? entry.value_id
  }
}

/** For the platforms that take ids of the seller's own: -1, -2, … in each spec. */
export function giveLocalValueIds(datas: UploadDatas): void {
  for (const spec of datas.spec_list) {
    spec.list.forEach((value, position) => (value.value_id = -1 - position))
    applyValueIds(datas, spec, new Map(spec.list.map(({ value, value_id }) => [value, value_id])))
  }
}
