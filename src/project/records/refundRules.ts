/** What can be refunded of an order, and the amounts of a refund. */
import { add, fenToYuan, round, times } from '@/common/money'
import { isSameId, type Id } from './common'
import { returnPolicy } from './goodsRules'
import { hasLeftWarehouse, orderStatus, type OrderGoodsItem } from './order'
import { goodsBreakdown, ifAbove0, type AmountBreakdown } from './orderRules'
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

/** Whether a refund needs the goods back depends only on the order's state. */
export function refundTypeOf(status: number): number {
  if (status === orderStatus.unshipped) return refundType.moneyOnly
  return hasLeftWarehouse(status) ? refundType.withReturn : refundType.none
}

export const refundTypeText = (type: number): string =>
  type === refundType.moneyOnly ? '仅退款' : '退货退款'

/** How many pieces of a line are in no after-sales request. */
export const piecesLeft = (line: OrderGoodsItem): number =>
  Math.max(0, line.product_count - (line.all_refund_product_count || 0))

/** A goods line on the application page. */
export interface RefundLine extends OrderGoodsItem {
  /** 1: it can be refunded. */
  apply_status: 0 | 1
  apply_refund_count: number
  isSelect: boolean
}

/** At first, every line that can be refunded is chosen, with all pieces left. */
export function toRefundLine(line: OrderGoodsItem, type: number): RefundLine {
  const isBarred =
    (type === refundType.withReturn && line.refund_type === returnPolicy.none) ||
    (type === refundType.moneyOnly && line.product_count <= line.refund_product_count)
  return isBarred
    ? { ...line, apply_status: 0, apply_refund_count: 0, isSelect: false }
    : { ...line, apply_status: 1, apply_refund_count: piecesLeft(line), isSelect: true }
}

export const canToggle = (line: RefundLine): boolean => line.apply_status === 1 && piecesLeft(line) > 0

export const toggleLine = (line: RefundLine): RefundLine =>
  line.isSelect
    ? { ...line, isSelect: false }
    : { ...line, isSelect: true, apply_refund_count: line.apply_refund_count || 1 }

/** A count of 0 unticks the line. A higher count doesn't tick it again. */
export const changeCount = (line: RefundLine, count: number): RefundLine => ({
  ...line,
  apply_refund_count: count,
  isSelect: line.isSelect && count > 0,
})

/** Why the line can't be refunded, or ''. */
export function whyNotRefundable(line: RefundLine): string {
  if (line.apply_status === 1) return ''
  if (line.refund_type === returnPolicy.none) return '非常抱歉，该商品不支持退货！'
  return line.product_count === line.refund_product_count ? '该商品已全退，无需再申请！' : ''
}

const isIncluded = (line: RefundLine): boolean =>
  line.apply_status === 1 && line.isSelect && line.apply_refund_count > 0

export const requestItems = (lines: readonly RefundLine[]): RefundChoice['items'] =>
  lines.filter(isIncluded).map((line) => ({
    mrv_order_detail_id: line.order_detail_id,
    refund_product_count: line.apply_refund_count,
  }))

/** Whether a request for these items has reached the server: their pieces are in after-sales `now`, but weren't `before`. */
export function hasArrived(
  items: RefundChoice['items'],
  before: readonly OrderGoodsItem[],
  now: readonly OrderGoodsItem[],
): boolean {
  /** NaN if the line is missing, which makes the comparison false. */
  const leftIn = (lines: readonly OrderGoodsItem[], id: Id): number => {
    const line = lines.find(({ order_detail_id }) => isSameId(order_detail_id, id))
    return line ? piecesLeft(line) : NaN
  }
  return (
    items.length > 0 &&
    items.every(
      ({ mrv_order_detail_id: id, refund_product_count: count }) =>
        leftIn(now, id) <= leftIn(before, id) - count,
    )
  )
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

/** Converts all amounts to yuan. That of the added services is computed from their lines, the server's is not used. */
export const recordAmounts = (record: RefundRecord): RefundAmounts => ({
  ...record,
  goods_refund_service_money: add(
    ...record.goods_service_list.map((line) => times(line.refund_product_price, line.refund_product_count)),
  ),
  service_refund_money: fenToYuan(record.service_refund_money) ?? '',
  waste_money: fenToYuan(record.waste_money) ?? '',
})

/** `amounts` are in yuan. */
export const refundBreakdown = (amounts: RefundAmounts): AmountBreakdown => ({
  ...goodsBreakdown(
    amounts.goods_refund_money,
    amounts.goods_refund_service_money,
    amounts.additional_refund_money,
  ),
  fees: [
    ...ifAbove0('快递费', amounts.express_refund_money),
    ...ifAbove0('服务费', amounts.service_refund_money),
    ...ifAbove0('检查费', amounts.check_goods_refund_money),
    ...ifAbove0('退货服务费', amounts.refund_insurance_money),
    ...ifAbove0('吊牌费', amounts.brand_label_refund_money),
  ],
  deductions: ifAbove0('耗损费', amounts.waste_money),
})

/** On Douyin, the user has to tell the platform whether he agrees to the refund, once our after-sales has ended. */
export const awaitsSellersDecision = (row: RefundRow): boolean =>
  row.order_info.paitai === platformCode.douyin && row.refund_status < 0 && row.platform_refund_status === 0

export const returnAddressText = (address: ReturnAddress): string =>
  [address.refund_name, address.refund_phone, address.refund_address].join(' ')

/** "2024-03-05 14:07:09" as "03-05 14:07". */
export const shortTime = (time: string): string => time.slice(5, 16)
