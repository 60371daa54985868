/*
 * Turns a stored refund request and its order into the replies that the app reads. refundItem
 * gives the fields that the details and the lists share; refundRecord adds money, goods and log to
 * them, and refundRow adds shop, order and filter fields. platformRefund shows the same request as
 * the outside platform would. Stored amounts are whole fen, and each function decides per field
 * whether to divide by 100, so the unit of a field has to be checked here before it is used.
 */
import {
  platformDecision,
  type PlatformRefund,
  type RefundItem,
  type RefundRecord,
  type RefundRow,
  refundStatusList,
  refundTypeList,
} from '../../../src/project/records/refund'
import { platformCode } from '../../../src/project/records/platforms'
import { timeText } from '../clock'
import { skuCodeOf } from '../goodsRecords'
import { sumOf } from '../lists'
import type { Order } from '../orders/order'
import { platformName } from '../platforms'
import { siteInfo } from '../sites'
import { titleOf } from './titleOf'
import { countOf, isPaidBack, mayWithdraw, type Refund } from './refund'

/**
 * Stands as the author of log entries that aren't by the user, who has 0 there.
 */
const STAFF_ID = 17
/**
 * Spread into an item without a parcel, so that the four courier fields exist in each reply, only
 * empty.
 */
const NO_PARCEL = { courier_id: 0, courier_code: '', courier_name: '', courier_no: '' }

/**
 * There is no entry for 0, no decision yet. Each reader needs its own fallback: refundRow shows an
 * empty text, platformRefund a text that says the merchant has yet to act.
 */
const decisionNames: Record<number, string> = {
  [platformDecision.agree]: '已同意买家退款',
  [platformDecision.refuse]: '已拒绝买家退款',
}

/**
 * `apply_refund_money` is in yuan here: 4550 fen become 45.5. refundRecord keeps that value,
 * refundRow replaces it.
 */
export const refundItem = (refund: Refund, order: Order): RefundItem => ({
  id: refund.id,
  order_id: order.id,
  site_id: siteInfo(order.site).site_id,
  refund_type: refund.type,
  refund_status: refund.status,
  refund_status_desc: titleOf(refundStatusList, refund.status),
  create_time: timeText(refund.createdAt),
  apply_refund_money: refund.amounts.apply_refund_money / 100,
  ...(refund.parcel ?? NO_PARCEL),
})

/** As on the platform, three of the amounts are in fen, the others in yuan. */
export function refundRecord(refund: Refund, order: Order): RefundRecord {
  // `refund_money` is 0 until the request counts as paid back, while `apply_refund_money` has the
  // requested sum from the start. The added services are listed only if the request ends the
  // order, because refundAmounts includes their price only then. Log entries are numbered from 1
  // in their stored order, oldest first.
  const { amounts } = refund
  return {
    ...refundItem(refund, order),
    is_cancel: Number(mayWithdraw(refund)),
    goods_refund_money: amounts.goods_refund_money / 100,
    additional_refund_money: amounts.additional_refund_money / 100,
    express_refund_money: amounts.express_refund_money / 100,
    check_goods_refund_money: amounts.check_goods_refund_money / 100,
    refund_insurance_money: amounts.refund_insurance_money / 100,
    brand_label_refund_money: amounts.brand_label_refund_money / 100,
    service_refund_money: amounts.service_refund_money,
    waste_money: amounts.waste_money,
    refund_money: isPaidBack(refund) ? amounts.apply_refund_money : 0,
    detail_list: refund.pieces.map(({ line, count }) => ({
      sku_id: line.sku.sku_id,
      goods_id: line.goods.id,
      thumb_url: line.sku.thumb_url,
      sku_code: skuCodeOf(line.goods, line.sku),
      goods_sn: line.goods.number,
      refund_product_price: line.price / 100,
      refund_additional_price: line.surcharge / 100,
      refund_product_count: count,
    })),
    goods_service_list: (refund.endsOrder ? order.services : []).map(({ sku, price, count }) => ({
      sku_id: sku.sku_id,
      thumb_url: sku.thumb_url,
      spec: sku.key_name,
      refund_product_price: price / 100,
      total_refund_price: (price * count) / 100,
      refund_product_count: count,
    })),
    order_image_list: refund.pictures.map((image_url) => ({ image_url })),
    record_list: refund.entries.map(({ time, byUser, action, content }, at) => ({
      id: at + 1,
      create_time: timeText(time),
      create_user_id: byUser ? 0 : STAFF_ID,
      operate_type_desc: action,
      content,
    })),
  }
}

/** A refund request in lists, with the fields for their filters. */
export function refundRow(refund: Refund, order: Order) {
  // The status text is taken out of the item because rows carry it under another name,
  // `refund_status_text`.
  const { refund_status_desc, ...item } = refundItem(refund, order)
  const { source, remark } = order
  // The spread has to come first: `apply_refund_money` below overrides the item's yuan with fen,
  // so 45.5 becomes 4550 again.
  const row: RefundRow = {
    ...item,
    site_info: siteInfo(order.site),
    is_read: Number(refund.isRead),
    apply_type_text: '用户',
    refund_type_text: titleOf(refundTypeList, refund.type),
    refund_status_text: refund_status_desc,
    total_refund_num: countOf(refund.pieces),
    apply_refund_money: refund.amounts.apply_refund_money,
    platform_refund_status: refund.decision,
    platform_refund_status_text: decisionNames[refund.decision] ?? '',
    order_info: {
      paitai: source.platform,
      pt_name: source.platform === platformCode.market ? '手工单' : platformName(source.platform),
      pt_shop_id: source.shopId,
      pt_shop_name: source.shopName,
      pt_order_sn: source.numbers,
      deliver_goods_num: countOf(order.lines),
      remark,
    },
  }
  // `refund_goods_type` tells a partial refund from a full one by comparing pieces with the whole
  // order: 1 of 3 pieces gives 1, 3 of 3 gives 2.
  return {
    ...row,
    site_id: item.site_id,
    // 1: returned under the same courier number, 2: under another one, 0: no parcel.
    courier_type: refund.parcel ? (refund.parcel.courier_no === order.waybill ? 1 : 2) : 0,
    refund_goods_type: row.total_refund_num < row.order_info.deliver_goods_num ? 1 : 2,
    is_order_remark: Number(remark !== ''),
  }
}

/** The buyer's refund request on the outside platform. Assumes that the buyer paid twice the stall's price. */
export function platformRefund(refund: Refund): PlatformRefund {
  // `paid` covers all pieces of the line, in fen: 2 pieces at 3000 give 12000, which is sent as
  // 120 yuan. The total sums these values before dividing, so it adds whole numbers.
  const lines = refund.pieces.map(({ line, count }) => ({ line, count, paid: 2 * line.price * count }))
  return {
    refund_id: `14702938561${refund.id}`,
    refund_type: titleOf(refundTypeList, refund.type),
    refund_amount: sumOf(lines, ({ paid }) => paid) / 100,
    refund_status_text: decisionNames[refund.decision] ?? '待商家处理',
    return_logistics_company_name: refund.parcel?.courier_name ?? '',
    return_logistics_code: refund.parcel?.courier_no ?? '',
    reason: '不喜欢/效果不好',
    refund_order_info: lines.map(({ line, count, paid }) => ({
      pt_sku_code: skuCodeOf(line.goods, line.sku),
      item_num: count,
      goods_amount: paid / 100,
    })),
  }
}
