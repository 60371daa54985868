/** Libraries of cloud goods, and the tasks that list their goods in shops. */
import {
  addWay,
  cloudGoodsShape,
  cloudTaskShape,
  libraryShape,
  type CloudGoodsItem,
  type CloudGoodsLibrary,
  type CloudGoodsLibraryOption,
  type CloudGoodsTask,
} from '../../records/cloudGoods'
import type { Id, ListQuery, Rows, Total } from '../../records/common'
import { platformShopsShape, type PlatformShops } from '../../records/platformShop'
import { allRows, ask, cloud, pagedRows, reads } from '../calls'

export const cloudGoods = {
  loadCloudGoodsLibraryList: () =>
    cloud
      .ask<CloudGoodsLibrary[]>('api/warehouse/list')
      .then(reads([libraryShape]))
      .then(allRows),
  editCloudGoodsLibrary: (params: { title: string }, library: Id) =>
    cloud.post(`api/warehouse/update/${library}`, params),
  /** `kind` is an `addWay`: creates a library, or adds one that another user shares. */
  addCloudGoodsLibrary: (params: { title: string } | { share_code: string }, kind: number) =>
    cloud.post(
      kind === addWay.byName ? 'api/warehouse/create' : 'api/warehouse_share/add_by_share_code',
      params,
    ),
  /** `own` is the library's `is_me`. Another user's library is only removed from the list. */
  deleteCloudGoodsLibrary: (library: Id, own: number) =>
    own === 0
      ? cloud.post('api/warehouse_share/del_by_wh_id', { wh_id: library })
      : cloud.remove(`api/warehouse/delete/${library}`),
  /** The reply has the new code in `msg`. */
  updateCloudGoodsLibraryShareCode: (params: { wh_id: Id }) =>
    cloud.post('api/warehouse_share/gen_share_code', params),
  loadCloudGoodsLibraryOptions: () =>
    cloud.get<CloudGoodsLibraryOption[]>('api/warehouse/options').then(reads([{ label: 'text' }])),
  loadCloudGoodsCategory: (params: { p_id: 0; pt_id: 2 }) => ask('pt/cloudGoods/getCateList', params),
  loadCloudGoodsPlatformShop: () =>
    ask<PlatformShops[]>('pt/cloudGoods/getShopList').then(reads([platformShopsShape])),
  loadCloudGoodsList: (params: ListQuery) =>
    cloud
      .ask<Rows<CloudGoodsItem>, Total>('api/goods/list', params)
      .then(reads({ data: [cloudGoodsShape] }))
      .then(pagedRows),
  remarkCloudGoods: (params: { goods_id: Id; remark: string; wh_id: Id }) =>
    cloud.post('/api/goods_action/remark', params),
  deleteCloudGoods: (goods: Id) => cloud.remove(`api/goods/delete/${goods}`),
  markCloudGoods: (params: { goods_id: Id; wh_id: Id }) => cloud.post('api/goods_action/mark', params),
  syncCloudGoodsImage: (params: { goods_ids: Id[]; wh_ids: Id[] }) =>
    cloud.post('api/goods_action/sync_goods_image', params),
  loadCloudGoodsTaskList: (params: ListQuery) =>
    cloud
      .ask<Rows<CloudGoodsTask>, Total>('api/goods_up_task/list', params)
      .then(reads({ data: [cloudTaskShape] }))
      .then(pagedRows),
  createCloudGoodsTask: (params: { params: { goods_id: Id; pt_id: Id; shop_id: Id; shop_name: string }[] }) =>
    cloud.post('api/goods_up_task/create', params),
  deleteCloudGoodsTask: (params: { task_ids: Id[] }) => cloud.post('api/goods_up_task/delete', params),
  resetCloudGoodsTask: (params: { task_ids: Id[] }) => cloud.post('api/goods_up_task/reset_status', params),
}
