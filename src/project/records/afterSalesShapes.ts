/** The shapes of the records about refunds, return tasks and claims. */
import { optional, type Fields } from '@/common/shape'
import { siteInfoShape } from './common'
import { claimShape } from './orderShapes'
import type { RedressItem, RedressRow } from './redress'
import type { PlatformRefund, RefundItem, RefundPreview, RefundRecord, RefundRow } from './refund'
import type { ReturnTaskItem, ReturnTaskRow } from './refundTask'
import type { ReturnAddress } from './site'

/**
 * `note_list` is declared without a shape for its entries, unlike the lists further down.
 */
export const returnAddressShape: Fields<ReturnAddress> = {
  site_name: 'text',
  refund_name: 'text',
  refund_phone: 'text',
  refund_address: 'text',
  site_note: 'text',
  note_list: [],
  refundAddressRemark: 'text',
  applyRefundRemark: 'text',
}

/**
 * The same name occurs at two levels: the outer one is an object that a preview can lack, the
 * inner one a flag beside its message.
 */
export const refundPreviewShape: Fields<RefundPreview> = {
  pt_refund_address_error: optional({ pt_refund_address_error: 'flag', error_msg: 'text' }),
}

/**
 * Doesn't spread `summaryShape`, because `refund_type` is a text here and a number there.
 */
export const platformRefundShape: Fields<PlatformRefund> = {
  refund_type: 'text',
  refund_status_text: 'text',
  return_logistics_company_name: 'text',
  return_logistics_code: 'text',
  reason: 'text',
  refund_order_info: [{ pt_sku_code: 'text', item_num: 'number' }],
}

/**
 * Has to stay above the shapes that spread it, since a `const` can't be read before its line has
 * run. `as const` keeps the values as literals such as 'text'; without it they would widen to
 * `string`.
 */
const summaryShape = {
  refund_type: 'number',
  refund_status: 'number',
  create_time: 'text',
  courier_code: 'text',
  courier_name: 'text',
  courier_no: 'text',
} as const

export const refundShape: Fields<RefundItem> = { ...summaryShape, refund_status_desc: 'text' }

/**
 * A field added to `refundShape` is taken over here too. The entries of `order_image_list` are
 * objects with an `image_url`, not plain texts as in `redressShape`.
 */
export const refundRecordShape: Fields<RefundRecord> = {
  ...refundShape,
  is_cancel: 'flag',
  detail_list: [{ thumb_url: 'text', sku_code: 'text', goods_sn: 'text', refund_product_count: 'number' }],
  goods_service_list: [{ thumb_url: 'text', spec: 'text', refund_product_count: 'number' }],
  order_image_list: [{ image_url: 'text' }],
  record_list: [
    { create_time: 'text', create_user_id: 'number', operate_type_desc: 'text', content: 'text' },
  ],
}

/**
 * Starts from `summaryShape` and not from `refundShape`, because a row words its status in
 * `refund_status_text` instead of `refund_status_desc`. `pt_order_sn` is a list, so one row can
 * carry several numbers.
 */
export const refundRowShape: Fields<RefundRow> = {
  ...summaryShape,
  site_info: siteInfoShape,
  is_read: 'number',
  apply_type_text: 'text',
  refund_type_text: 'text',
  refund_status_text: 'text',
  total_refund_num: 'number',
  platform_refund_status: 'number',
  platform_refund_status_text: 'text',
  order_info: {
    paitai: 'number',
    pt_name: 'text',
    pt_shop_name: 'text',
    pt_order_sn: ['text'],
    deliver_goods_num: 'number',
    remark: 'text',
  },
}

export const taskRowShape: Fields<ReturnTaskRow> = {
  courier_no: 'text',
  create_time: 'text',
  is_read: 'number',
  deal_status: 'number',
  deal_status_text: 'text',
  deal_type_text: 'text',
  task_type_text: 'text',
  commit_type_text: 'text',
  task_desrc: 'text',
}

/**
 * Extends the list row, so a change to `taskRowShape` affects both. Pictures differ by place:
 * objects with a `file_type` in `image_array`, plain texts in the log.
 */
export const taskShape: Fields<ReturnTaskItem> = {
  ...taskRowShape,
  image_array: [{ file_type: 'number', image_url: 'text' }],
  log_list: [
    { create_time: 'text', log_type: 'text', action: 'text', content: 'text', image_list: ['text'] },
  ],
}

/**
 * The claim's fields come from `claimShape` of the order shapes, so a change there reaches this
 * row and `redressShape`. Keys written after the spread win over equal names in it.
 */
export const redressRowShape: Fields<RedressRow> = {
  ...claimShape,
  site_info: siteInfoShape,
  apply_type_text: 'text',
  apply_reason: 'text',
  create_time: 'text',
}

export const redressShape: Fields<RedressItem> = {
  ...redressRowShape,
  pay_time: 'text',
  order_quality_service_detail: [{ sku_code: 'text', spec: 'text', error_product_num: 'number' }],
  image_list: ['text'],
}
