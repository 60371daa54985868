import type { ListQuery, Rows, Total, WithId } from '../../records/common'
import {
  type WarehouseGoodsBody,
  type WarehouseGoodsItem,
  type WarehouseGoodsRow,
  warehouseGoodsRowShape,
  warehouseGoodsShape,
} from '../../records/warehouse'
import { ask, pagedRows, post, reads } from '../calls'
import { addOrEdit } from './params'

export const warehouseGoods = {
  loadCloudWarehouseGoodsList: (params: ListQuery, site?: string) =>
    ask<Rows<WarehouseGoodsRow>, Total>('v1/mrvUserGoods/getList', params, site)
      .then(reads({ data: [warehouseGoodsRowShape] }))
      .then(pagedRows),
  loadCloudWarehouseGoodsDetails: (params: WithId, site?: string) =>
    ask<WarehouseGoodsItem>('v1/mrvUserGoods/getInfo', params, site).then(reads(warehouseGoodsShape, 'id')),
  editCloudWarehouseGoods: (params: WarehouseGoodsBody, kind: number | string, site?: string) =>
    post(addOrEdit('v1/mrvUserGoods', kind), params, site),
  deleteCloudWarehouseGoods: (params: WithId, site?: string) => post('v1/mrvUserGoods/del', params, site),
}
