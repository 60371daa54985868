/** The platforms' categories and the user's templates for them. */
import type { Id, Loose } from '../../records/common'
import { get, post } from '../calls'
import type { OfShop } from './params'

export const categories = {
  loadUploadCategoryList: (params: { pt_id: Id; version?: number }) =>
    get<Loose[]>('pt/goodsCate/getCateTree', params),
  loadUploadCategoryTemplate: (params: { pt_cat_id: Id; pt_id: Id }) =>
    post<Loose[]>('pt/ptUpGoodsCatTemplate/getList', params),
  recommendUploadCategory: (params: object) =>
    post<{ categoryDetails: Loose[]; recommend_id: Id }>('pt/upGoodsV2/getRecommendCategory', params),
  submitRejectionRecommendCategoryReason: (params: object) =>
    post('pt/upGoodsV2/submitRejectionReason', params),
  loadUploadCategoryAttribute: (params: OfShop & { cate_id: Id }) =>
    post<Loose>('pt/upGoods/getCategoryAttribute', params),
  loadUploadBrandList: (params: object) =>
    post<{ brand_id: Id; brand_name: string }[]>('pt/shop/getBrandList', params),
  /** A record with an `id` key, whatever it holds, changes a template. */
  saveUploadCategoryTemplate: (params: object) =>
    post<Loose>('id' in params ? 'pt/ptUpGoodsCatTemplate/edit' : 'pt/ptUpGoodsCatTemplate/add', params),
  deleteUploadCategoryTemplate: (params: { id: Id }) => post('pt/ptUpGoodsCatTemplate/del', params),
}
