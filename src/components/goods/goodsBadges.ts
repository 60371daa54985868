import type { Id, Money } from '@/project/records/common'
import { returnPolicy } from '@/project/records/goodsRules'

/** The fields of a cart row, a goods record or an order line that decide about badges. */
export interface LabelledGoods {
  is_order?: number
  refund_type?: number
  refund_additional?: Money
  is_xiugai?: number
  goods_type?: number
  site_id?: Id
  activity_info?: { name: string }[]
}

// The badges that goods show in lists, in the cart, in orders and on their page: the properties of `GoodsLabelIcon`.

/** Struck out if the goods can't be ordered. */
export const orderBadge = (is_order: number) => ({ text: '代', disable: Number(is_order) === 0 })

/** Struck out if nothing can be returned, a warning if only some goods can. */
export const returnBadge = (policy: number) => ({
  text: '退',
  disable: policy <= returnPolicy.none,
  warning: policy < returnPolicy.all,
})

export const returnFeeBadge = { text: '需退货费', type: 'warning', width: '110rpx' } as const
export const unfinishedBadge = { text: '未完善', type: 'error', width: '100rpx' } as const
