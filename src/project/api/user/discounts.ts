/** Discounts agreed with a stall. */
import type { Id, ListQuery, Loose, Page, WithId } from '../../records/common'
import { post } from '../calls'

export const discounts = {
  loadSellersDiscountList: (params: ListQuery | { goods_id: Id }) =>
    post<Page<Loose>>('v1/userGoodsDiscount/getList', params),
  loadSellersDiscountDetails: (params: WithId) => post<Loose>('v1/userGoodsDiscount/getInfo', params),
  applySellersDiscount: (params: object) => post<WithId>('v1/userGoodsDiscount/add', params),
  editSellersDiscount: (params: WithId & Loose) => post('v1/userGoodsDiscount/edit', params),
}
