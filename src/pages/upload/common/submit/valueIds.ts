/** The ids that the SKUs' spec values have on the platform. */
import type { Id } from '@/project/records/common'
import type { UploadDatas, UploadSpec } from '@/project/records/upload'

/** Sets the ids of one spec's values in all SKUs. `ids` maps a value's text to its id; other values keep theirs. */
export function applyValueIds(
  { spec_list, sku_list }: UploadDatas,
  spec: UploadSpec,
  ids: Map<string, Id>,
): void {
  // Two specs can have the same `spec_id`, so the spec is found by its position.
  const position = spec_list.indexOf(spec)
  for (const sku of sku_list) {
    const entry = sku.specs[position]
    if (entry) entry.value_id = ids.get(entry.value) ?? entry.value_id
  }
}

/** For platforms that let the seller number the values: -1, -2, … in each spec. */
export function giveLocalValueIds(datas: UploadDatas): void {
  for (const spec of datas.spec_list) {
    spec.list.forEach((value, position) => (value.value_id = -1 - position))
    applyValueIds(datas, spec, new Map(spec.list.map(({ value, value_id }) => [value, value_id])))
  }
}
