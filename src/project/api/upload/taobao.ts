/** Calls that only the upload to Taobao needs. */
import type { Id } from '../../records/common'
import { tbFieldsShape, type TbField } from '../../records/taobao'
import { get, reads } from '../calls'
import type { OfCategory } from './params'

/**
 * Loads Taobao's property fields, rules and brands, and the id of a picture folder. Three calls
 * share `tbFieldsShape` but wrap it differently: under `field`, as a bare list, and under
 * `itemSchema.field` in each entry of a list.
 */
export const taobao = {
  loadTbUploadCategoryPropertyList: (params: OfCategory & { brandValue: Id }) =>
    get<{ field: TbField[] }>('tb/tbGoods/getAlibabaProps', params).then(reads({ field: tbFieldsShape })),
  // Asks for the fields that hang on one property; `prop_value` may be left out when no value is
  // chosen.
  loadTbUploadCategoryChildrenPropertyList: (
    params: OfCategory & { prop_id: Id; prop_name: string; prop_type?: 'singleCheck'; prop_value?: Id },
  ) => get<TbField[]>('tb/tbGoods/getAlibabaItemPublihProps', params).then(reads(tbFieldsShape)),
  loadTbUploadCategoryRulesList: (params: OfCategory) =>
    get<{ itemSchema: { field: TbField[] } }[]>('tb/tbGoods/getPublicRule', params).then(
      reads([{ itemSchema: { field: tbFieldsShape } }]),
    ),
  loadTbUploadBrandPropertyInfo: (params: object) => get('tb/tbGoods/getBrandList', params),
  createTbUploadShopImageFolder: (params: object, site?: string) =>
    get('tb/tbGoods/getPictureSpaceId', params, site),
}
