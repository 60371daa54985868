/** What only Xiaohongshu asks. */
import type { Id, Loose } from '../../records/common'
import { get } from '../calls'
import type { OfCategory } from './params'

export const xiaohongshu = {
  loadXhsUploadCategoryPropertyList: (params: OfCategory) =>
    get<Loose[]>('xhs/xhsUpGoods/getAttributeLists', params),
  loadXhsUploadCategoryRuleList: (params: OfCategory) =>
    get<{ id: Id; name: string }[]>('xhs/xhsUpGoods/getVariations', params),
  loadXhsUploadBrandPropertyInfo: (params: object) => get('xhs/xhsUpGoods/getBrandList', params),
  loadXhsUploadShopLogistics: (params: { shop_id: Id }) =>
    get<{ planInfoId: Id; planInfoName: string }[]>('xhs/xhsUpGoods/getLogisticsList', params),
}
