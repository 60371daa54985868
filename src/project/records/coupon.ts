import type { Fields } from '@/common/shape'
import type { Id, Money } from './common'

/** The user's coupons of one kind. */
export interface CouponItem {
  activity_id: Id
  name: string
  /** How many the user holds. */
  count: number
  coupon_intro: string
  /** Yuan taken off. */
  coupon_money: Money
  /** The least amount of an order that can use it. */
  coupon_limit_money: Money
  coupon_end_time: string
  /** Code of the platform whose orders can use it; 0: all orders. */
  use_scene: number
  use_scene_desc: string
  use_type_desc: string
}

export const couponShape: Fields<CouponItem> = {
  name: 'text',
  count: 'number',
  coupon_intro: 'text',
  coupon_end_time: 'text',
  use_scene: 'number',
  use_scene_desc: 'text',
  use_type_desc: 'text',
}
