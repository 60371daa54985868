/** What may be asked back of an order, and what a refund comes to. */
import { add, fenToYuan, round, times } from '@/common/money'
import { isSameId } from './common'
import { orderStatus, type OrderGoodsItem } from './order'
import { goodsBreakdown, ifAny, type AmountBreakdown } from './orderRules'
import { platformCode } from './platforms'
import {
  refundType,
  type RefundAmounts,
  type RefundChoice,
  type RefundPreview,
  type RefundRecord,
  type RefundRow,
} from './refund'
import type { ReturnAddress } from './site'

/** The kind of request follows the order's status alone. */
export function refundTypeOf(status: number): number {
  if (status === orderStatus.unshipped) return refundType.moneyOnly
  return status > orderStatus.unshipped ? refundType.withReturn : refundType.none
}

export const refundTypeText = (type: number): string =>
  type === refundType.moneyOnly ? '仅退款' : '退货退款'

/** The pieces of a line that are in no after-sales yet. */
export const piecesLeft = (line: OrderGoodsItem): number =>
  Math.max(0, line.product_count - (line.all_refund_product_count || 0))

/** A goods line on the application page. */
export interface RefundLine extends OrderGoodsItem {
  /** 1: it can take part in this kind of request. */
  apply_status: 0 | 1
  apply_refund_count: number
  isSelect: boolean
}

/** What can take part starts chosen, with all the pieces that it has left. */
export function toRefundLine(line: OrderGoodsItem, type: number): RefundLine {
  const isBarred =
    (type === refundType.withReturn && line.refund_type === 0) ||
    (type === refundType.moneyOnly && line.product_count <= line.refund_product_count)
  return isBarred
    ? { ...line, apply_status: 0, apply_refund_count: 0, isSelect: false }
    : { ...line, apply_status: 1, apply_refund_count: piecesLeft(line), isSelect: true }
}

export const mayToggle = (line: RefundLine): boolean => line.apply_status === 1 && piecesLeft(line) > 0

export const toggled = (line: RefundLine): RefundLine =>
  line.isSelect
    ? { ...line, isSelect: false }
    : { ...line, isSelect: true, apply_refund_count: line.apply_refund_count || 1 }

/** A count of 0 drops the line; raising it doesn't choose the line again. */
export const withCount = (line: RefundLine, count: number): RefundLine => ({
  ...line,
  apply_refund_count: count,
  isSelect: line.isSelect && count > 0,
})

/** Why a line can't take part. */
export function linePrompt(line: RefundLine): string {
  if (line.apply_status === 1) return ''
  if (line.refund_type === 0) return '非常抱歉，该商品不支持退货！'
  return line.product_count === line.refund_product_count ? '该商品已全退，无需再申请！' : ''
}

const takesPart = (line: RefundLine): boolean =>
  line.apply_status === 1 && line.isSelect && line.apply_refund_count > 0

export const requestItems = (lines: readonly RefundLine[]): RefundChoice['items'] =>
  lines.filter(takesPart).map((line) => ({
    mrv_order_detail_id: line.order_detail_id,
    refund_product_count: line.apply_refund_count,
  }))

/** `now` is the order as it has become: are all the pieces of the request in after-sales meanwhile? */
export function isRequested(lines: readonly RefundLine[], now: readonly OrderGoodsItem[]): boolean {
  const asked = lines.filter(takesPart)
  const isIn = (line: RefundLine) =>
    now.some(
      (present) =>
        isSameId(present.order_detail_id, line.order_detail_id) &&
        piecesLeft(present) <= piecesLeft(line) - line.apply_refund_count,
    )
  return asked.length > 0 && asked.every(isIn)
}

export type YuanAmounts = Record<keyof RefundAmounts, number>

export function previewAmounts(preview: RefundPreview = {}): YuanAmounts {
  const yuan = (name: keyof RefundAmounts): number => round(fenToYuan(preview[name]))
  return {
    goods_refund_money: yuan('goods_refund_money'),
    goods_refund_service_money: yuan('goods_refund_service_money'),
    additional_refund_money: yuan('additional_refund_money'),
    express_refund_money: yuan('express_refund_money'),
    service_refund_money: yuan('service_refund_money'),
    check_goods_refund_money: yuan('check_goods_refund_money'),
    refund_insurance_money: yuan('refund_insurance_money'),
    brand_label_refund_money: yuan('brand_label_refund_money'),
    waste_money: yuan('waste_money'),
    apply_refund_money: yuan('apply_refund_money'),
  }
}

/** All in yuan. The added services are summed from their lines, whatever the server says of them. */
export const recordAmounts = (record: RefundRecord): RefundAmounts => ({
  ...record,
  goods_refund_service_money: add(
    ...record.goods_service_list.map((line) => times(line.refund_product_price, line.refund_product_count)),
  ),
  service_refund_money: fenToYuan(record.service_refund_money) ?? '',
  waste_money: fenToYuan(record.waste_money) ?? '',
})

/** Of amounts in yuan. */
export const refundBreakdown = (amounts: RefundAmounts): AmountBreakdown => ({
  ...goodsBreakdown(
    amounts.goods_refund_money,
    amounts.goods_refund_service_money,
    amounts.additional_refund_money,
  ),
  fees: [
    ...ifAny('快递费', amounts.express_refund_money),
    ...ifAny('服务费', amounts.service_refund_money),
    ...ifAny('检查费', amounts.check_goods_refund_money),
    ...ifAny('退货服务费', amounts.refund_insurance_money),
    ...ifAny('吊牌费', amounts.brand_label_refund_money),
  ],
  deductions: ifAny('耗损费', amounts.waste_money),
})

/** The after-sales of a Douyin order has ended here, and Douyin hasn't been told yet. */
export const awaitsSellersWord = (row: RefundRow): boolean =>
  row.order_info.paitai === platformCode.douyin && row.refund_status < 0 && row.platform_refund_status === 0

export const returnAddressText = (address: ReturnAddress): string =>
  [address.refund_name, address.refund_phone, address.refund_address].join(' ')

/** "2024-03-05 14:07:09" as "03-05 14:07". */
export const shortTime = (time: string): string => time.slice(5, 16)
