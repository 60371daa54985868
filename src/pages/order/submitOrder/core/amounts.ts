/** What orders cost, in yuan. Only shown to the user: payment uses the amounts that the server returns. */
import { add, addKnown, subtract, times, type Amount } from '@/common/money'
import { serviceFee } from '@/project/records/courierRules'
import { costOf, goodsAmount, type GoodsLine } from '@/project/records/goodsRules'
import type { GoodsFigures, OrderConfig } from './submission'

/** An amount is undefined while one of its prices is unknown. */
export interface Amounts extends Partial<GoodsFigures> {
  courier_amount?: number
  service_amount?: number
  check_goods_amount?: number
  refund_insurance_amount?: number
  added_amount?: number
  discount_amount?: number
  /**
   * The charges less `discount_amount`, which is itself kept as a positive number.
   */
  total_amount?: number
}

/**
 * The goods figures come ready-made from `goodsFigures`, so they have to be renewed by the caller
 * when the lines of an order change.
 */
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

/**
 * One unknown amount makes the whole sum undefined, so a partial sum is never shown as if it were
 * complete. An empty list gives 0, which keeps the total known for an order without added
 * services.
 */
const sum = <Row>(rows: Row[], amountOf: (row: Row) => Amount): number | undefined =>
  addKnown(...rows.map(amountOf))

/**
 * Surcharges are kept apart from the price of the goods: two pieces at 18 with a surcharge of 1
 * give 36 and 2. A line without a surcharge adds 0.
 */
export const goodsFigures = (lines: GoodsLine[]): GoodsFigures => ({
  goods_count: add(...lines.map((line) => line.count)),
  goods_amount: sum(lines, goodsAmount),
  goods_additional_amount: add(...lines.map((line) => times(line.count, line.additional_price))),
})

/** What one order costs without its coupon. */
function chargesOf({ config_info: config, ...goods }: Charged) {
  const { courierItem: courier } = config
  // An option that isn't chosen costs 0 even if its price is unknown. Otherwise a missing
  // insurance price would make the total of every uninsured order undefined.
  const perPiece = (isChosen: unknown, price: Amount) => (isChosen ? costOf(goods.goods_count, price) : 0)
  return {
    goods_amount: goods.goods_amount,
    goods_additional_amount: goods.goods_additional_amount,
    courier_amount: courier ? courier.courier_price : 0,
    service_amount: courier ? serviceFee(courier, goods.goods_count) : 0,
    check_goods_amount: perPiece(config.check_goods, config.check_goods_price),
    refund_insurance_amount: perPiece(config.is_refund_insurance, config.refund_insurance?.price),
    added_amount: sum(config.added_select_sku, (sku) => costOf(sku.count, sku.sku_price)),
  }
}

/** The amounts of all these orders together. A large coupon can make the total negative. */
export function calculateAmounts(orders: Charged[]): Amounts {
  const all = orders.map(chargesOf)
  // Adds whatever `chargesOf` returns, so a new charge enters the total by being returned there.
  // For the same reason a field that isn't an amount, such as the number of pieces, must stay out
  // of it.
  const charged = sum(all, (charges) => addKnown(...Object.values(charges)))
  // An order without a coupon counts as 0, while a coupon whose value is unknown makes the
  // discount, and with it the total, undefined.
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
