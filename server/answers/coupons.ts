/*
 * Lists a member's coupons: on request those usable for the platform in `use_scene`, otherwise
 * those with a count left. Amounts are divided by 100 for the reply, so 1500 goes out as 15.
 */
import { dayText } from '../data/clock'
import { type Coupon, couponsOf, usableCoupons } from '../data/coupons'
import { platformName } from '../data/platforms'
import { counted, ok } from '../reply'
import type { Group } from '../router'

const couponRecord = ({ id, name, count, amount, minimum, scene, endsAt }: Coupon) => ({
  activity_id: id,
  name,
  count,
  coupon_intro: '每单限用一张，取消订单后退回',
  coupon_money: amount / 100,
  coupon_limit_money: minimum / 100,
  coupon_end_time: dayText(endsAt),
  use_scene: scene,
  use_scene_desc: scene ? `${platformName(scene)}代发订单` : '全部订单通用',
  use_type_desc: '满减券',
})

export const coupons: Group = ({ member }) => {
  member('GET', 'v1/coupon/getCouponList', (call) => {
    if (call.number('is_can_use')) return ok(usableCoupons(call, call.number('use_scene')).map(couponRecord))
    // A coupon that is used up stays among the member's coupons with count 0 and is left out here.
    const held = couponsOf(call).filter(({ count }) => count > 0)
    return counted(held.map(couponRecord), call)
  })
}
