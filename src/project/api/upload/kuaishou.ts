/** What only Kuaishou asks. */
import type { Loose } from '../../records/common'
import { get, post } from '../calls'
import type { OfCategory } from './params'

export const kuaishou = {
  loadKsUploadCategoryPropertyList: (params: OfCategory) =>
    get<{ categoryConfig: Loose; propConfigs: Loose[] }>('ks/ksUpGoods/getCategoryConfig', params),
  loadKsUploadBrandPropertyInfo: (params: object) => post('ks/ksUpGoods/getBrandList', params),
}
