/** Calls that only the upload to Kuaishou needs. */
import { optional } from '@/common/shape'
import { ksCategoryConfigShape, type KsCategoryConfig } from '../../records/kuaishou'
import { ask, get, reads } from '../calls'
import type { OfCategory } from './params'

/**
 * Loads the category configuration and the brands for Kuaishou.
 */
export const kuaishou = {
  // Gives the whole configuration, not a bare list of properties, and undefined if there is none,
  // so check it before reading its fields.
  loadKsUploadCategoryPropertyList: (params: OfCategory) =>
    get<KsCategoryConfig | undefined>('ks/ksUpGoods/getCategoryConfig', params).then(
      reads(optional<KsCategoryConfig>(ksCategoryConfigShape)),
    ),
  loadKsUploadBrandPropertyInfo: (params: OfCategory) => ask('ks/ksUpGoods/getBrandList', params),
}
