/** How the replies about refunds, after-sales tasks and claims are read. */
import { optional, type Fields } from '@/common/shape'
import type { RedressItem, RedressRow } from './redress'
import type { RefundItem, RefundPreview, RefundRecord, RefundRow } from './refund'
import type { ReturnTaskItem, ReturnTaskRow } from './refundTask'
import type { ReturnAddress } from './site'

export const returnAddressShape: Fields<ReturnAddress> = {
  refund_name: 'text',
  refund_phone: 'text',
  refund_address: 'text',
}

export const refundPreviewShape: Fields<RefundPreview> = {
  pt_refund_address_error: optional({ error_msg: 'text' }),
}

const summaryShape = {
  refund_type: 'number',
  refund_status: 'number',
  create_time: 'text',
  courier_code: 'text',
  courier_name: 'text',
  courier_no: 'text',
} satisfies Fields<RefundItem>

export const refundShape: Fields<RefundItem> = summaryShape

export const refundRecordShape: Fields<RefundRecord> = {
  ...summaryShape,
  detail_list: [{ goods_sn: 'text' }],
  goods_service_list: [{}],
  order_image_list: [{ image_url: 'text' }],
  record_list: [{ create_time: 'text', create_user_id: 'number' }],
}

export const refundRowShape: Fields<RefundRow> = {
  ...summaryShape,
  site_info: {},
  is_read: 'number',
  platform_refund_status: 'number',
  order_info: { paitai: 'number', pt_name: 'text', pt_order_sn: ['text'] },
}

export const taskRowShape = { is_read: 'number', deal_status: 'number' } satisfies Fields<ReturnTaskRow>

export const taskShape: Fields<ReturnTaskItem> = {
  ...taskRowShape,
  image_array: [{ file_type: 'number', image_url: 'text' }],
  log_list: [{ create_time: 'text', image_list: ['text'] }],
}

export const redressRowShape = { service_status: 'number', site_info: {} } satisfies Fields<RedressRow>

export const redressShape: Fields<RedressItem> = {
  ...redressRowShape,
  order_quality_service_detail: [{ sku_code: 'text', spec: 'text' }],
  image_list: ['text'],
}
