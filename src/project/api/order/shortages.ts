/** Goods that the stalls couldn't supply. */
import type { Count, Id, ListQuery, Rows, WithId } from '../../records/common'
import {
  backOrderLineShape,
  backOrderShape,
  lackGroupShape,
  lackOrderShape,
  type BackOrderItem,
  type BackOrderLineItem,
  type LackGroupItem,
  type LackOrderItem,
} from '../../records/shortage'
import { allRows, ask, countedRows, get, reads } from '../calls'

/**
 * Goods are looked up in two steps: `loadLackGoodsList` gives the groups, then
 * `loadLackGoodsOrderList` gives the orders for one `goods_id`.
 */
export const shortages = {
  loadBackOrderList: (params: ListQuery & { date: string }) =>
    get<BackOrderItem[], Count>('v1/mrvOrder/getLackInfoList', params)
      .then(reads([backOrderShape]))
      .then(countedRows),
  loadBackOrderDetails: (params: WithId) =>
    get<BackOrderLineItem[]>('v1/mrvOrder/getLackDetailInfo', params)
      .then(reads([backOrderLineShape]))
      .then(allRows),
  loadLackGoodsList: (params: { is_group: 1 }) =>
    ask<LackGroupItem[]>('v1/mrvOrder/getEditDetailBatchOrderGroup', params)
      .then(reads([lackGroupShape]))
      .then(allRows),
  // The rows lie one level deeper than in the other lists, under `data`, and no row helper
  // follows. The caller takes them out of `data` itself; adding `allRows` here would change what
  // callers receive.
  loadLackGoodsOrderList: (params: ListQuery & { goods_id: Id }) =>
    ask<Rows<LackOrderItem>>('/v1/mrvOrder/getEditDetailBatchOrder', params).then(
      reads({ data: [lackOrderShape] }),
    ),
}
