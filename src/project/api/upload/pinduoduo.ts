/** What only Pinduoduo asks. */
import type { Id, Loose } from '../../records/common'
import { get, post } from '../calls'
import type { OfCategory } from './params'

export const pinduoduo = {
  loadPddUploadCategoryPropertyListAndRule: (params: OfCategory) =>
    get<{ cat_rule_get_response: { goods_properties_rule: Loose } }>('pdd/pddGoods/getCatRule', params),
  loadPddUploadBrandPropertyInfo: (params: object) => get('pdd/pddGoods/searchBrandList', params),
  loadPddUploadCustomSpecList: (params: OfCategory & { mrv_spec_ids: unknown }) =>
    post<{ pt_goods_spec_list: Loose[]; mrv_goods_spec_list: Loose[] }>(
      'pdd/pddGoods/getPddGoodsSpec',
      params,
    ),
  getPddUploadSpecIds: (params: { shop_id: Id; list: { name: string; parent_spec_id: Id }[] }) =>
    post<{ list: { name: string; spec_id: Id }[] }>('pdd/pddGoods/getSpecValueIds', params),
}
