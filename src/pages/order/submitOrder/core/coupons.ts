import { isSameId } from '@/project/records/common'
import type { CouponItem } from '@/project/records/coupon'

export interface CouponChoice extends CouponItem {
  /** How many are left when the page's other orders have taken theirs. */
  allow_use_count: number
}

/** The user's coupons as an order can choose them. `used` are those of the page's other orders. */
export function couponChoices(coupons: CouponItem[], used: CouponItem[]): CouponChoice[] {
  const choices = coupons.map((coupon) => ({ ...coupon, allow_use_count: coupon.count }))
  for (const { activity_id } of used) {
    const choice = choices.find((one) => isSameId(one.activity_id, activity_id) && one.allow_use_count > 0)
    if (choice) choice.allow_use_count--
  }
  return choices
}
