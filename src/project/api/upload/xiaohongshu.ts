/** Calls that only the upload to Xiaohongshu needs. `data` of the first two is undefined if the reply has no list. */
import { optional } from '@/common/shape'
import type { Id } from '../../records/common'
import {
  xhsAttributeShape,
  type LogisticsPlan,
  type XhsAttribute,
  type XhsVariation,
} from '../../records/xiaohongshu'
import { get, reads } from '../calls'
import type { OfCategory } from './params'

export const xiaohongshu = {
  loadXhsUploadCategoryPropertyList: (params: OfCategory) =>
    get<XhsAttribute[] | undefined>('xhs/xhsUpGoods/getAttributeLists', params).then(
      reads(optional<XhsAttribute[]>([xhsAttributeShape])),
    ),
  loadXhsUploadCategoryRuleList: (params: OfCategory) =>
    get<XhsVariation[] | undefined>('xhs/xhsUpGoods/getVariations', params).then(
      reads(optional<XhsVariation[]>([{ name: 'text' }])),
    ),
  loadXhsUploadBrandPropertyInfo: (params: OfCategory) => get('xhs/xhsUpGoods/getBrandList', params),
  loadXhsUploadShopLogistics: (params: { shop_id: Id }) =>
    get<LogisticsPlan[]>('xhs/xhsUpGoods/getLogisticsList', params).then(reads([{ planInfoName: 'text' }])),
}
