/** What orders cost, in yuan and exact. It informs the user; payment takes the server's own amounts. */
import { add, addKnown, subtract, times, type Amount } from '@/common/money'
import { costOf, goodsAmount, type GoodsLine } from '@/project/records/goodsRules'
import type { GoodsFigures, OrderConfig } from './submission'

/** What is not known is missing: it must not pass for 0. */
export interface Amounts extends Partial<GoodsFigures> {
  courier_amount?: number
  service_amount?: number
  check_goods_amount?: number
  refund_insurance_amount?: number
  added_amount?: number
  discount_amount?: number
  total_amount?: number
}

type Charged = GoodsFigures & {
  config_info: Pick<
    OrderConfig,
    | 'courierItem'
    | 'check_goods'
    | 'check_goods_price'
    | 'refund_insurance'
    | 'is_refund_insurance'
    | 'added_select_sku'
    | 'couponItem'
  >
}

const sum = <Row>(rows: Row[], figure: (row: Row) => Amount): number | undefined =>
  addKnown(...rows.map(figure))

export const goodsFigures = (lines: GoodsLine[]): GoodsFigures => ({
  goods_count: add(...lines.map((line) => line.count)),
  goods_amount: sum(lines, goodsAmount),
  goods_additional_amount: add(...lines.map((line) => times(line.count, line.additional_price))),
})

/** What one order costs before its coupon. */
function chargesOf({ config_info: config, ...goods }: Charged) {
  const { courierItem: courier } = config
  const perPiece = (isChosen: unknown, price: Amount) => (isChosen ? costOf(goods.goods_count, price) : 0)
  return {
    goods_amount: goods.goods_amount,
    goods_additional_amount: goods.goods_additional_amount,
    courier_amount: courier ? courier.courier_price : 0,
    service_amount: perPiece(courier, courier?.service_price),
    check_goods_amount: perPiece(config.check_goods, config.check_goods_price),
    refund_insurance_amount: perPiece(config.is_refund_insurance, config.refund_insurance?.price),
    added_amount: sum(config.added_select_sku, (sku) => costOf(sku.count, sku.sku_price)),
  }
}

/** The amounts of the orders together; for one order, hand in that one. A large coupon can make the total negative. */
export function calculateAmounts(orders: Charged[]): Amounts {
  const all = orders.map(chargesOf)
  const charged = sum(all, (charges) => addKnown(...Object.values(charges)))
  const discount = sum(orders, ({ config_info: { couponItem } }) =>
    couponItem ? couponItem.coupon_money : 0,
  )
  return {
    goods_count: add(...orders.map((order) => order.goods_count)),
    goods_amount: sum(all, (charges) => charges.goods_amount),
    goods_additional_amount: sum(all, (charges) => charges.goods_additional_amount),
    courier_amount: sum(all, (charges) => charges.courier_amount),
    service_amount: sum(all, (charges) => charges.service_amount),
    check_goods_amount: sum(all, (charges) => charges.check_goods_amount),
    refund_insurance_amount: sum(all, (charges) => charges.refund_insurance_amount),
    added_amount: sum(all, (charges) => charges.added_amount),
    discount_amount: discount,
    total_amount: charged === undefined || discount === undefined ? undefined : subtract(charged, discount),
  }
}
