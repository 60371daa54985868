/** The shapes of the records in `order.ts`. */
import { optional, type Fields } from '@/common/shape'
import { siteInfoShape } from './common'
import type { LogisticsTrace, OrderClaim, OrderGoodsItem, OrderItem, OrderRow } from './order'
import { receiverShape } from './receiver'

/**
 * `lineButtons` compares and negates the three piece counts, so they have to be numbers: a text
 * '0' would be truthy and block the exchange.
 */
export const orderGoodsShape: Fields<OrderGoodsItem> = {
  sku_code: 'text',
  spec: 'text',
  goods_sn: 'text',
  thumb_url: 'text',
  goods_img: 'text',
  goods_type: 'number',
  deliver_status_desc: 'text',
  refund_type: 'number',
  refund_additional: 'number',
  refundType: 'number',
  product_count: 'number',
  refund_product_count: 'number',
  all_refund_product_count: 'number',
}

/**
 * Shared by the list row and the details, which hold the claim under different names. Both prices
 * are in fen until `claimAmount` converts them, and it compares `service_status` strictly with a
 * number.
 */
export const claimShape: Fields<OrderClaim> = {
  service_grade_text: 'text',
  service_type_text: 'text',
  service_status: 'number',
  service_status_text: 'text',
  pay_price: 'number',
  apply_pay_price: 'number',
}

/**
 * The fields that a list row and the details have in common; a field added here reaches both.
 * `satisfies` checks the entries against `OrderRow` but keeps the exact keys, so the compiler
 * still knows after a spread which fields are covered.
 */
const summaryShape = {
  id: 'text',
  order_status: 'number',
  order_status_desc: 'text',
  deliver_type: 'number',
  paitai: 'number',
  site_info: siteInfoShape,
  shipping_comp_name: 'text',
  shipping_sn: 'text',
  item: [orderGoodsShape],
  order_deliver_after_time: 'number',
  pt_deliver_out_time: 'text',
  re_status: 'number',
  is_refund: 'number',
} satisfies Partial<Fields<OrderRow>>

export const orderRowShape: Fields<OrderRow> = {
  ...summaryShape,
  order_quality_service_info: optional(claimShape),
}

/**
 * On a shared key the later spread wins, so `receiverShape` takes precedence over the summary, and
 * the entries below over both. `is_courier_intercept` must be a number because `courierButtons`
 * looks it up with `includes`, which doesn't match '1' with 1. `shipping_time` is in seconds,
 * whereas `create_time` is kept as text. The ids `coupon_id` and `refund_service_id` have no entry
 * here; the button rules convert them themselves.
 */
export const orderShape: Fields<OrderItem> = {
  ...summaryShape,
  ...receiverShape,
  deliver_status: 'number',
  deliver_type_text: 'text',
  is_scan: 'number',
  is_jpdd: 'number',
  paitai_name: 'text',
  pt_shop_name: 'text',
  pt_order_sn: 'text',
  platform_relation: [
    { platform_order_id: 'text', sub_platform_type_text: 'text', sub_platform_order_id: 'text' },
  ],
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
  create_time: 'text',
  pay_time: 'number',
  shipping_time: 'number',
  receive_time: 'number',
  goods_service_list: [
    { thumb_url: 'text', spec: 'text', product_count: 'number', refund_product_count: 'number' },
  ],
  quality_info: optional(claimShape),
  video_list: [{ url: 'text', operateTypeText: 'text' }],
  order_image_list: [{ image_url: 'text' }],
}

/** The list of steps can be missing, which the page shows differently from an empty one. */
export const traceShape: Fields<LogisticsTrace> = {
  mailNo: 'text',
  cpCode: 'text',
  logisticsStatusDesc: 'text',
  logisticsTraceDetailList: optional([{ desc: 'text', time: 'number' }]),
}
