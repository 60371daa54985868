import type { Fields } from '@/common/shape'
import {
  brandApplyShape,
  brandLabelShape,
  type BrandApplyItem,
  type BrandLabelItem,
  type BrandPosting,
} from '@/project/records/hangTag'

/** The type of the temporary record in which a tag or an application is handed over. */
export const HAND_OVER = 'brand'
export type HandedOver = Partial<BrandLabelItem & BrandApplyItem>
export const handedOverShape: Fields<HandedOver> = { ...brandLabelShape, ...brandApplyShape }

export const FEWEST_TAGS = 10

export interface BrandForm extends BrandPosting {
  brand_label_name: string
  apply_num: number
}

/** A tag that is sent again brings its name and picture, an application that is changed all the rest too. */
export function formOf(record: HandedOver = {}, isEdit = false): BrandForm {
  const { apply_num = FEWEST_TAGS, courier_no = '', wp_name = '', remark = '' } = isEdit ? record : {}
  const brand_label_name = record.brand_label_name || record.brand_name || ''
  return { brand_label_name, image_url: record.image_url ?? '', apply_num, courier_no, wp_name, remark }
}

/** The first validation error, or ''. */
export function brandFault(form: BrandForm): string {
  if (!form.brand_label_name) return '吊牌名称不能为空！'
  if (!form.image_url) return '吊牌图片不能为空！'
  if (form.apply_num < FEWEST_TAGS) return `吊牌数量最低为${FEWEST_TAGS}张！`
  if (!form.courier_no.trim()) return '寄出快递单号不能为空！'
  return form.wp_name ? '' : '寄出快递公司不能为空！'
}
