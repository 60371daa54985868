/** The categories of the platforms, and the user's templates for them. */
import { optional } from '@/common/shape'
import type { Id } from '../../records/common'
import { predictedCategoryShape, type DyPrediction } from '../../records/douyin'
import {
  categoryTemplateShape,
  platformCategoryShape,
  type CategoryTemplate,
  type PlatformCategory,
} from '../../records/upload'
import { sphCategoryShape, type SphCategory } from '../../records/wechatShop'
import { ask, get, post, reads } from '../calls'
import type { OfShop } from './params'

/**
 * Fetches category trees, templates, attributes and brands, and keeps the user's templates. The
 * type argument of a call exists only at compile time, so the shape given to `reads` is what meets
 * the reply at run time. A new field that callers rely on may need a change in both.
 */
export const categories = {
  loadUploadCategoryList: (params: { pt_id: Id; version?: number }) =>
    get<PlatformCategory[]>('pt/goodsCate/getCateTree', params).then(reads([platformCategoryShape])),
  loadUploadCategoryTemplate: (params: { pt_cat_id: Id; pt_id: Id }) =>
    ask<CategoryTemplate[]>('pt/ptUpGoodsCatTemplate/getList', params).then(reads([categoryTemplateShape])),
  // The prediction lies two levels down: each entry of `categoryDetails` holds its category under
  // `category_detail`.
  recommendUploadCategory: (
    params: OfShop & { title: string; goods_sn: string; seller_name: string; images: { url: string }[] },
  ) =>
    ask<DyPrediction>('pt/upGoodsV2/getRecommendCategory', params).then(
      reads({ categoryDetails: [{ category_detail: predictedCategoryShape }] }),
    ),
  // `recommend_id` ties the reason to one recommendation, so the caller must keep it until the
  // user decides.
  submitRejectionRecommendCategoryReason: (
    params: OfShop & {
      recommend_id: Id
      rejection_reason_code: number
      product_category_name: string
      reason: string
    },
  ) => ask('pt/upGoodsV2/submitRejectionReason', params),
  // `optional` lets the reply be undefined, so callers must handle a category without attributes.
  loadUploadCategoryAttribute: (params: OfShop & { cate_id: Id }) =>
    ask<SphCategory | undefined>('pt/upGoods/getCategoryAttribute', params).then(
      reads(optional<SphCategory>(sphCategoryShape)),
    ),
  // The shape names only `brand_name`; `brand_id` is declared by the type alone.
  loadUploadBrandList: (params: OfShop & { cate_id: Id; propId: Id; brand_name: string }) =>
    ask<{ brand_id: Id; brand_name: string }[]>('pt/shop/getBrandList', params).then(
      reads([{ brand_name: 'text' }]),
    ),
  /** Changes the template if there is a field `id`, whatever its value, else adds one. */
  saveUploadCategoryTemplate: (
    params: CategoryTemplate | (Omit<CategoryTemplate, 'id'> & { pt_id: Id; pt_cat_id: Id }),
  ) =>
    post<CategoryTemplate>(
      'id' in params ? 'pt/ptUpGoodsCatTemplate/edit' : 'pt/ptUpGoodsCatTemplate/add',
      params,
    ).then(reads(categoryTemplateShape)),
  deleteUploadCategoryTemplate: (params: { id: Id }) => post('pt/ptUpGoodsCatTemplate/del', params),
}
