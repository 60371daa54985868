/** Calls that only the upload to Pinduoduo needs. */
import type { Id } from '../../records/common'
import {
  pddCategoryRuleShape,
  pddCustomSpecsShape,
  type PddCategoryRule,
  type PddCustomSpecs,
} from '../../records/pinduoduo'
import { ask, get, reads } from '../calls'
import type { OfCategory } from './params'

/**
 * Loads the category rules, brands and specs for Pinduoduo. Wrappers in the replies are kept, so
 * callers unwrap `cat_rule_get_response` and `list` themselves.
 */
export const pinduoduo = {
  loadPddUploadCategoryPropertyListAndRule: (params: OfCategory) =>
    get<{ cat_rule_get_response: PddCategoryRule }>('pdd/pddGoods/getCatRule', params).then(
      reads({ cat_rule_get_response: pddCategoryRuleShape }),
    ),
  loadPddUploadBrandPropertyInfo: (params: object) => get('pdd/pddGoods/searchBrandList', params),
  loadPddUploadCustomSpecList: (params: OfCategory & { mrv_spec_ids: Id[] }) =>
    ask<PddCustomSpecs>('pdd/pddGoods/getPddGoodsSpec', params).then(reads(pddCustomSpecsShape)),
  // Sends names with their `parent_spec_id` and gets names with their `spec_id`. Match the two
  // lists by `name`, since the declared reply doesn't repeat the parent.
  getPddUploadSpecIds: (params: { shop_id: Id; list: { name: string; parent_spec_id: Id }[] }) =>
    ask<{ list: { name: string; spec_id: Id }[] }>('pdd/pddGoods/getSpecValueIds', params).then(
      reads({ list: [{ name: 'text' }] }),
    ),
}
