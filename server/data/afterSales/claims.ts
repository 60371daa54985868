/*
 * Answers for after-sales claims from a fixed table keyed by claim id. claimOf turns a table entry
 * into the short claim of an order's reply, and claimRecord takes that claim with its order and
 * adds site, goods, times and pictures. Codes become titles through titleOf, which gives '' for a
 * code without one.
 */
import { CLAIM_PAID, type OrderClaim } from '../../../src/project/records/order'
import { serviceGradeList, serviceStatusList, serviceTypeList } from '../../../src/project/records/redress'
import { HOUR, timeText } from '../clock'
import { picture } from '../goods'
import { skuCodeOf } from '../goodsRecords'
import type { Order } from '../orders/order'
import { siteInfo } from '../sites'
import { titleOf } from './titleOf'

/** The demo account's claims by their ids. The app can't make new ones. */
const demoClaims: Record<number, { grade: number; type: number; status: number; reason: string }> = {
  801: { grade: 1, type: 2, status: CLAIM_PAID, reason: '买家收到的颜色与下单的不一致' },
  802: { grade: 2, type: 1, status: 0, reason: '吊牌尺码与订单不符，买家要求补偿来回运费' },
  803: { grade: 1, type: 3, status: 1, reason: '收到的货号不对' },
  804: { grade: 2, type: 4, status: 3, reason: '款式与图片不同' },
}

/** The claim in the reply of its order. */
export function claimOf(id: number): OrderClaim {
  // An id that isn't in the table makes this destructuring throw.
  const { grade, type, status } = demoClaims[id]
  return {
    id,
    service_grade_text: titleOf(serviceGradeList, grade),
    service_type_text: titleOf(serviceTypeList, type),
    service_status: status,
    service_status_text: titleOf(serviceStatusList, status),
    apply_pay_price: 15_00,
    pay_price: status === CLAIM_PAID ? 12_50 : 0,
  }
}

/** The details of a claim, with the codes for the filters of the list. */
export function claimRecord(order: Order, claim: OrderClaim) {
  // The short claim has only the texts of grade and type and no reason, so the table is read again
  // by its id.
  const { grade, type, status, reason } = demoClaims[Number(claim.id)]
  const [{ goods, sku }] = order.lines
  const site_info = siteInfo(order.site)
  // Even types get three pictures and odd ones none: claim 801 of type 2 has all three views, 802
  // of type 1 an empty list.
  const views = type % 2 ? [] : (['front', 'detail', 'close'] as const)
  return {
    ...claim,
    order_id: order.id,
    site_id: site_info.site_id,
    site_info,
    service_grade: grade,
    service_type: type,
    apply_type_text: '用户',
    apply_reason: reason,
    create_time: timeText(order.receivedAt + 3 * HOUR),
    pay_time: status === CLAIM_PAID ? timeText(order.receivedAt + 20 * HOUR) : '',
    order_quality_service_detail: [
      { sku_code: skuCodeOf(goods, sku), spec: sku.key_name, error_product_num: 1 },
    ],
    image_list: views.map((view) => picture(goods, view, 800)),
  }
}
