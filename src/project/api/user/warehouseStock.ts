/** The user's stock in the cloud warehouse, and his applications to bring goods in or to send them out. */
import type { Id, ListQuery, Rows, Total, WithId } from '../../records/common'
import {
  type OWN_SUPPLIER,
  stockGroupShape,
  stockInShape,
  stockOutShape,
  type StockInApplyItem,
  type StockInBody,
  type StockOutApplyItem,
  type StockOutBody,
  type WarehouseStockGroup,
} from '../../records/warehouseStock'
import { allRows, ask, pagedRows, post, reads } from '../calls'
import { changesFirst } from '../changesFirst'
import { addOrEdit } from './params'

const IN = 'v1/erpUserhouseEntryApply'
const OUT = 'v1/erpUserhouseOutApply'
const applications = changesFirst()

/** An empty text matches everything. */
interface StockQuery {
  page?: number
  limit?: number
  sellers_type: typeof OWN_SUPPLIER
  sellers_id: Id
  goods_sn: string
  sku_code: string
}

export const warehouseStock = {
  loadCloudWarehouseApplyStockInList: (params: ListQuery, site?: string) =>
    ask<Rows<StockInApplyItem>, Total>(`${IN}/getList`, params, site)
      .then(reads({ data: [stockInShape] }))
      .then(pagedRows),
  loadCloudWarehouseApplyStockInDetails: (params: WithId, site?: string) =>
    applications
      .load(() => ask<StockInApplyItem>(`${IN}/getInfo`, params, site))
      .then(reads(stockInShape, 'id')),
  edtiCloudWarehouseApplyStockIn: (params: StockInBody, kind: number | string, site?: string) =>
    applications.change(post(addOrEdit(IN, kind), params, site)),
  cancelCloudWarehouseApplyStockIn: (params: WithId, site?: string) => post(`${IN}/cancel`, params, site),

  loadCloudWarehouseStockList: (params: StockQuery, site?: string) =>
    ask<WarehouseStockGroup[]>('v1/mrvUserGoods/getGoodsStockNumGroup', params, site)
      .then(reads([stockGroupShape]))
      .then(allRows),

  loadCloudWarehouseApplyStockOutList: (params: ListQuery, site?: string) =>
    ask<Rows<StockOutApplyItem>, Total>(`${OUT}/getList`, params, site)
      .then(reads({ data: [stockOutShape] }))
      .then(pagedRows),
  loadCloudWarehouseApplyStockOutDetails: (params: WithId, site?: string) =>
    applications
      .load(() => ask<StockOutApplyItem>(`${OUT}/getInfo`, params, site))
      .then(reads(stockOutShape, 'id')),
  cancelCloudWarehouseApplyStockOut: (params: WithId, site?: string) => post(`${OUT}/cancel`, params, site),
  editCloudWarehouseApplyStockOut: (params: StockOutBody, kind: number | string, site?: string) =>
    applications.change(post(addOrEdit(OUT, kind), params, site)),
}
