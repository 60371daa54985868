/** The fields for the product's specs, size chart and SKUs. */
import { requestError } from '@/common/errors'
import type { TbChoice, TbEntry } from '@/project/records/taobao'
import { specKind, type StandardGroup, type UploadSpec } from '@/project/records/upload'
import { skuPictureUrl, type UploadTask } from '../common/submit/task'
import { complex, input, multiCheck, singleCheck, when } from './entries'
import type { TbForm } from './service'
import { tbSizeTable } from './sizeTable'

/**
 * Builds one choice per spec value. The `img` key appears only when the spec takes pictures and
 * `skuPictureUrl` returns a non-empty address; otherwise a falsy value is spread, which adds no
 * key.
 */
const choicesOf = (spec: UploadSpec, task: UploadTask): TbChoice[] =>
  spec.list.map((value) => {
    const img = spec.is_upload_image === 1 && skuPictureUrl(task, value)
    return { ...(img && { img }), inputValue: value.value, value: String(value.value_id) }
  })

/** All values are sent with the first group, also those from other groups. */
function groupOf({ spec_name, property_groups: [group] }: UploadSpec): StandardGroup {
  // Reached only for grouped specs: `specEntry` and `sizeChartRows` both need the id or value of
  // the first group, so an empty group list stops the upload here.
  if (!group) throw requestError(`规格[${spec_name}]缺少平台的规格分组，请更换分类后重试！`)
  return group
}

/**
 * An ungrouped spec becomes a plain list of ticked values. A grouped one becomes a nested entry:
 * its "singleCheck" field names the group, and a field of another type holds the choices under the
 * group's id.
 */
export function specEntry(spec: UploadSpec, task: UploadTask): TbEntry {
  const choices = choicesOf(spec, task)
  if (spec.property_type !== specKind.grouped) return multiCheck([spec.spec_id, spec.spec_name], choices)
  const group = groupOf(spec)
  return complex(
    [spec.spec_id, spec.spec_name],
    spec.property_groups_field.map(({ id, name, type }) =>
      type === 'singleCheck'
        ? singleCheck([id, name], group.value)
        : complex([id, name], multiCheck([group.id, group.value], choices)),
    ),
  )
}

/** Empty for a size that is not in the table. */
function measureEntries(id: string, size: string): TbEntry[] {
  const row = tbSizeTable.get(size)
  const measure = id.replace('sizeMapping_', '')
  // A known size without this measure is sent as 0 to 0. "30.5", for example, has only a foot
  // length, so its height becomes "0" and "0".
  const [min, max] = row?.[measure] ?? [0, 0]
  return when(row, input(id, { value: measure, valueStart: String(min), valueEnd: String(max) }))
}

/**
 * Gives one row for each value of the grouped specs. A complex detail whose id contains the spec's
 * id holds the size itself; the other details are looked up as measures. Without a size mapping
 * rule the rows are still there, but empty.
 */
export function sizeChartRows({ uploadDatas, uploadRules }: TbForm, task: UploadTask): TbEntry[][] {
  const details = uploadRules.size_mapping_rule?.required_size_details ?? []
  return uploadDatas.spec_list
    .filter((spec) => spec.property_type === specKind.grouped)
    .flatMap((spec) =>
      choicesOf(spec, task).map((choice) =>
        details.flatMap(({ id, type }) =>
          type === 'complex' && id.includes(String(spec.spec_id))
            ? singleCheck(groupOf(spec).id, choice)
            : measureEntries(id, choice.inputValue),
        ),
      ),
    )
}

/**
 * Gives one row per SKU. The title and picture entries are added only if the category's schema has
 * those fields, as `readSchema` found out.
 */
export function skuRows({ uploadDatas, uploadRules }: TbForm, task: UploadTask): TbEntry[][] {
  const { is_upload_sku_title, is_upload_sku_image } = uploadRules.product_sku_rule
  return uploadDatas.sku_list.map((sku) => [
    input(['skuPrice', '价格(元)'], String(sku.sku_price)),
    input(['skuStock', '数量(件)'], String(sku.store_count)),
    input(['skuOuterId', '商家编码'], sku.sku_code),
    complex(
      ['props', '属性对'],
      sku.specs.map(({ spec_id, spec_name, value, value_id }) =>
        singleCheck([spec_id, spec_name], { inputValue: value, value: String(value_id || -1) }),
      ),
    ),
    ...when(
      is_upload_sku_title,
      complex(['skuTitle', 'SKU搜索标题'], input(['userText', 'skuTitle'], sku.key_name)),
    ),
    ...when(
      is_upload_sku_image,
      complex(
        ['skuPicture', 'SKU搜索主图'],
        input(['skuPicture_0', 'SKU搜索主图'], skuPictureUrl(task, sku)),
      ),
    ),
  ])
}
