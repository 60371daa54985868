/** How the replies about market orders are read. */
import { optional, type Fields } from '@/common/shape'
import type { LogisticsTrace, OrderClaim, OrderGoodsItem, OrderItem, OrderRow } from './order'

export const orderGoodsShape: Fields<OrderGoodsItem> = {
  sku_code: 'text',
  goods_sn: 'text',
  goods_type: 'number',
  refund_type: 'number',
  refundType: 'number',
  product_count: 'number',
  refund_product_count: 'number',
  all_refund_product_count: 'number',
}

const claimShape = optional<OrderClaim>({
  service_grade_text: 'text',
  service_type_text: 'text',
  service_status: 'number',
  service_status_text: 'text',
})

const summaryShape = {
  order_status: 'number',
  order_status_desc: 'text',
  deliver_type: 'number',
  paitai: 'number',
  site_info: {},
  shipping_comp_name: 'text',
  shipping_sn: 'text',
  item: [orderGoodsShape],
  order_deliver_after_time: 'number',
  pt_deliver_out_time: 'text',
  re_status: 'number',
  is_refund: 'number',
} satisfies Fields<OrderRow>

export const orderRowShape: Fields<OrderRow> = { ...summaryShape, order_quality_service_info: claimShape }

export const orderShape: Fields<OrderItem> = {
  ...summaryShape,
  shipping_name: 'text',
  mobile: 'text',
  province: 'text',
  city: 'text',
  district: 'text',
  address: 'text',
  deliver_status: 'number',
  is_scan: 'number',
  is_jpdd: 'number',
  platform_relation: [{ sub_platform_type_text: 'text' }],
  remark: 'text',
  wp_code: 'text',
  is_courier_intercept: 'number',
  check_goods_price_info: optional({ name: 'text' }),
  is_check_goods: 'number',
  is_out_stock_refund: 'number',
  comment_type: 'number',
  overtime_shipment_time: 'number',
  overtime_shipment_time_text: 'text',
  overtime_gift_time: 'number',
  overtime_gift_time_text: 'text',
  pay_time: 'number',
  shipping_time: 'number',
  receive_time: 'number',
  goods_service_list: [{ product_count: 'number', refund_product_count: 'number' }],
  quality_info: claimShape,
  video_list: [{ url: 'text', operateTypeText: 'text' }],
  order_image_list: [{ image_url: 'text' }],
}

/** A missing list of steps stays missing: it means something else than an empty one. */
export const traceShape: Fields<LogisticsTrace> = {
  mailNo: 'text',
  cpCode: 'text',
  logisticsTraceDetailList: optional([{ desc: 'text', time: 'number' }]),
}
