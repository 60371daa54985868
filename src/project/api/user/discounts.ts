/** The user's applications to stalls for lower prices. */
import type { Id, ListQuery, PagedRows, WithId } from '../../records/common'
import { discountShape, type DiscountBody, type SellersDiscountItem } from '../../records/discount'
import { ask, confirmedBy, pagedRows, post, reads } from '../calls'
import { changesFirst } from '../changesFirst'

const applications = changesFirst()

export const discounts = {
  loadSellersDiscountList: (params: ListQuery | { goods_id: Id }) =>
    ask<PagedRows<SellersDiscountItem>>('v1/userGoodsDiscount/getList', params)
      .then(reads({ total: 'number', data: [discountShape] }))
      .then(pagedRows),
  loadSellersDiscountDetails: (params: WithId) =>
    applications
      .load(() => ask<SellersDiscountItem>('v1/userGoodsDiscount/getInfo', params))
      .then(reads(discountShape, 'id')),
  applySellersDiscount: (params: DiscountBody) =>
    post<WithId>('v1/userGoodsDiscount/add', params).then(confirmedBy('id')).then(reads({})),
  editSellersDiscount: (params: WithId & DiscountBody) =>
    applications.change(post('v1/userGoodsDiscount/edit', params)),
}
