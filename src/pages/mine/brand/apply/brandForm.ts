import type { Fields } from '@/common/shape'
import {
  brandApplyShape,
  brandLabelShape,
  type BrandApplyItem,
  type BrandLabelItem,
  type BrandPosting,
} from '@/project/records/hangTag'

/** Type of the temporary record that passes a tag or an application to this page. */
export const HAND_OVER = 'brand'
export type HandedOver = Partial<BrandLabelItem & BrandApplyItem>
export const handedOverShape: Fields<HandedOver> = { ...brandLabelShape, ...brandApplyShape }

export const MIN_TAGS = 10

interface BrandForm extends BrandPosting {
  brand_label_name: string
  apply_num: number
}

/** From a tag only name and picture are copied, from an application that is edited everything. */
export function formOf(record: HandedOver = {}, isEdit = false): BrandForm {
  const { apply_num = MIN_TAGS, courier_no = '', wp_name = '', remark = '' } = isEdit ? record : {}
  const brand_label_name = record.brand_label_name || record.brand_name || ''
  return { brand_label_name, image_url: record.image_url ?? '', apply_num, courier_no, wp_name, remark }
}

/** Returns the first validation error, or ''. */
export function validateBrand(form: BrandForm): string {
  if (!form.brand_label_name) return '吊牌名称不能为空！'
  if (!form.image_url) return '吊牌图片不能为空！'
  if (form.apply_num < MIN_TAGS) return `吊牌数量最低为${MIN_TAGS}张！`
  if (!form.courier_no.trim()) return '寄出快递单号不能为空！'
  return form.wp_name ? '' : '寄出快递公司不能为空！'
}
