import { refuse } from '../reply'
import { DAY, now } from './clock'
import { type Owner, ownList } from './owner'
import { platforms } from './platforms'

/*
 * The demo account's coupons, by `activity_id`: 701 (2 yuan from 5, three of them), 702 (5 from 50, only one),
 * 703 (20 from 500), 704 (3 from 10, only for Douyin orders), 705 (expired). The app leaves the minimum to the
 * server, which refuses an order below it.
 */

export interface Coupon {
  id: number
  name: string
  count: number
  /** Fen, as `minimum`. */
  amount: number
  minimum: number
  /** The platform whose orders it is for, manual orders counting as the market's; 0 for all. */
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
  { ...coupon(704, '抖音代发专享券', 5, 3_00, 10_00, 14), scene: platforms.douyin },
  coupon(705, '新人礼券', 1, 8_00, 30_00, -3),
])

export const usableCoupons = (owner: Owner, scene: number) =>
  couponsOf(owner).filter((one) => one.count > 0 && one.endsAt > now() && [0, scene].includes(one.scene))

/** The coupon for an order of `total` fen. It is not yet taken from the user. */
export function couponFor(owner: Owner, id: number, scene: number, total: number) {
  const found = usableCoupons(owner, scene).find((one) => one.id === id) ?? refuse('优惠券不可用或已用完')
  if (total < found.minimum) refuse(`${found.name}需订单满${found.minimum / 100}元才可使用`)
  return found
}
