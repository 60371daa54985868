/** What only Taobao asks. */
import type { Id, Loose } from '../../records/common'
import { get } from '../calls'
import type { OfCategory } from './params'

export const taobao = {
  loadTbUploadCategoryPropertyList: (params: OfCategory & { brandValue: Id }) =>
    get<{ field: Loose[] }>('tb/tbGoods/getAlibabaProps', params),
  loadTbUploadCategoryChildrenPropertyList: (params: object) =>
    get<Loose[]>('tb/tbGoods/getAlibabaItemPublihProps', params),
  loadTbUploadCategoryRulesList: (params: OfCategory) =>
    get<{ itemSchema: { field: Loose[] } }[]>('tb/tbGoods/getPublicRule', params),
  loadTbUploadBrandPropertyInfo: (params: object) => get('tb/tbGoods/getBrandList', params),
  createTbUploadShopImageFolder: (params: object, site?: string) =>
    get('tb/tbGoods/getPictureSpaceId', params, site),
}
