/** Goods that the stall could not supply. */
import type { Count, Id, ListQuery, Rows, WithId } from '../../records/common'
import {
  shortGoodsShape,
  type BackOrderItem,
  type BackOrderLineItem,
  type LackGroupItem,
  type LackOrderItem,
} from '../../records/shortage'
import { ask, get, reads } from '../calls'

export const shortages = {
  loadBackOrderList: (params: ListQuery & { date: string }) =>
    get<BackOrderItem[], Count>('v1/mrvOrder/getLackInfoList', params).then(
      reads([{ lack_time: 'text', is_read: 'number' }]),
    ),
  loadBackOrderDetails: (params: WithId) =>
    get<BackOrderLineItem[]>('v1/mrvOrder/getLackDetailInfo', params).then(
      reads([{ site_info: {}, key_name: 'text' }]),
    ),
  loadLackGoodsList: (params: { is_group: 1 }) =>
    ask<LackGroupItem[]>('v1/mrvOrder/getEditDetailBatchOrderGroup', params).then(
      reads([{ seller_name: 'text', site_info: {}, goods_list: [shortGoodsShape] }]),
    ),
  loadLackGoodsOrderList: (params: ListQuery & { goods_id: Id }) =>
    ask<Rows<LackOrderItem>>('/v1/mrvOrder/getEditDetailBatchOrder', params).then(
      reads({ data: [{ spec: 'text', product_count: 'number' }] }),
    ),
}
