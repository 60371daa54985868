import { platformCode } from '../../src/project/records/platforms'
import { refuse } from '../reply'
import { DAY, now } from './clock'
import { type Owner, ownList } from './owner'

/*
 * The demo account's coupons, by `activity_id`:
 *
 *   701  2 yuan off from 5 yuan, three pieces        704  3 yuan off from 10, only for Douyin orders
 *   702  5 yuan off from 50, one piece               705  expired
 *   703  20 yuan off from 500
 *
 * The app doesn't check the minimum; the server refuses the order.
 */

export interface Coupon {
  id: number
  name: string
  count: number
  /** Fen. */
  amount: number
  /** Fen that the order has to cost at least. */
  minimum: number
  /** Code of the platform whose orders may use it, the market's for manual orders, or 0 for all. */
  scene: number
  endsAt: number
}

const coupon = (id: number, name: string, count: number, amount: number, minimum: number, days: number) => ({
  id,
  name,
  count,
  amount,
  minimum,
  scene: 0,
  endsAt: now() + days * DAY,
})

export const couponsOf = ownList((): Coupon[] => [
  coupon(701, '运费立减券', 3, 2_00, 5_00, 30),
  coupon(702, '老客回馈券', 1, 5_00, 50_00, 7),
  coupon(703, '大额采购券', 2, 20_00, 500_00, 60),
  { ...coupon(704, '抖音代发专享券', 5, 3_00, 10_00, 14), scene: platformCode.douyin },
  coupon(705, '新人礼券', 1, 8_00, 30_00, -3),
])

export const usableCoupons = (owner: Owner, scene: number) =>
  couponsOf(owner).filter((one) => one.count > 0 && one.endsAt > now() && [0, scene].includes(one.scene))

/** The coupon for an order of `total` fen. Refuses if it can't be used. Does not use it up. */
export function couponFor(owner: Owner, id: number, scene: number, total: number) {
  const found = usableCoupons(owner, scene).find((one) => one.id === id) ?? refuse('优惠券不可用或已用完')
  if (total < found.minimum) refuse(`${found.name}需订单满${found.minimum / 100}元才可使用`)
  return found
}
