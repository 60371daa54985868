/** What orders cost, in yuan and exact. It informs the user; payment takes the server's own amounts. */
import { add, subtract, times } from '@/common/money'
import type { Money } from '@/project/records/common'
import { currentPrice } from '@/project/records/goodsRules'
import type { GoodsFigures, OrderConfig } from './submission'

export interface GoodsLine {
  sku_price: Money
  goods_discount?: Money
  additional_price?: Money
  count: number
}

export interface Amounts extends GoodsFigures {
  courier_amount: number
  service_amount: number
  check_goods_amount: number
  refund_insurance_amount: number
  added_amount: number
  discount_amount: number
  total_amount: number
}

type Charged = GoodsFigures & {
  config_info: Pick<
    OrderConfig,
    | 'courierItem'
    | 'check_goods_price'
    | 'refund_insurance'
    | 'is_refund_insurance'
    | 'added_select_sku'
    | 'couponItem'
  >
}

const sum = <Row>(rows: Row[], figure: (row: Row) => Money): number => add(...rows.map(figure))

const unitPrice = ({ sku_price, goods_discount }: GoodsLine): Money =>
  currentPrice({ price: sku_price, goods_discount })

/** With its surcharge. */
export const lineAmount = (line: GoodsLine): number =>
  times(line.count, add(unitPrice(line), line.additional_price))

export const goodsFigures = (lines: GoodsLine[]): GoodsFigures => ({
  goods_count: sum(lines, (line) => line.count),
  goods_amount: sum(lines, (line) => times(line.count, unitPrice(line))),
  goods_additional_amount: sum(lines, (line) => times(line.count, line.additional_price)),
})

/** The amounts of the orders together; for one order, hand in that one. A large coupon can make the total negative. */
export function calculateAmounts(orders: Charged[]): Amounts {
  const perPiece = (price: (config: Charged['config_info']) => Money | undefined) =>
    sum(orders, (order) => times(order.goods_count, price(order.config_info)))
  const configs = orders.map((order) => order.config_info)
  const addedSkus = configs.flatMap((config) => config.added_select_sku)

  const charges = {
    goods_amount: sum(orders, (order) => order.goods_amount),
    goods_additional_amount: sum(orders, (order) => order.goods_additional_amount),
    courier_amount: sum(configs, (config) => config.courierItem?.courier_price ?? 0),
    service_amount: perPiece((config) => config.courierItem?.service_price),
    check_goods_amount: perPiece((config) => config.check_goods_price),
    refund_insurance_amount: perPiece((config) =>
      config.is_refund_insurance ? config.refund_insurance?.price : 0,
    ),
    added_amount: sum(addedSkus, (sku) => times(sku.count, sku.sku_price)),
  }
  const discount_amount = sum(configs, (config) => config.couponItem?.coupon_money ?? 0)

  return {
    ...charges,
    goods_count: sum(orders, (order) => order.goods_count),
    discount_amount,
    total_amount: subtract(add(...Object.values(charges)), discount_amount),
  }
}
