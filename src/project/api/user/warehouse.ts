/** The cloud warehouse: goods, stock, suppliers and funds. */
import type { Id, ListQuery, Loose, Rows, Total, WithId } from '../../records/common'
import { post } from '../calls'

/** Forms that add a record when `kind` is 0 and change one otherwise; pages hand it over as their query's text. */
const addOrEdit = (family: string, kind: number | string) =>
  `${family}/${Number(kind) === 0 ? 'add' : 'edit'}`

export const warehouse = {
  loadCloudWarehouseGoodsList: (params: ListQuery, site?: string) =>
    post<Rows<Loose>, Total>('v1/mrvUserGoods/getList', params, site),
  loadCloudWarehouseGoodsDetails: (params: WithId, site?: string) =>
    post<Loose>('v1/mrvUserGoods/getInfo', params, site),
  editCloudWarehouseGoods: (params: object, kind: number | string, site?: string) =>
    post(addOrEdit('v1/mrvUserGoods', kind), params, site),
  deleteCloudWarehouseGoods: (params: WithId, site?: string) => post('v1/mrvUserGoods/del', params, site),

  loadCloudWarehouseApplyStockInList: (params: ListQuery, site?: string) =>
    post<Rows<Loose>, Total>('v1/erpUserhouseEntryApply/getList', params, site),
  loadCloudWarehouseApplyStockInDetails: (params: WithId, site?: string) =>
    post<Loose>('v1/erpUserhouseEntryApply/getInfo', params, site),
  edtiCloudWarehouseApplyStockIn: (params: object, kind: number | string, site?: string) =>
    post(addOrEdit('v1/erpUserhouseEntryApply', kind), params, site),
  cancelCloudWarehouseApplyStockIn: (params: WithId, site?: string) =>
    post('v1/erpUserhouseEntryApply/cancel', params, site),

  loadCloudWarehouseStockList: (params: object, site?: string) =>
    post<{ sellers_id: Id; goods_list: Loose[] }[]>('v1/mrvUserGoods/getGoodsStockNumGroup', params, site),

  loadCloudWarehouseApplyStockOutList: (params: ListQuery, site?: string) =>
    post<Rows<Loose>, Total>('v1/erpUserhouseOutApply/getList', params, site),
  loadCloudWarehouseApplyStockOutDetails: (params: WithId, site?: string) =>
    post<Loose>('v1/erpUserhouseOutApply/getInfo', params, site),
  cancelCloudWarehouseApplyStockOut: (params: WithId, site?: string) =>
    post('v1/erpUserhouseOutApply/cancel', params, site),
  editCloudWarehouseApplyStockOut: (params: object, kind: number | string, site?: string) =>
    post(addOrEdit('v1/erpUserhouseOutApply', kind), params, site),

  loadCloudWarehouseSupplierList: (params: object, site?: string) =>
    post<Loose[]>('v1/erpUserGoodsSupplier/getList', params, site),
  changeCloudWarehouseSupplierStatus: (params: { id: Id; status: number }, site?: string) =>
    post<{ status: number; updata_time: string }>('v1/erpUserGoodsSupplier/setStatus', params, site),
  editCloudWarehouseSupplierInfo: (params: object, kind: number | string, site?: string) =>
    post(addOrEdit('v1/erpUserGoodsSupplier', kind), params, site),

  loadCloudFundsRecordList: (params: ListQuery) =>
    post<Rows<Loose>, Total>('v1/erpUserCloudFlows/getList', params),
  /** Direction 0 moves money from the wallet to the cloud balance, any other back. */
  cloudFundsTransfer: (params: { amount: number }, direction: number) =>
    post(
      direction === 0 ? 'v1/erpUserCloudFlows/addCloudBalance' : 'v1/erpUserCloudFlows/decCloudBalance',
      params,
    ),
}
